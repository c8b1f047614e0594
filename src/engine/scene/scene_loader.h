#pragma once

#include "engine/core/listeners.h"
#include "engine/core/tasks/task_scope.h"
#include "engine/scene/handle.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Scene;
class SceneObject;

// Whether the scenes that are loaded already make room for a new one.
enum class LoadMode { Replace, Add };
enum class Activation { WhenLoaded, Held };

// A scene that is being loaded. Wait for it with `co_await WaitUntil([load] { return load->IsDone(); })`.
class SceneLoad {
public:
    // How far a load gets while its activation is held back.
    static constexpr float readyProgress = 0.9f;

    float Progress() const { return progress; }
    // The scene stands, or the console has heard why it can't.
    bool IsDone() const { return progress == 1; }
    // None until it is done, and after a failure.
    SceneObject* Loaded() const { return loaded.Get(); }
    void AllowActivation() { activation = Activation::WhenLoaded; }

private:
    friend class SceneLoader;

    float progress = 0;
    Activation activation = Activation::WhenLoaded;
    Handle<SceneObject> loaded;
};

// Changes the large parts of the program, such as the splash screen and the game. Each of these scenes is a
// template that stands right under the tree's root. What else stands there (pools, sounds, the covers of
// locks) belongs to none of them and outlasts them all.
class SceneLoader {
public:
    explicit SceneLoader(Scene& tree) : tree(tree) {}

    // None when there is no such template; nothing changes then.
    SceneObject* Load(std::string_view name, LoadMode mode = LoadMode::Replace);
    // Reads the scene's pictures over the next frames, while the game goes on.
    std::shared_ptr<SceneLoad> LoadAsync(std::string name, LoadMode mode = LoadMode::Replace,
                                         Activation activation = Activation::WhenLoaded);
    // Destroys its objects, and lets go of the pictures that only they showed.
    void Unload(SceneObject& scene);

    // The scene that was loaded first, unless another was made the active one. None before that.
    SceneObject* Active() const;
    void SetActive(SceneObject& scene);
    SceneObject* Find(std::string_view name) const;

    // When its scene is unloaded, the object moves to the root.
    void Preserve(SceneObject& object);

    Subscription OnLoaded(Listeners<SceneObject&, LoadMode>::Listener listener) {
        return loadedListeners.Add(std::move(listener));
    }

private:
    Task<> RunLoad(std::shared_ptr<SceneLoad> load, std::string name, LoadMode mode);

    Scene& tree;
    std::vector<Handle<SceneObject>> scenes;  // the active one first
    std::vector<Handle<SceneObject>> preserved;
    Listeners<SceneObject&, LoadMode> loadedListeners;
    TaskScope tasks{"scene loader"};
};

}  // namespace engine
