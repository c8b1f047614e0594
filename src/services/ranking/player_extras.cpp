/*
 * Reads the free-form data that comes with a ranked player. MetaDataField measures a reply's
 * metadata with LettersIn before it takes it; FindEntry and ConvertToInt then pick out single
 * values, and MakeCommon builds a record from the three common maps.
 */
#include "services/ranking/player_extras.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/parse_number.h"

#include <cmath>
#include <limits>

namespace services {
namespace {

// Each value costs one, plus the length of its text and of its member names, so many empty values
// add up too. For {"a":"bcd"} that is 1 for the object, 1 for the name and 4 for the text: 6.
size_t LettersIn(const engine::JsonValue& value) {
    size_t letters = 1;
    if (value.IsText()) return letters + value.AsText().size();
    if (value.IsArray()) {
        for (const engine::JsonValue& item : value.Items())
            letters += LettersIn(item);
    } else if (value.IsObject()) {
        for (const auto& [name, member] : value.Members())
            letters += name.size() + LettersIn(member);
    }
    return letters;
}

}  // namespace

void MetaDataField(engine::JsonFields& fields, MetaData& metaData) {
    constexpr size_t mostLetters = 32 * 1024;
    // Stays null when writing, so the limit holds only for what is read.
    const engine::JsonValue* const sent = fields.IsReading() ? fields.Object().Find("metaData") : nullptr;
    // A size of 32768 is still taken. At 32769 the member is skipped and metaData keeps what it
    // had.
    if (!sent || LettersIn(*sent) <= mostLetters) fields("metaData", metaData);
}

// The pointer leads into the map and lasts no longer than its entry. An entry that holds a JSON
// null is found, not none.
const engine::JsonValue* FindEntry(const MetaData& metaData, std::string_view key) {
    if (!metaData) return nullptr;
    const auto entry = metaData->find(key);
    return entry == metaData->end() ? nullptr : &entry->second;
}

std::optional<int> ConvertToInt(const engine::JsonValue& value) {
    if (value.IsText()) return engine::ParseNumber(engine::Trim(value.AsText()));
    if (!value.IsNumber()) return std::nullopt;
    const double whole = std::nearbyint(value.AsReal());
    // Checked before the cast, which is undefined for a value out of range. 2147483647.5 rounds to
    // 2147483648 and is refused; NaN fails both comparisons.
    const bool fits = whole >= std::numeric_limits<int>::min() && whole <= std::numeric_limits<int>::max();
    return fits ? std::optional(static_cast<int>(whole)) : std::nullopt;
}

// Copies, since the record adds what it is asked for while another thread may be saving the reply.
std::optional<platform::common_db::CommonDBData> PlayerExtras::MakeCommon() const {
    // An empty map counts as sent; only an absent one prevents the record.
    if (!commonInt || !commonFloat || !commonString) return std::nullopt;
    const auto copy = []<typename Map>(const Map& map) { return std::make_shared<Map>(map); };
    return platform::common_db::CommonDBData::Create(copy(*commonInt), copy(*commonFloat),
                                                     copy(*commonString));
}

void PlayerExtras::Fields(engine::JsonFields& fields) {
    MetaDataField(fields, metaData);
    fields("commonInt", commonInt);
    fields("commonFloat", commonFloat);
    fields("commonString", commonString);
}

}  // namespace services
