#include "engine/scene/scene_loader.h"

#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "engine/scene/scene.h"

#include <algorithm>

#include <fmt/format.h>

namespace engine {
namespace {

// A count and no time, so that a load takes the same frames on every machine.
constexpr size_t picturesPerFrame = 4;

bool IsGone(const Handle<SceneObject>& object) {
    return !object;
}

std::vector<SpriteRef> SpritesOf(SceneAssets& assets, std::string_view templateName) {
    std::vector<SpriteRef> sprites;
    for (const std::string& name : assets.templates.NamesIn(templateName)) {
        if (assets.sprites.Contains(name)) sprites.push_back(assets.sprites.Find(name));
    }
    return sprites;
}

Task<> UnloadUnusedPictures(SpriteLibrary& sprites) {
    // What was destroyed holds its sprites until the frame ends, and a task may go on in this very frame.
    co_await NextFrame();
    co_await NextFrame();
    sprites.UnloadUnused();
}

}  // namespace

SceneObject* SceneLoader::Load(std::string_view name, LoadMode mode) {
    TemplateLibrary& templates = tree.Assets().templates;
    if (!templates.CanCreate(name)) {
        Console::Write(ConsoleEntry::Error, fmt::format("Can't load the scene \"{}\"", name));
        return nullptr;
    }
    // First, so that the new one can register its pages and popups under the same names.
    if (mode == LoadMode::Replace) {
        for (const Handle<SceneObject>& old : std::exchange(scenes, {})) {
            if (old) Unload(*old);
        }
    }
    const Handle<SceneObject> scene = templates.Create(name, tree.Root());
    scenes.push_back(scene);
    if (scene) loadedListeners.Call(*scene, mode);
    return scene.Get();
}

std::shared_ptr<SceneLoad> SceneLoader::LoadAsync(std::string name, LoadMode mode, Activation activation) {
    auto load = std::make_shared<SceneLoad>();
    load->activation = activation;
    tasks.Run(RunLoad(load, std::move(name), mode));
    return load;
}

Task<> SceneLoader::RunLoad(std::shared_ptr<SceneLoad> load, std::string name, LoadMode mode) {
    co_await NextFrame();
    const std::vector<SpriteRef> sprites = SpritesOf(tree.Assets(), name);
    for (size_t read = 0; read < sprites.size(); ++read) {
        sprites[read]->Preload(tree.Screen().PixelsPerUnit());
        load->progress =
            SceneLoad::readyProgress * static_cast<float>(read) / static_cast<float>(sprites.size());
        if ((read + 1) % picturesPerFrame == 0) co_await NextFrame();
    }
    load->progress = SceneLoad::readyProgress;
    co_await WaitUntil([load] { return load->activation != Activation::Held; });
    // Done also when a listener fails.
    load->progress = 1;
    load->loaded = Load(name, mode);
}

void SceneLoader::Unload(SceneObject& scene) {
    std::erase_if(preserved, IsGone);
    // A copy: moving an object calls hooks.
    for (const Handle<SceneObject>& object : std::vector(preserved)) {
        if (object && object->IsBelow(scene)) object->SetParent(tree.Root(), KeepPlace::World);
    }
    scene.Destroy();
    std::erase_if(scenes, IsGone);
    tasks.Run(UnloadUnusedPictures(tree.Assets().sprites));
}

SceneObject* SceneLoader::Active() const {
    const auto first = std::ranges::find_if_not(scenes, IsGone);
    return first == scenes.end() ? nullptr : first->Get();
}

void SceneLoader::SetActive(SceneObject& scene) {
    const auto place = std::ranges::find(scenes, &scene, &Handle<SceneObject>::Get);
    if (place != scenes.end()) std::rotate(scenes.begin(), place, place + 1);
}

SceneObject* SceneLoader::Find(std::string_view name) const {
    for (const Handle<SceneObject>& scene : scenes) {
        if (scene && scene->Name() == name) return scene.Get();
    }
    return nullptr;
}

void SceneLoader::Preserve(SceneObject& object) {
    preserved.emplace_back(object);
}

}  // namespace engine
