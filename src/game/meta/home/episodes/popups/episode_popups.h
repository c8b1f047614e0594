#pragma once

#include "engine/core/tasks/task.h"
#include "ui/popup/base_popup_handler.h"

namespace engine {
class Animator;
class Image;
class TextLabel;
}  // namespace engine

namespace game {

// Reveals the episode after the current one. Whoever opened it moves the player on.
class MetaEpisodeUnlockPopup final : public ui::BasePopupHandler {
public:
    static constexpr const char* Name = "MetaEpisodeUnlockPopup";

    MetaEpisodeUnlockPopup() : BasePopupHandler(Name) {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnDidEnter(const ui::AnyValue& param) override;
    void OnClickContinue();
    void Describe(engine::Fields& fields) override;

private:
    bool CanEscape() const override { return false; }
    engine::Task<> Reveal();

    engine::TextLabel* textEpisodeTitle = nullptr;
    engine::Animator* lockAnimator = nullptr;
    engine::SceneObject* tsSilhouette = nullptr;
    engine::Image* silhouette = nullptr;
    engine::Image* bgImage = nullptr;
    engine::Image* bgCurtain = nullptr;
    engine::Animator* particleAnimator = nullptr;
    engine::RoutineId reveal = 0;
};

// The banner over a finished episode. It stays for three seconds, whatever the player does.
class MetaEpisodeCompletePopup final : public ui::BasePopupHandler {
public:
    static constexpr const char* Name = "MetaEpisodeCompletePopup";

    MetaEpisodeCompletePopup() : BasePopupHandler(Name) {}

    // In world units, for a screen of that width by height.
    static float RibbonHeight(float aspect);

    void OnWillEnter(const ui::AnyValue& param) override;
    void Describe(engine::Fields& fields) override;

private:
    bool CanEscape() const override { return false; }
    bool IsPlayPopupInSFX() const override { return false; }
    bool IsPlayPopupOutSFX() const override { return false; }
    static engine::Task<> CloseLater(engine::CancellationToken gone);

    engine::SceneObject* tsRibbon = nullptr;
    engine::Image* spriteRenderer = nullptr;
};

class MetaComingSoonPopup final : public ui::BasePopupHandler {
public:
    static constexpr const char* Name = "MetaComingSoonPopup";

    MetaComingSoonPopup() : BasePopupHandler(Name) {}
};

}  // namespace game
