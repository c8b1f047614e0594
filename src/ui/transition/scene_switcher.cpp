/*
 * Replaces the active scene with another while a listener hears of the progress. The new scene is
 * loaded beside the old one and held back until the shown progress reaches 1; then it becomes
 * active and the old one is unloaded. The listener is optional.
 */
#include "ui/transition/scene_switcher.h"

#include "engine/core/tasks/waits.h"
#include "engine/scene/scene.h"
#include "engine/scene/scene_loader.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/debugger.h"
#include "ui/screen/screen_change.h"

#include <algorithm>
#include <stdexcept>

namespace ui {

using namespace engine;

namespace {

// What is shown climbs towards the progress of the load, and begins anew when it has caught up.
Task<> ShowLoading(std::shared_ptr<SceneLoad> load, std::shared_ptr<IChangeScene> listener) {
    double timer = 0;
    while (!load->IsDone()) {
        co_await NextFrame();
        timer += FrameLoop::Current().DeltaTime();
        const bool isReady = load->Progress() >= SceneLoad::readyProgress;
        // Reaches 1 after two seconds.
        const auto climbed = static_cast<float>(std::min(timer * 0.5, 1.0));
        // At a progress of 0.4, one second shows 0.4 * 0.5 = 0.2, and two show 0.4, where the
        // timer starts again.
        const float shown = isReady ? climbed : load->Progress() * climbed;
        if (listener)
            Attempt("IChangeScene.OnChangeSceneUpdate", [&] { listener->OnChangeSceneUpdate(shown); });
        if (!isReady && load->Progress() <= shown) timer = 0;
        // The loop needs this to end, since the load is held until it is allowed.
        if (isReady && shown >= 1) load->AllowActivation();
    }
}

Task<> SwitchScene(std::string sceneName, std::shared_ptr<IChangeScene> listener) {
    SceneLoader& loader = Scene::Current().Loader();
    const Handle<SceneObject> left = loader.Active();
    const std::string leftName = left ? left->Name() : "";
    foundation::Debugger::Verbose("CurrentScene: " + leftName);

    const auto load = loader.LoadAsync(sceneName, LoadMode::Add, Activation::Held);
    co_await ShowLoading(load, listener);
    // Thrown before the old scene is touched, so it stays active.
    if (!load->Loaded()) throw std::runtime_error("SceneSwitcher: the scene " + sceneName + " did not load");

    foundation::Debugger::Verbose("CleanUp: " + leftName);
    loader.SetActive(*load->Loaded());
    // The handle is empty if that scene went away during the load.
    if (left) loader.Unload(*left);
    co_await NextFrame();
    if (listener) listener->OnChangeSceneComplete();
}

}  // namespace

Task<> SceneSwitcher::Change(std::string sceneName, std::shared_ptr<IChangeScene> listener) {
    return WithCancellation(SwitchScene(std::move(sceneName), std::move(listener)), {},
                            foundation::ApplicationScope());
}

}  // namespace ui
