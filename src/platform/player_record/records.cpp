/*
 * Ties the members of the player-record service's messages to their JSON names. The names are the
 * agreement with the service and must not change with a member's name. PivrelData is used within
 * requests and responses alike, so a change to its fields affects both directions.
 */
#include "platform/player_record/records.h"

namespace platform::pivrel {

void PivrelData::Fields(engine::JsonFields& fields) {
    // A date that is present but null fails the record under its own name. Only null is caught
    // here, not a missing date.
    const auto date = [&](const char* name, engine::Moment& field) {
        if (fields(name, field) == engine::JsonPresence::Null)
            fields.Fail(name, "expected a date, found null");
    };
    fields("userId", userId);
    fields("repoId", repoId);
    fields("isRich", isRich);
    fields("purchaseCount", purchaseCount);
    fields("purchaseSum", purchaseSum);
    fields("lastPurchaseItem", lastPurchaseItem);
    fields("dataMap", dataMap);
    date("createdAt", createdAt);
    date("updatedAt", updatedAt);
    date("lastPurchaseAt", lastPurchaseAt);
}

void CreateRequest::Fields(engine::JsonFields& fields) {
    fields("repoId", repoId);
}

void ReadRequest::Fields(engine::JsonFields& fields) {
    fields("repoId", repoId);
    fields("socialId", socialId);
}

void ReadAllRequest::Fields(engine::JsonFields& fields) {
    fields("socialId", socialId);
}

void ReplaceRequest::Fields(engine::JsonFields& fields) {
    fields("repoId", repoId);
    fields("newData", newData);
}

void UpdatePurchaseRequest::Fields(engine::JsonFields& fields) {
    fields("repoId", repoId);
    fields("purchaseItem", purchaseItem);
    fields("purchaseSum", purchaseSum);
}

void ReadAllResponse::Fields(engine::JsonFields& fields) {
    // Brings in what the base carries, such as the reason for a failure.
    RestResponse::Fields(fields);
    fields("response", response);
}

}  // namespace platform::pivrel
