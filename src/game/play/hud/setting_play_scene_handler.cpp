/*
 * Opens and closes the settings panel of the play page, with its curtain. Taps, a pause and the
 * enabling of the component all go through UpdateSettingsButtons, which switches the curtain and
 * then the buttons. Opening is finished only when the button sequence completes and sets
 * isSettingOn; closing takes effect at once. The curtain's handler keeps its canvas in front while
 * open and puts back the sorting it noted at its creation.
 */
#include "game/play/hud/setting_play_scene_handler.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/scene/touch_events.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "game/meta/tutorials/level/tutorial_manager.h"
#include "game/play/play_page.h"
#include "game/ui/widgets/haptic_helper.h"
#include "ui/popup/popup_manager.h"

namespace game {

using namespace engine;

void SettingPlaySceneHandler::WhenCreated() {
    if (HapticHelper::IsAvailable()) return;
    // Without haptics the last button has no use. It also leaves the list, so that RaiseButtons
    // reserves no place for it. The list must not be empty here.
    buttons.back()->Object().SetActive(false);
    buttons.pop_back();
}

void SettingPlaySceneHandler::UpdateSettingsButtons(bool open, bool playAnimation) {
    settingMaskHandler->ToggleCurtain(open);
    ToggleSettings(open, playAnimation);
}

void SettingPlaySceneHandler::ToggleSettings(bool open, bool playAnimation) {
    // Only a real change counts; enabling the component closes a panel that may be closed already.
    if (buttonRoot->IsSwitchedOn() != open) GetScene().Touches().StartSettling();
    // The old rise has to go first, or its completion could set isSettingOn after the panel was
    // closed.
    buttonSeq.Kill();
    isSettingOn = false;
    buttonRoot->SetActive(open);
    drawRoot->SetSortingLayer(open ? "Front" : "Canvas");
    if (!open) return;
    RaiseButtons();
    // Without animation the same sequence is built and then run to its end, which puts the buttons
    // in place and also sets isSettingOn through OnComplete.
    if (!playAnimation) return buttonSeq.Complete();
    // The turn is relative, so an unfinished one is completed first; otherwise the icon would come
    // to rest askew.
    spin.Complete();
    spin = RotateBy(*settingIcon, 360, 0.3);
}

void SettingPlaySceneHandler::RaiseButtons() {
    buttonFadeGroup->SetOpacity(0);
    Sequence rising;
    rising.Insert(0, FadeTo(*buttonFadeGroup, 1, 0.2).SetEase(Ease::Linear));
    const int count = static_cast<int>(buttons.size());
    for (int i = 0; i < count; ++i) {
        // The first button goes farthest. With three, they rise by 276, 184 and 92, start at 0,
        // 0.04 and 0.08 seconds, and take 0.18, 0.12 and 0.06. The fade of 0.2 then ends last and
        // sets the moment at which the panel counts as open.
        const int steps = count - i;
        buttons[i]->SetAnchoredPosition({0, 0});
        rising.Insert(i * 0.04,
                      MoveAnchored(*buttons[i], Axis::Y, static_cast<float>(steps) * 92, steps * 0.06));
    }
    buttonSeq = rising.SetTarget(Object()).OnComplete([this] { isSettingOn = true; });
}

void SettingPlaySceneHandler::OnPause() {
    // During a rise isSettingOn is still false, so a pause then builds the panel again and
    // finishes it at once.
    if (!isSettingOn && !ui::PopupManager::CurrentPopup()) UpdateSettingsButtons(true, false);
}

void SettingPlaySceneHandler::SetDrawRootLayer(bool useRainbow) {
    // An open panel stays above its curtain.
    if (!buttonRoot->IsSwitchedOn()) drawRoot->SetSortingLayer(useRainbow ? "GameFront" : "Canvas");
}

void SettingPlaySceneHandler::OnClickSettingButton() {
    // It may have opened by itself over a busy board, and can always be closed.
    if (!isSettingOn && (!PlayPage::Instance()->IsWaitingForPlayer() || TutorialManager::IsShowing()))
        return Button::SilenceClick();
    UpdateSettingsButtons(!isSettingOn, true);
}

void SettingPlaySceneHandler::OnClickQuit() {
    // The panel closes first, so that the popup does not come up together with an open curtain.
    UpdateSettingsButtons(false, true);
    PlayPage::Instance()->ShowQuitPopup();
}

void SettingPlaySceneHandler::Describe(Fields& fields) {
    fields.Add("drawRoot", drawRoot)
        .Add("buttonRoot", buttonRoot)
        .Add("buttons", buttons)
        .Add("settingMaskHandler", settingMaskHandler)
        .Add("settingIcon", settingIcon)
        .Add("buttonFadeGroup", buttonFadeGroup)
        .Operation("OnClickSettingButton", [this] { OnClickSettingButton(); })
        .Operation("OnClickQuit", [this] { OnClickQuit(); });
}

// -- the curtain

void SettingPlaySceneMaskHandler::ToggleCurtain(bool active) {
    curtain->Object().SetActive(active);
    CurtainTween(active);
    UpdateDrawRootLayerSelf(active);
}

void SettingPlaySceneMaskHandler::CurtainTween(bool active) {
    fade.Kill();
    // Closing needs no fade, as the curtain's object is already switched off. Opening starts from
    // full transparency each time, whatever the last fade left.
    if (!active) return;
    curtain->SetTint({0, 0, 0, 0});
    fade = FadeTo(*curtain, 0.75f, 0.2).SetEase(Ease::Linear);
}

void SettingPlaySceneMaskHandler::CacheDefaultLayerValue() {
    // Has to happen before the first SetSortingOrder, which overwrites these values; afterwards
    // the default could not be found again.
    cachedDefaultLayer = {drawRoot->SortingLayer(), drawRoot->SortingOrder()};
}

void SettingPlaySceneMaskHandler::SetSortingOrder() {
    drawRoot->SetOverrideSorting(true);
    drawRoot->SetSortingLayer(GetSettingSortingLayerName());
    drawRoot->SetSortingOrder(GetSettingOrderInLayer());
}

void SettingPlaySceneMaskHandler::SetSortingOrderAsDefault() {
    drawRoot->SetOverrideSorting(false);
    drawRoot->SetSortingLayer(cachedDefaultLayer.first);
    drawRoot->SetSortingOrder(cachedDefaultLayer.second);
}

void SettingPlaySceneMaskHandler::OnClickMiddleBackground() {
    // The curtain must sit below a SettingPlaySceneHandler in the tree, since the result is used
    // without a test. A tap during the rise does nothing, and once the panel is open the click
    // closes it even over a busy board.
    auto* const settingRoot = Object().GetAbove<SettingPlaySceneHandler>();
    if (settingRoot->IsSettingOn()) settingRoot->OnClickSettingButton();
}

void SettingPlaySceneMaskHandler::Describe(Fields& fields) {
    fields.Add("curtain", curtain).Add("drawRoot", drawRoot).Operation("OnClickMiddleBackground", [this] {
        OnClickMiddleBackground();
    });
}

}  // namespace game
