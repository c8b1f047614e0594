#pragma once

#include "engine/graphics/missing_names.h"
#include "engine/scene/scene_object.h"

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include <nlohmann/json_fwd.hpp>

namespace engine {

// Makes a kind of component known to templates under a name. Each folder has one function that names its
// kinds, called at the start of the program.
template <typename T>
void RegisterComponent(std::string_view name);

// What is made to be shown later is never active in between.
enum class Creation { AsDescribed, SwitchedOff };

// The scene's templates: trees of objects with their components, described in JSON (docs/screens.md).
// They are read when they are first used.
class TemplateLibrary {
public:
    TemplateLibrary();
    ~TemplateLibrary();

    // Finds the templates (*.json) of a folder and the folders below it. A template's name is its file's.
    // It can also be asked for with folders that lead to it: "Episode/Meta_Episode_01".
    void AddFolder(const std::filesystem::path& folder);
    void Add(std::string name, std::string_view json);
    bool Contains(std::string_view name) const;
    // It exists and its file can be read; the console hears why not.
    bool CanCreate(std::string_view name) { return Read(name) != nullptr; }
    std::vector<std::string> Names() const;
    // Every text that it and the templates inside it give as a value, among them the names of its sprites.
    std::set<std::string> NamesIn(std::string_view name);

    // Makes the objects of a template under the parent. What it asks for and doesn't exist is reported with
    // the template's name, once, and left out. None when there is no such template.
    SceneObject* Create(std::string_view name, SceneObject& parent,
                        Creation creation = Creation::AsDescribed);

    // What was wrong with the templates used so far. A test makes every template and expects none.
    const std::vector<std::string>& Problems() const { return problems; }

private:
    friend class Fields;
    struct Source;
    struct Work;

    Source* Find(std::string_view path) const;
    const nlohmann::ordered_json* Read(std::string_view name);
    void CollectNames(const nlohmann::ordered_json& node, std::set<std::string>& names);
    void BuildOther(const std::string& name, SceneObject& object, Work& work);
    void Build(const nlohmann::ordered_json& node, SceneObject& object, Work& work);
    // False when an object has no such setting.
    static bool BuildPlace(std::string_view key, const nlohmann::ordered_json& value, SceneObject& object);
    void Report(std::string problem);

    std::map<std::string, std::unique_ptr<Source>, std::less<>> sources;
    std::vector<std::string> problems;
    MissingNames missing{"template"};
};

namespace detail {

struct ComponentType {
    std::function<Component&(SceneObject&)> add;
    std::function<Component*(const SceneObject&)> get;
};
void RegisterComponentType(std::string_view name, ComponentType type);

}  // namespace detail

template <typename T>
void RegisterComponent(std::string_view name) {
    detail::RegisterComponentType(name,
                                  {[](SceneObject& object) -> Component& { return object.Add<T>(); },
                                   [](const SceneObject& object) -> Component* { return object.Get<T>(); }});
}

}  // namespace engine
