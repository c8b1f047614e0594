#pragma once

#include "platform/rest/rest_call.h"

#include <map>
#include <memory>
#include <string>

// What goes to the key-value service and comes from it.

namespace platform::common_db {

// Requests, replies and records hand their maps on; they don't copy them. On the wire one may be null.
template <typename Value>
using SharedMap = std::shared_ptr<std::map<std::string, Value>>;

struct DataMaps {
    void Fields(engine::JsonFields& fields) {
        fields("intDataMap", intDataMap);
        fields("floatDataMap", floatDataMap);
        fields("stringDataMap", stringDataMap);
    }

    SharedMap<int> intDataMap{};
    SharedMap<float> floatDataMap{};
    SharedMap<std::string> stringDataMap{};
};

// Only the keys that have changed.
struct UpdateRequest : DataMaps {};
// The whole record.
struct ReplaceRequest : DataMaps {};

// An account's record, as the service holds it.
struct Common : DataMaps {
    void Fields(engine::JsonFields& fields) {
        fields("userId", userId);
        DataMaps::Fields(fields);
    }

    std::string userId{};
};

// All four calls answer with the record as it is afterwards.
struct CommonResponse : RestResponse {
    void Fields(engine::JsonFields& fields) {
        RestResponse::Fields(fields);
        fields("common", common);
    }

    std::optional<Common> common;
};
using CreateResponse = CommonResponse;
using ReadResponse = CommonResponse;
using UpdateResponse = CommonResponse;
using ReplaceResponse = CommonResponse;

}  // namespace platform::common_db
