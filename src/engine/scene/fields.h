#pragma once

#include "engine/graphics/color.h"
#include "engine/graphics/sprite.h"
#include "engine/scene/scene_object.h"

#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include <nlohmann/json_fwd.hpp>

namespace engine {

// What a component tells of itself in Describe: the fields that a template sets by name, and the operations
// that buttons and animations call by name.
//
//     void TileView::Describe(Fields& fields) {
//         fields.Add("background", background)   // SpriteDrawer*: the template gives the name of its object
//             .Add("dropSpeed", dropSpeed)
//             .Operation("Close", [this] { Close(); });
//     }
class Fields {
public:
    Fields& Add(std::string_view name, bool& field);
    Fields& Add(std::string_view name, int& field);
    Fields& Add(std::string_view name, float& field);
    Fields& Add(std::string_view name, std::string& field);
    Fields& Add(std::string_view name, Vec2& field);
    Fields& Add(std::string_view name, Vec3& field);
    // [r, g, b], [r, g, b, a] or "#rrggbb", "#rrggbbaa".
    Fields& Add(std::string_view name, Color& field);
    // [left, top, right, bottom] or one number for all four.
    Fields& Add(std::string_view name, Borders& field);
    // By the sprite's name.
    Fields& Add(std::string_view name, SpriteRef& field);

    // An object of the template, by its name, by a path ("Panel/Close") or "." for the component's own.
    Fields& Add(std::string_view name, SceneObject*& field);
    // A component of such an object, also as a base or an interface.
    template <typename T>
    Fields& Add(std::string_view name, T*& field) {
        SceneObject* found = nullptr;
        Add(name, found);
        if (!found) return *this;
        field = found->template Get<T>();
        if (!field) ReportMissingComponent(name);
        return *this;
    }
    template <typename T>
    Fields& Add(std::string_view name, std::vector<T>& field) {
        const int count = CountOf(name);
        if (count < 0) return *this;
        field.assign(count, T());
        for (int i = 0; i < count; ++i)
            Element(name, i).Add(name, field[i]);
        return *this;
    }

    // One of several names.
    template <typename T>
    Fields& Choice(std::string_view name, T& field,
                   std::initializer_list<std::pair<const char*, T>> choices) {
        std::string chosen;
        Add(name, chosen);
        if (chosen.empty()) return *this;
        for (const auto& [text, value] : choices) {
            if (chosen == text) {
                field = value;
                return *this;
            }
        }
        ReportUnknownChoice(name, chosen);
        return *this;
    }

    // For what a plain field can't take: `set` is called with the value when the template gives one.
    template <typename T>
    Fields& Set(std::string_view name, const std::function<void(T)>& set) {
        if (!Has(name)) return *this;
        T value{};
        Add(name, value);
        set(std::move(value));
        return *this;
    }

    // An operation without arguments.
    Fields& Operation(std::string_view name, const std::function<void()>& operation);
    // One that takes a text, such as the name of a sound.
    Fields& Operation(std::string_view name,
                      const std::function<void(const std::string& argument)>& operation);

private:
    friend class Component;
    friend class TemplateLibrary;

    // Where values come from when a template sets fields.
    struct Setting;

    Fields() = default;

    bool Has(std::string_view name);
    // -1 when the template doesn't give it.
    int CountOf(std::string_view name);
    Fields Element(std::string_view name, int index) const;
    const nlohmann::ordered_json* Value(std::string_view name);
    template <typename T>
    Fields& Read(std::string_view name, T& field, const char* expected);
    void ReportMissingComponent(std::string_view name) const;
    void ReportUnknownChoice(std::string_view name, std::string_view chosen) const;

    Setting* setting = nullptr;
    const nlohmann::ordered_json* element = nullptr;  // of a list, in place of the named value
    std::string_view called;                          // the operation that is looked for, if one is
    std::string_view argument;                        // what it is called with
    bool wasCalled = false;
};

}  // namespace engine
