#pragma once

#include "engine/scene/fields.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// What a template gives for one component.
struct Fields::Setting {
    const nlohmann::ordered_json& values;
    Component& component;
    std::string_view kind;  // of the component
    SceneObject& root;      // of the template, where names are looked up
    std::function<void(const Component&, std::string_view kind, std::string problem)> report;
    std::vector<std::string_view> known;  // the fields that the component named

    void Report(std::string_view field, std::string_view problem) const;
};

}  // namespace engine
