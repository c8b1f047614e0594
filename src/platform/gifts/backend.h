#pragma once

#include "engine/core/secret.h"
#include "platform/backend_config/module_config.h"
#include "platform/gifts/item_info.h"
#include "platform/rest/rest_call.h"

namespace platform::hollicot {

struct HollicotConfig : ServiceConfig<HollicotConfig> {
    static constexpr const char* key = ConfigKey::Hollicot;
};

// The ids in these two are the items' `_id`.
struct ReceiveItemsParam {
    void Fields(engine::JsonFields& fields) { fields("itemId", itemId); }

    std::string itemId;
};

struct ReceiveMultipleItemsParam {
    void Fields(engine::JsonFields& fields) { fields("itemIds", itemIds); }

    std::vector<std::string> itemIds;
};

struct LoadItemsResult : RestResponse {
    void Fields(engine::JsonFields& fields) {
        RestResponse::Fields(fields);
        fields("items", items);
        fields("claimedBy", claimedBy);
    }

    std::optional<std::vector<ItemInfo>> items;
    // With what session each gift was claimed, by its `_id`. Not every back end tells.
    std::optional<std::map<std::string, std::string>> claimedBy;
};
using ReceiveItemsResult = RestResponse;
using ReceiveMultipleItemsResult = RestResponse;

// The client of the gift-delivery service. It keeps the settings that it finds at its first use. Every
// failure gives nothing, and only the log tells which it was; a reply's `result` is the caller's to judge.
class Backend {
public:
    static engine::Task<std::optional<LoadItemsResult>> LoadItems(const engine::Secret& accessToken);
    static engine::Task<std::optional<ReceiveItemsResult>> ReceiveItems(const engine::Secret& accessToken,
                                                                        const ReceiveItemsParam& param);
    static engine::Task<std::optional<ReceiveMultipleItemsResult>> ReceiveMultipleItems(
        const engine::Secret& accessToken, const ReceiveMultipleItemsParam& param);
};

}  // namespace platform::hollicot
