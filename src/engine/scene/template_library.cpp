#include "engine/scene/template_library.h"

#include "engine/core/console.h"
#include "engine/scene/field_setting.h"
#include "engine/scene/scene.h"

#include <algorithm>
#include <fstream>
#include <set>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace engine {
namespace {

using Json = nlohmann::ordered_json;

// Kinds of components don't change while the program runs, so one table serves every scene.
std::map<std::string, detail::ComponentType, std::less<>>& ComponentTypes() {
    static std::map<std::string, detail::ComponentType, std::less<>> types;
    return types;
}

std::string_view LastOfPath(std::string_view path) {
    return path.substr(path.rfind('/') + 1);
}

}  // namespace

void detail::RegisterComponentType(std::string_view name, ComponentType type) {
    ComponentTypes().insert_or_assign(std::string(name), std::move(type));
}

struct TemplateLibrary::Source {
    std::filesystem::path file;
    Json json;
    bool isRead = false;
};

// What remains to be done once all objects of a template stand: setting fields, which may refer to any of
// them.
struct TemplateLibrary::Work {
    struct Values {
        const Json& json;
        Component& component;
        std::string_view kind;
        SceneObject& root;
    };
    std::vector<Values> values;
    std::vector<std::string> open;  // templates that are being built, outermost first
    SceneObject* root = nullptr;
};

TemplateLibrary::TemplateLibrary() = default;
TemplateLibrary::~TemplateLibrary() = default;

void TemplateLibrary::AddFolder(const std::filesystem::path& folder) {
    if (!std::filesystem::is_directory(folder)) return;
    const auto follow = std::filesystem::directory_options::follow_directory_symlink;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, follow)) {
        if (entry.path().extension() != ".json") continue;
        auto source = std::make_unique<Source>();
        source->file = entry.path();
        const std::string name = entry.path().stem().string();
        if (!sources.emplace(name, std::move(source)).second)
            Report(fmt::format("There are two templates \"{}\"", name));
    }
}

void TemplateLibrary::Add(std::string name, std::string_view json) {
    auto source = std::make_unique<Source>();
    source->json = Json::parse(json);
    source->isRead = true;
    sources.insert_or_assign(std::move(name), std::move(source));
}

TemplateLibrary::Source* TemplateLibrary::Find(std::string_view path) const {
    const std::string_view name = LastOfPath(path);
    const auto found = sources.find(name);
    if (found == sources.end()) return nullptr;
    Source* const source = found->second.get();
    const bool fits = name == path || source->file.generic_string().ends_with(fmt::format("/{}.json", path));
    return fits ? source : nullptr;
}

bool TemplateLibrary::Contains(std::string_view name) const {
    return Find(name) != nullptr;
}

std::set<std::string> TemplateLibrary::NamesIn(std::string_view name) {
    std::set<std::string> names;
    if (const Json* json = Read(name)) CollectNames(*json, names);
    return names;
}

void TemplateLibrary::CollectNames(const Json& node, std::set<std::string>& names) {
    for (const auto& item : node.items()) {
        const Json& value = item.value();
        if (value.is_structured()) CollectNames(value, names);
        if (!value.is_string()) continue;
        const auto& text = value.get_ref<const std::string&>();
        if (item.key() != "template") {
            names.insert(text);
        } else if (names.insert(text + ".json").second) {
            // Noted by its file, so that one that contains itself is read once.
            if (const Json* other = Read(text)) CollectNames(*other, names);
        }
    }
}

std::vector<std::string> TemplateLibrary::Names() const {
    std::vector<std::string> names;
    for (const auto& [name, source] : sources)
        names.push_back(name);
    return names;
}

void TemplateLibrary::Report(std::string problem) {
    if (std::ranges::find(problems, problem) != problems.end()) return;
    Console::Write(ConsoleEntry::Error, problem);
    problems.push_back(std::move(problem));
}

const Json* TemplateLibrary::Read(std::string_view name) {
    Source* const found = Find(name);
    if (!found) {
        missing.Report(name);
        return nullptr;
    }
    Source& source = *found;
    if (!source.isRead) {
        source.isRead = true;
        std::ifstream file(source.file);
        try {
            source.json = Json::parse(file, nullptr, true, true);
        } catch (const Json::exception& error) {
            Report(fmt::format("{}: {}", source.file.string(), error.what()));
        }
    }
    return source.json.is_object() ? &source.json : nullptr;
}

