/*
 * Keeps purchase figures for each pair of account and "repoId", and can add them up over accounts
 * that share a social id. Changes go through OnChange, which copies the record, stamps it, applies
 * the function of the route, stores the copy and returns it. Reads reach other accounts' records
 * after Owns has confirmed that the caller's account is linked to the social id he sent.
 */
#include "backend/services/player_record_service.h"

#include "backend/backend.h"
#include "backend/services/account_service.h"
#include "engine/core/iso_date.h"
#include "engine/core/parse_number.h"

#include <nlohmann/json.hpp>

namespace backend {
namespace {

constexpr double richFromDollars = 100;
constexpr const char* notHisSocialId = "The social id isn't linked to the account";

// Adds one purchase to the running figures. The price comes as text and must be a finite number,
// because infinity or NaN would spoil the sum for good and has no form in JSON.
void AddPurchase(Json& record, const Json& sent) {
    const std::optional<double> price =
        engine::ParseNumber<double>(sent.at("purchaseSum").get<std::string>());
    if (!price || !std::isfinite(*price)) throw Refusal(400, "\"purchaseSum\" is no number");
    record["lastPurchaseItem"] = sent.at("purchaseItem");
    record["purchaseCount"] = record.at("purchaseCount").get<int>() + 1;
    record["purchaseSum"] = record.at("purchaseSum").get<double>() + *price;
    // The limit itself counts: a sum of 99.5 isn't rich, 100 is.
    record["isRich"] = record["purchaseSum"] >= richFromDollars;
    // OnChange has just set "updatedAt", so this is the time of the present request.
    record["lastPurchaseAt"] = record.at("updatedAt");
}

// Overwrites the figures with those under "newData", all of which must be there. The ids, the
// social id and "createdAt" stay as they are.
void ReplaceFigures(Json& record, const Json& sent) {
    for (const char* const name :
         {"isRich", "purchaseCount", "purchaseSum", "lastPurchaseItem", "dataMap", "lastPurchaseAt"})
        record[name] = sent.at("newData").at(name);
}

}  // namespace

PlayerRecordService::PlayerRecordService(const Site& site) : Service(site) {
    On("POST", "/user/Read", &PlayerRecordService::Read);
    On("POST", "/user/ReadAll", &PlayerRecordService::ReadAll);
    // Nothing to change: RecordOf makes the record if it is missing, and a repeated Create keeps
    // the figures.
    OnChange("/user/Create", [](Json&, const Json&) {});
    OnChange("/user/Replace", ReplaceFigures);
    OnChange("/user/UpdatePurchase", AddPurchase);
    OnChange("/user/UpdateSocial", [this](Json& record, const Json& sent) {
        // Checked before the id is stored, because ReadAll adds up records by it.
        if (!Owns(record.at("userId"), sent)) throw Refusal(403, notHisSocialId);
        record["socialId"] = sent.at("socialId");
    });
}

// The game names a social id also when nobody is signed in.
Reply PlayerRecordService::Read(const Request& request) {
    // RecordOf makes a missing record, so the reply holds at least the caller's own.
    const Json own = RecordOf(request), sent = request.JsonBody();
    // When the id isn't linked, the request isn't refused, but the reply shrinks to the caller's
    // own record.
    const bool isSignedIn = Owns(own.at("userId"), sent);
    Json records = Json::array();
    for (const Json& record : State()) {
        const bool isShared = isSignedIn && record.value("socialId", Json()) == sent.at("socialId");
        // Other accounts' records must be of the same "repoId". ReadAll has no such limit.
        if (record == own || (isShared && record.at("repoId") == own.at("repoId"))) records.push_back(record);
    }
    return Reply::Of({{"result", "success"}, {"reason", ""}, {"user", records}});
}

// The caller's own count too: his social id may be only on its way here.
Reply PlayerRecordService::ReadAll(const Request& request) {
    const std::string userId = Servers().Get<AccountService>().Authenticate(request);
    const Json sent = request.JsonBody(), socialId = sent.at("socialId");
    if (!Owns(userId, sent)) throw Refusal(403, notHisSocialId);
    double count = 0, sum = 0;
    for (const Json& record : State()) {
        // Skips a record that is neither the caller's nor under the social id. One that is both is
        // still counted once.
        if (record.at("userId") != userId && record.value("socialId", Json()) != socialId) continue;
        count += record.at("purchaseCount").get<double>();
        sum += record.at("purchaseSum").get<double>();
    }
    return Reply::Of({{"result", "success"},
                      {"reason", ""},
                      {"response", {{"purchaseCount", count}, {"purchaseSum", sum}}}});
}

// On a copy, so that a request which is refused half way changes nothing.
void PlayerRecordService::OnChange(const std::string& path, std::function<void(Json&, const Json&)> change) {
    On("POST", path, [this, change](const Request& request) {
        Json record = RecordOf(request);
        // Stamped before the change runs, since AddPurchase copies this time.
        record["updatedAt"] = Now();
        change(record, request.JsonBody());
        // Finds the stored record anew and overwrites it, now that the change has gone through
        // without an exception.
        RecordOf(request) = record;
        return Reply::Of({{"result", "success"}, {"reason", ""}, {"user", record}});
    });
}

// Authenticates the caller, so that handlers which begin with it need no check of their own. The
// reference points into the state, and writing through it changes the stored record.
Json& PlayerRecordService::RecordOf(const Request& request) {
    const std::string userId = Servers().Get<AccountService>().Authenticate(request);
    const std::string repoId = request.JsonBody().at("repoId");
    // One account has a separate record for each "repoId", under a key such as "USER/REPO".
    Json& record = State()[userId + "/" + repoId];
    // A new key holds null, which is replaced by a record with zero figures and no social id.
    if (record.is_null()) {
        record = {{"userId", userId},   {"repoId", repoId},  {"isRich", false},
                  {"purchaseCount", 0}, {"purchaseSum", 0},  {"dataMap", Json::object()},
                  {"createdAt", Now()}, {"updatedAt", Now()}};
    }
    return record;
}

// What somebody has paid is told only to him, and added up only from his own accounts.
bool PlayerRecordService::Owns(const std::string& userId, const Json& sent) const {
    return Servers().Get<AccountService>().IsLinked(userId, sent.at("socialId"));
}

std::string PlayerRecordService::Now() const {
    return engine::ToIso8601(UtcNow());
}

}  // namespace backend
