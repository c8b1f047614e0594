/*
 * Gives the team popups their sounds, their place in the sorting order, a blocker behind the
 * canvas and their ways to close. On entering, the canvas gets its order first, because the
 * blocker takes its own from it. Escape and a click outside meet in HandleEscapeKey, which asks
 * CanEscape, while the close button goes straight to PopupUtility. A separate component plays the
 * opening bounce.
 */
#include "game/social/team/popups/base_popup_handler.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/fields.h"
#include "game/social/ranking/ui_blocker.h"
#include "game/social/team/popups/popup_utility.h"
#include "game/social/team/widgets/team_screen_helper.h"
#include "resources/sound/qj_sound_helper.h"

namespace game::troupel {

using namespace engine;
using resources::QJSoundHelper;

engine::Canvas* BasePopupHandler::Canvas() {
    if (!canvas) canvas = Object().GetBelow<engine::Canvas>();
    return canvas;
}

void BasePopupHandler::OnWillEnter(const ui::AnyValue&) {
    QJSoundHelper::Play("troupel_popup");
    if (slide == Slide::Sounds) QJSoundHelper::Play("popup_in");
    // Popups are spaced 1000 apart: with two in the stack the canvas lies at 2000, the blocker at
    // 1999 and the sorting group at 2001.
    const int order = ui::PopupManager::GetPopupStackCount() * 1000;
    if (Canvas() && AutoSetSortingOrder()) canvas->SetSortingOrder(order);
    if (Canvas() && UseBlocker()) {
        // The blocker is set up under this object's id, and OnDidLeave and WhenDestroyed must hide
        // it by the same one.
        UIBlocker::Setup(
            "Troupel_UIBlocker", Object().Id(), [this] { OnClickOutside(); }, canvas->SortingLayer(),
            canvas->SortingOrder() - 1);
    }
    auto* const group = Object().Get<SortingGroup>();
    if (group && AutoSetSortingOrder()) group->SetSortingOrder(order + 1);
}

void BasePopupHandler::OnWillLeave() {
    if (slide == Slide::Sounds) QJSoundHelper::Play("popup_out");
}

void BasePopupHandler::OnDidLeave() {
    QJSoundHelper::Play("troupel_popup");
    UIBlocker::Hide(Object().Id());
}

// One that goes with its scene is never told that it has left.
void BasePopupHandler::WhenDestroyed() {
    UIBlocker::Hide(Object().Id());
}

bool BasePopupHandler::CanEscape() const {
    return !ui::ScreenLock::IsLock() && !ui::ScreenMultiLock::IsLock() &&
           ui::PopupManager::CurrentPopup() == this;
}

void BasePopupHandler::OnClickOutside() {
    // HandleClickOutside is false by default, so a popup has to override it before a click beside
    // it counts as Escape.
    if (HandleClickOutside()) HandleEscapeKey();
}

void BasePopupHandler::HandleEscapeKey() {
    if (CanEscape()) PopupUtility::Close();
}

void BasePopupHandler::OnClickClose() {
    PopupUtility::Close();
}

void BasePopupHandler::OnClickCloseReturnBool(bool b) {
    PopupUtility::Close(b);
}

void BasePopupHandler::Describe(Fields& fields) {
    fields.Add("canvas", canvas).Operation("OnClickClose", [this] { OnClickClose(); });
}

Task<> CustomScaleAnimation::AnimationIn() {
    // Starts from the scale saved at creation, so a bounce that was cut short leaves nothing
    // behind for the next one.
    root->SetLocalScale(originScale);
    Sequence bounce;
    // Each factor applies to originScale and not to the step before, so the last one ends exactly
    // at the original size, after 0.30 seconds in all.
    for (const auto& [scale, seconds] : {std::pair(1.015f, 0.16), {0.995f, 0.08}, {1.0f, 0.06}})
        bounce.Append(ScaleTo(*root, originScale * scale, seconds).SetEase(Ease::OutSine));
    bounce.SetTarget(Object());
    return bounce.AsTask();
}

void CustomScaleAnimation::Describe(Fields& fields) {
    fields.Add("root", root);
}

}  // namespace game::troupel
