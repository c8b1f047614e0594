/*
 * Fills the fields that a component names in Describe from the JSON of a template, or runs the one
 * operation that is called by name. Both uses go through the same Describe: without a setting
 * Value finds nothing and the fields stay as they are, and without a called name no operation
 * runs. Each Add for a plain value goes through Read to the ReadValue for its type. A value of the
 * wrong kind is reported, and the plain field keeps what it had.
 */
#include "engine/scene/fields.h"

#include "engine/scene/field_setting.h"
#include "engine/scene/scene.h"

#include <charconv>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace engine {
namespace {

using Json = nlohmann::ordered_json;

bool ReadValue(const Json& json, bool& value) {
    if (!json.is_boolean()) return false;
    value = json.get<bool>();
    return true;
}

bool ReadValue(const Json& json, int& value) {
    // 3.0 is a floating-point number to the JSON library and is refused here, while the overload
    // for float also takes 3.
    if (!json.is_number_integer()) return false;
    value = json.get<int>();
    return true;
}

bool ReadValue(const Json& json, float& value) {
    if (!json.is_number()) return false;
    value = json.get<float>();
    return true;
}

bool ReadValue(const Json& json, std::string& value) {
    if (!json.is_string()) return false;
    value = json.get<std::string>();
    return true;
}

// Numbers that the list leaves out keep what the caller put there, which is how defaults work. A
// failure may come after some were written, so callers pass a local array and copy it only on
// success.
template <size_t count>
bool ReadNumbers(const Json& json, float (&numbers)[count], size_t atLeast) {
    if (!json.is_array() || json.size() < atLeast || json.size() > count) return false;
    for (size_t i = 0; i < json.size(); ++i) {
        if (!ReadValue(json[i], numbers[i])) return false;
    }
    return true;
}

bool ReadValue(const Json& json, Vec2& value) {
    float numbers[2];
    if (json.is_number()) {
        value.x = value.y = json.get<float>();
        return true;
    }
    if (!ReadNumbers(json, numbers, 2)) return false;
    value = {numbers[0], numbers[1]};
    return true;
}

bool ReadValue(const Json& json, Vec3& value) {
    // Starts with the field's own z, so [1, 2] sets x and y and leaves z. A single number sets all
    // three.
    float numbers[3]{0, 0, value.z};
    if (json.is_number()) {
        value = Vec3(1, 1, 1) * json.get<float>();
        return true;
    }
    if (!ReadNumbers(json, numbers, 2)) return false;
    value = {numbers[0], numbers[1], numbers[2]};
    return true;
}

bool ReadValue(const Json& json, Borders& value) {
    float numbers[4];
    if (json.is_number()) {
        value.left = value.top = value.right = value.bottom = json.get<float>();
        return true;
    }
    // All four are required, as the array has no starting values.
    if (!ReadNumbers(json, numbers, 4)) return false;
    value = {numbers[0], numbers[1], numbers[2], numbers[3]};
    return true;
}

bool ReadValue(const Json& json, Color& value) {
    if (json.is_string()) {
        const auto color = ParseColor(json.get_ref<const std::string&>());
        if (color) value = *color;
        return color.has_value();
    }
    // Alpha starts at 1, so a colour of three numbers is opaque.
    float numbers[4]{1, 1, 1, 1};
    if (!ReadNumbers(json, numbers, 3)) return false;
    value = {numbers[0], numbers[1], numbers[2], numbers[3]};
    return true;
}

}  // namespace

void Fields::Setting::Report(std::string_view field, std::string_view problem) const {
    report(component, kind, fmt::format(".{} {}", field, problem));
}

// In an element of a list every name leads to that element. Otherwise the name is noted as known
// even if the template doesn't give it. Only a view of it is kept, so it must outlive the setting,
// as a literal does.
const Json* Fields::Value(std::string_view name) {
    if (element) return element;
    if (!setting) return nullptr;
    setting->known.push_back(name);
    const auto value = setting->values.find(name);
    return value == setting->values.end() ? nullptr : &*value;
}

