#pragma once

#include "engine/motion/tween.h"
#include "engine/scene/component.h"
#include "game/ui/widgets/scene/on_object_click_handler.h"

#include <string>
#include <utility>
#include <vector>

namespace engine {
class Image;
class LayoutRect;
}  // namespace engine

namespace game {

class SettingPlaySceneMaskHandler;

// The gear of the play page, and the buttons that rise from it.
class SettingPlaySceneHandler final : public engine::Component, public IOnObjectClickListener {
public:
    // Open, with its buttons in their places.
    bool IsSettingOn() const { return isSettingOn; }
    // Curtain and buttons together. They close at once.
    void UpdateSettingsButtons(bool open, bool playAnimation);
    // The player is away: he finds the panel open, unless a popup holds the game anyway.
    void OnPause();
    void SetDrawRootLayer(bool useRainbow);

    void OnClickSettingButton();
    void OnClickObject() override { OnClickSettingButton(); }

    void WhenCreated() override;
    void WhenEnabled() override { UpdateSettingsButtons(false, false); }
    void Describe(engine::Fields& fields) override;

private:
    void ToggleSettings(bool open, bool playAnimation);
    void RaiseButtons();
    void OnClickQuit();

    engine::Canvas* drawRoot = nullptr;
    engine::SceneObject* buttonRoot = nullptr;
    std::vector<engine::LayoutRect*> buttons;  // from the top down; the last one switches the vibration
    SettingPlaySceneMaskHandler* settingMaskHandler = nullptr;
    engine::SceneObject* settingIcon = nullptr;
    engine::GroupOpacity* buttonFadeGroup = nullptr;
    engine::Tween buttonSeq;
    engine::Tween spin;
    bool isSettingOn = false;
};

// The curtain behind that panel, and below it in the tree. A tap on it closes both.
class SettingPlaySceneMaskHandler final : public engine::Component {
public:
    void ToggleCurtain(bool active);
    static std::string GetSettingSortingLayerName() { return "Front"; }
    static int GetSettingOrderInLayer() { return -10002; }

    void WhenCreated() override { CacheDefaultLayerValue(); }
    void Describe(engine::Fields& fields) override;

private:
    void CurtainTween(bool active);
    void UpdateDrawRootLayerSelf(bool active) { active ? SetSortingOrder() : SetSortingOrderAsDefault(); }
    void CacheDefaultLayerValue();
    void SetSortingOrder();
    void SetSortingOrderAsDefault();
    void OnClickMiddleBackground();

    engine::Image* curtain = nullptr;
    engine::Canvas* drawRoot = nullptr;
    std::pair<std::string, int> cachedDefaultLayer;
    engine::Tween fade;
};

}  // namespace game
