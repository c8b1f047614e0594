#pragma once

#include "engine/scene/fields.h"

#include <set>

#include <nlohmann/json.hpp>

namespace engine {

// What a template gives for one component.
struct Fields::Setting {
    const nlohmann::ordered_json& values;
    Component& component;
    SceneObject& root;  // of the template, where names are looked up
    std::string place;  // for reports
    std::function<void(std::string)> report;
    std::set<std::string, std::less<>> known;  // the fields that the component named

    void Report(std::string_view field, std::string_view problem) const;
};

}  // namespace engine
