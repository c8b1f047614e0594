/*
 * Keeps a list of gifts for each account in the state and lets signed-in devices load and claim
 * them. A claimed gift stays in the list, marked with a hash of the claiming session. LoadItems
 * uses the mark to split the list into waiting items and claims, and Claim uses it to refuse a
 * second claim.
 */
#include "backend/services/gift_service.h"

#include "backend/backend.h"
#include "backend/services/account_service.h"
#include "engine/core/encoding/crypto.h"
#include "engine/core/guid.h"

#include <algorithm>

#include <nlohmann/json.hpp>

namespace backend {
namespace {

constexpr const char* claimedBy = "claimedBy";

// Tells two phones of one account apart, without giving the token away.
std::string SessionOf(const Request& request) {
    // "Bearer abc" gives "abc". Without a space, find returns npos, and adding 1 wraps it to 0, so
    // the whole header is hashed.
    const std::string authorization = request.Header("Authorization");
    return engine::ToHex(engine::Sha256(authorization.substr(authorization.find(' ') + 1)));
}

}  // namespace

GiftService::GiftService(const Site& site) : Service(site) {
    On("POST", "/LoadItems", &GiftService::LoadItems);
    // Wraps the single id in an array, so that both routes share the all-or-nothing claim.
    On("POST", "/ReceiveItems", [this](const Request& request) {
        return Claim(request, Json::array({request.JsonBody().at("itemId")}));
    });
    On("POST", "/ReceiveMultipleItems",
       [this](const Request& request) { return Claim(request, request.JsonBody().at("itemIds")); });
}

void GiftService::Send(const std::string& userId, const Gift& gift) {
    // The first gift to an account finds null here, which push_back makes an array.
    State()[userId].push_back({{"_id", engine::NewGuid()},
                               {"type", gift.type},
                               {"itemId", gift.itemId},
                               {"itemName", gift.itemId},
                               {"itemCount", gift.count},
                               {"inGameNotiTitle", gift.title},
                               {"inGameNotiMsg", gift.message}});
    SaveState();
}

Reply GiftService::LoadItems(const Request& request) {
    const std::string userId = Servers().Get<AccountService>().Authenticate(request);
    Json waiting = Json::array(), claims = Json::object();
    for (const Json& gift : State().value(userId, Json::array())) {
        if (gift.contains(claimedBy)) {
            // Maps the gift's id to the session that claimed it.
            claims[gift.at("_id").get<std::string>()] = gift.at(claimedBy);
        } else {
            waiting.push_back(gift);
        }
    }
    // A phone whose claim had no answer learns from it whether that came through, or another phone's.
    return Reply::Of({{"result", "success"}, {"reason", ""}, {"items", waiting}, {claimedBy, claims}});
}

Reply GiftService::Claim(const Request& request, const Json& ids) {
    const std::string userId = Servers().Get<AccountService>().Authenticate(request);
    // A copy, written back after the last id is found. If the second of two ids is missing, the
    // mark on the first is dropped with the copy.
    Json gifts = State().value(userId, Json::array());
    for (const Json& id : ids) {
        // Marks made earlier in this loop count too, so an id sent twice fails the whole claim.
        const auto item = std::find_if(gifts.begin(), gifts.end(), [&](const Json& gift) {
            return gift.at("_id") == id && !gift.contains(claimedBy);
        });
        if (item == gifts.end()) return Reply::Result("failure", "No such item waits");
        (*item)[claimedBy] = SessionOf(request);
    }
    State()[userId] = gifts;
    return Reply::Result("success");
}

}  // namespace backend
