#pragma once

#include "engine/core/tasks/task.h"
#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"

#include <memory>

namespace engine {
class Image;
class LayoutRect;
class SceneLoad;
class TextLabel;
}  // namespace engine

namespace game {

// The first scene: consent, notices, the bar, the director's start and the change to the main scene. That
// change destroys it, so it is the last thing that its sequence asks for; what goes on afterwards runs in the
// application's scope.
class SplashHandler final : public engine::Component {
public:
    static constexpr const char* SceneName = "SplashScene";
    static constexpr const char* MainSceneName = "MainScene";

    // These stay false on all but the player's road.
    static bool CheckedQJConsent();
    static void SetCheckedQJConsent();
    static bool IsAssetBundleLoadComplete();

    // The shape that backgrounds are drawn for, as large as it must be to cover that screen.
    static engine::Vec2 BackgroundSize(engine::Vec2 screen);

    void WhenCreated() override;
    void WhenStarted() override;
    void Describe(engine::Fields& fields) override;

private:
    using SceneLoad = std::shared_ptr<engine::SceneLoad>;

    engine::Task<> Run();
    engine::Task<> BeforeInitProcess();
    engine::Task<> ProcessAsync();
    engine::Task<> LoadSceneStandalone();
    engine::Task<> ShowLoadingAnimation();
    engine::Task<> LoadMainSceneAndUpdateProgressBarAsync(SceneLoad load);
    SceneLoad BeginMainSceneLoad();
    void ShowProgress(float fill);
    void ShowFailure(const std::string& problem);

    engine::LayoutRect* rtBg = nullptr;
    engine::Image* imageProgress = nullptr;
    engine::TextLabel* textProgress = nullptr;
    engine::SceneObject* bar = nullptr;
    // Takes the bar's place when the game can't start.
    engine::SceneObject* failure = nullptr;
    engine::TextLabel* textFailure = nullptr;
};

}  // namespace game
