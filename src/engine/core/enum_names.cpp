/*
 * Looks up names and numbers in a list written like the body of an enum declaration. All three
 * lookups walk the list through FindEnumEntry and differ only in the test they hand it. Names come
 * back as views into the list, which must outlive them.
 */
#include "engine/core/enum_names.h"

#include "engine/core/encoding/utf8.h"

#include <algorithm>
#include <charconv>

namespace engine::detail {
namespace {

struct EnumEntry {
    std::string_view name;
    // One below zero, so that the first entry without a number counts up to 0.
    int64_t value = -1;
};

std::optional<EnumEntry> FindEnumEntry(std::string_view names, const auto& isWanted) {
    EnumEntry entry;
    while (!names.empty()) {
        const std::string_view listed = names.substr(0, names.find(','));
        // The last entry has no comma behind it, so the step is held to what is left.
        names.remove_prefix(std::min(listed.size() + 1, names.size()));
        const size_t equals = listed.find('=');
        // Each entry counts on from the one before: "None = -1, Low, High, Top = 10" gives -1, 0,
        // 1 and 10.
        entry = {Trim(listed.substr(0, equals)), entry.value + 1};
        if (equals != listed.npos) {
            const std::string_view number = Trim(listed.substr(equals + 1));
            std::from_chars(number.data(), number.data() + number.size(), entry.value);
        }
        // The first match wins, so of two names with the same number the earlier is found.
        if (isWanted(entry)) return entry;
    }
    return std::nullopt;
}

}  // namespace

std::optional<std::string_view> FindEnumName(std::string_view names, int64_t value) {
    const auto found = FindEnumEntry(names, [&](const EnumEntry& entry) { return entry.value == value; });
    return found ? std::optional(found->name) : std::nullopt;
}

std::optional<int64_t> FindEnumValue(std::string_view names, std::string_view name) {
    const auto found =
        FindEnumEntry(names, [&](const EnumEntry& entry) { return EqualsIgnoringCase(entry.name, name); });
    return found ? std::optional(found->value) : std::nullopt;
}

std::vector<int64_t> ListEnumValues(std::string_view names) {
    std::vector<int64_t> values;
    FindEnumEntry(names, [&](const EnumEntry& entry) {
        values.push_back(entry.value);
        // Never satisfied, so the walk covers the whole list.
        return false;
    });
    return values;
}

}  // namespace engine::detail
