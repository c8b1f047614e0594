#include "services/ranking/player_extras.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/parse_number.h"

#include <cmath>
#include <limits>

namespace services {

const engine::JsonValue* FindEntry(const MetaData& metaData, std::string_view key) {
    if (!metaData) return nullptr;
    const auto entry = metaData->find(key);
    return entry == metaData->end() ? nullptr : &entry->second;
}

std::optional<int> ConvertToInt(const engine::JsonValue& value) {
    if (value.IsText()) return engine::ParseNumber(engine::Trim(value.AsText()));
    if (!value.IsNumber()) return std::nullopt;
    const double whole = std::nearbyint(value.AsReal());
    const bool fits = whole >= std::numeric_limits<int>::min() && whole <= std::numeric_limits<int>::max();
    return fits ? std::optional(static_cast<int>(whole)) : std::nullopt;
}

// Copies, since the record adds what it is asked for while another thread may be saving the reply.
std::optional<platform::common_db::CommonDBData> PlayerExtras::MakeCommon() const {
    if (!commonInt || !commonFloat || !commonString) return std::nullopt;
    const auto copy = []<typename Map>(const Map& map) { return std::make_shared<Map>(map); };
    return platform::common_db::CommonDBData::Create(copy(*commonInt), copy(*commonFloat),
                                                     copy(*commonString));
}

void PlayerExtras::Fields(engine::JsonFields& fields) {
    fields("metaData", metaData);
    fields("commonInt", commonInt);
    fields("commonFloat", commonFloat);
    fields("commonString", commonString);
}

}  // namespace services
