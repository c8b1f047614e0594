#include "backend/services/gift_service.h"

#include "backend/backend.h"
#include "backend/services/account_service.h"
#include "engine/core/guid.h"

#include <algorithm>

#include <nlohmann/json.hpp>

namespace backend {

GiftService::GiftService(const Site& site) : Service(site) {
    On("POST", "/LoadItems", &GiftService::LoadItems);
    On("POST", "/ReceiveItems", [this](const Request& request) {
        return Claim(request, Json::array({request.JsonBody().at("itemId")}));
    });
    On("POST", "/ReceiveMultipleItems",
       [this](const Request& request) { return Claim(request, request.JsonBody().at("itemIds")); });
}

void GiftService::Send(const std::string& userId, const Gift& gift) {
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
    return Reply::Of(
        {{"result", "success"}, {"reason", ""}, {"items", State().value(userId, Json::array())}});
}

Reply GiftService::Claim(const Request& request, const Json& ids) {
    const std::string userId = Servers().Get<AccountService>().Authenticate(request);
    Json left = State().value(userId, Json::array());
    for (const Json& id : ids) {
        const auto item = std::find_if(left.begin(), left.end(),
                                       [&](const Json& waiting) { return waiting.at("_id") == id; });
        if (item == left.end()) return Reply::Result("failure", "No such item waits");
        left.erase(item);
    }
    State()[userId] = left;
    return Reply::Result("success");
}

}  // namespace backend
