/*
 * Checks and converts JSON values for the readers of motion data; an unknown member, ease or
 * colour ends in Fail, which throws with the place in front, as in "(/emitters/0/glow) is not
 * known here".
 */
#include "engine/motion/json_reading.h"

#include <algorithm>

namespace engine::reading {

void Fail(const std::string& place, const std::string& problem) {
    throw std::runtime_error("(" + place + ") " + problem);
}

void CheckMembers(const Json& json, const std::string& place, std::initializer_list<std::string_view> known) {
    if (!json.is_object()) Fail(place, "must be an object");
    for (const auto& [name, value] : json.items()) {
        if (std::ranges::find(known, name) == known.end()) Fail(place + "/" + name, "is not known here");
    }
}

Ease ReadEase(const Json& json, const std::string& place) {
    // A value that is not a string throws the library's own type error here, before the name is
    // looked up.
    const auto name = json.get<std::string>();
    const auto ease = EaseFromName(name);
    if (!ease) Fail(place, "there is no ease " + name);
    return *ease;
}

Color ReadColor(const Json& json, const std::string& place) {
    const auto text = json.get<std::string>();
    const auto color = ParseColor(text);
    if (!color) Fail(place, text + " is no colour");
    return *color;
}

}  // namespace engine::reading