SceneObject* TemplateLibrary::Create(std::string_view name, SceneObject& parent, Creation creation) {
    const Json* json = Read(name);
    if (!json) return nullptr;

    auto made =
        std::unique_ptr<SceneObject>(new SceneObject(parent.scene, &parent, std::string(LastOfPath(name))));
    SceneObject& object = *made;
    object.dormant = true;
    object.active = false;
    parent.children.push_back(std::move(made));

    Work work;
    work.open.push_back(std::string(name));
    work.root = &object;
    Build(*json, object, work);
    if (creation == Creation::SwitchedOff) object.switchedOn = false;
    const auto report = [&](const Component& component, std::string_view kind, const std::string& problem) {
        Report(fmt::format("Template {}, {}: {}{}", name, component.Object().Name(), kind, problem));
    };
    for (const Work::Values& given : work.values) {
        Fields::Setting setting{given.json, given.component, given.kind, given.root, report, {}};
        Fields fields;
        fields.setting = &setting;
        given.component.Describe(fields);
        for (const auto& [field, value] : given.json.items()) {
            if (std::ranges::find(setting.known, field) == setting.known.end())
                setting.Report(field, "is no field of this component");
        }
    }
    if (!parent.dormant) object.Wake();
    parent.NotifyChildrenChanged();
    return &object;
}

void TemplateLibrary::BuildOther(const std::string& name, SceneObject& object, Work& work) {
    const bool isOpen = std::ranges::find(work.open, name) != work.open.end();
    const Json* other = isOpen ? nullptr : Read(name);
    if (!other) {
        Report(fmt::format("Template {}, {}: there is no template \"{}\", or it contains itself",
                           work.open.front(), object.Name(), name));
        return;
    }
    work.open.push_back(name);
    SceneObject* outerRoot = std::exchange(work.root, &object);
    Build(*other, object, work);
    work.root = outerRoot;
    work.open.pop_back();
}

void TemplateLibrary::Build(const Json& node, SceneObject& object, Work& work) {
    const auto report = [&](std::string_view problem) {
        Report(fmt::format("Template {}, {}: {}", work.open.front(), object.Name(), problem));
    };
    const auto other = node.find("template");
    if (other != node.end() && other->is_string()) BuildOther(other->get<std::string>(), object, work);

    // What the other template made is changed by what this one says about it.
    const std::vector<SceneObject*> given = object.Children();
    for (const auto& [key, value] : node.items()) {
        const bool isComponent = !key.empty() && key[0] >= 'A' && key[0] <= 'Z';
        try {
            if (isComponent) {
                const auto type = ComponentTypes().find(key);
                if (type == ComponentTypes().end()) {
                    report(fmt::format("there is no component \"{}\"", key));
                    continue;
                }
                Component* component = type->second.get(object);
                if (!component) component = &type->second.add(object);
                work.values.push_back({value, *component, type->first, *work.root});
            } else if (key == "children") {
                for (const Json& child : value) {
                    const std::string made = child.value("template", "Object");
                    const std::string childName = child.value("name", std::string(LastOfPath(made)));
                    const auto known = std::ranges::find(given, childName, &SceneObject::Name);
                    Build(child, known != given.end() ? **known : object.AddChild(childName), work);
                }
            } else if (key != "template" && !BuildPlace(key, value, object)) {
                report(fmt::format("\"{}\" is no setting of an object", key));
            }
        } catch (const Json::exception&) {
            report(fmt::format("\"{}\" has a value that doesn't fit", key));
        }
    }
}

bool TemplateLibrary::BuildPlace(std::string_view key, const Json& value, SceneObject& object) {
    const auto vector = [&](float rest) {
        if (value.is_number()) return Vec3(1, 1, 1) * value.get<float>();
        return Vec3(value.at(0), value.at(1), value.size() > 2 ? value.at(2).get<float>() : rest);
    };
    if (key == "name") {
        object.SetName(value);
    } else if (key == "active") {
        object.SetActive(value);
    } else if (key == "layer") {
        object.SetLayer(value);
    } else if (key == "position") {
        object.SetLocalPosition(vector(0));
    } else if (key == "scale") {
        object.SetLocalScale(vector(1));
    } else if (key == "angle") {
        object.SetLocalAngle(value);
    } else {
        return false;
    }
    return true;
}

}  // namespace engine