template <typename T>
Fields& Fields::Read(std::string_view name, T& field, const char* expected) {
    const Json* value = Value(name);
    // A value is found only where there is a setting, so the report needs no test of its own.
    if (value && !ReadValue(*value, field)) setting->Report(name, fmt::format("is not {}", expected));
    return *this;
}

Fields& Fields::Add(std::string_view name, bool& field) {
    return Read(name, field, "true or false");
}
Fields& Fields::Add(std::string_view name, int& field) {
    return Read(name, field, "a whole number");
}
Fields& Fields::Add(std::string_view name, float& field) {
    return Read(name, field, "a number");
}
Fields& Fields::Add(std::string_view name, std::string& field) {
    return Read(name, field, "a text");
}
Fields& Fields::Add(std::string_view name, Vec2& field) {
    return Read(name, field, "two numbers");
}
Fields& Fields::Add(std::string_view name, Vec3& field) {
    return Read(name, field, "two or three numbers");
}
Fields& Fields::Add(std::string_view name, Color& field) {
    return Read(name, field, "a colour");
}
Fields& Fields::Add(std::string_view name, Borders& field) {
    return Read(name, field, "four numbers");
}

Fields& Fields::Add(std::string_view name, SpriteRef& field) {
    std::string wanted;
    Add(name, wanted);
    // Empty when the template gives no name, or no text: the field then keeps its sprite. Past
    // this line a value was read, so there is a setting.
    if (wanted.empty()) return *this;
    const SpriteLibrary& sprites = setting->component.GetScene().Assets().sprites;
    // Contains is asked first, so that a missing sprite is reported below with the component and
    // field that want it.
    field = sprites.Contains(wanted) ? sprites.Find(wanted) : nullptr;
    if (!field) setting->Report(name, fmt::format("wants a sprite \"{}\" that doesn't exist", wanted));
    return *this;
}

Fields& Fields::Add(std::string_view name, SceneObject*& field) {
    std::string wanted;
    Add(name, wanted);
    if (wanted.empty()) return *this;
    SceneObject& own = setting->component.Object();
    // The nearest object wins: first what Find gives from the component's own object, then
    // anything below it, and last anything below the template's root. A name that is used twice
    // thus leads to the one close by. If none is found, the field becomes null.
    field = wanted == "." ? &own : own.Find(wanted);
    if (!field) field = own.FindBelow(wanted);
    if (!field) field = setting->root.FindBelow(wanted);
    if (!field) setting->Report(name, fmt::format("wants an object \"{}\" that doesn't exist", wanted));
    return *this;
}

Fields& Fields::Operation(std::string_view name, const std::function<void()>& operation) {
    // Holding the operation by reference is enough, as the wrapper is used only during this call.
    return Operation(name, [&operation](const std::string&) { operation(); });
}

Fields& Fields::Operation(std::string_view name, const std::function<void(const std::string&)>& operation) {
    // Only the first operation of that name runs; wasCalled shuts out a second one and tells the
    // caller that there was a match.
    if (called.empty() || wasCalled || called != name) return *this;
    wasCalled = true;
    operation(std::string(argument));
    return *this;
}

bool Fields::Has(std::string_view name) {
    return Value(name) != nullptr;
}

int Fields::CountOf(std::string_view name) {
    const Json* list = Value(name);
    // -1 leaves a vector as it is, while an empty list gives 0 and empties it.
    if (!list) return -1;
    if (list->is_array()) return static_cast<int>(list->size());
    setting->Report(name, "is not a list");
    return -1;
}

// Needs an index below what CountOf gave for this name, since the name is looked up without a
// test. The result shares the setting, so problems in an element are reported for the same
// component.
Fields Fields::Element(std::string_view name, int index) const {
    Fields fields;
    fields.setting = setting;
    fields.element = &setting->values.find(name)->at(index);
    return fields;
}

// This and the next one stand here because the templates in the header that call them know Setting
// only by its declaration.
void Fields::ReportMissingComponent(std::string_view name) const {
    setting->Report(name, "wants a component that its object doesn't have");
}

void Fields::ReportUnknownChoice(std::string_view name, std::string_view chosen) const {
    setting->Report(name, fmt::format("can't be \"{}\"", chosen));
}

}  // namespace engine
