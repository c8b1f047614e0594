#pragma once

#include "engine/core/json/json_record.h"
#include "platform/common_db/common_db_data.h"

#include <map>

namespace services {

// Free-form members that a service passes on without looking at them.
using MetaData = std::optional<engine::JsonObject>;

// The record's member "metaData". One row's must not weigh on everybody who loads the list, so far too much
// of it is read as none.
void MetaDataField(engine::JsonFields& fields, MetaData& metaData);

// None when there is no such entry.
const engine::JsonValue* FindEntry(const MetaData& metaData, std::string_view key);
// A whole number that fits, a fraction (halves go to the even neighbour) or a decimal text.
std::optional<int> ConvertToInt(const engine::JsonValue& value);

// What the services send along with each player of a list.
struct PlayerExtras {
    // A record of its own, if all three maps came.
    std::optional<platform::common_db::CommonDBData> MakeCommon() const;
    void Fields(engine::JsonFields& fields);

    MetaData metaData;
    std::optional<std::map<std::string, int>> commonInt;
    std::optional<std::map<std::string, float>> commonFloat;
    std::optional<std::map<std::string, std::string>> commonString;
};

}  // namespace services
