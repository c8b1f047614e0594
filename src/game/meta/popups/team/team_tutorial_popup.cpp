/*
 * Marks the team tutorial as shown, lays its frame over the tab's button, sets the text above that
 * and starts the hand's animation. A tap plays a click, vibrates and closes the popup.
 */
#include "game/meta/popups/team/team_tutorial_popup.h"

#include "engine/graphics/units.h"
#include "engine/motion/animator.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "game/meta/popups/team/troupel_manager.h"
#include "game/ui/widgets/haptic_helper.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "ui/popup/popup_manager.h"

namespace game {

void TeamTutorialPopup::OnWillEnter(const ui::AnyValue& param) {
    // Set on entry and not on the tap, so a popup that goes away in some other manner counts as
    // shown too.
    TroupelManager::SetHasShownTeamTutorial(true);
    if (const auto target = param.Or<engine::Handle<engine::SceneObject>>()) SetPos(*target);
    PlayHandAnim();
}

void TeamTutorialPopup::SetPos(const engine::SceneObject& target) {
    const engine::Vec3 place = target.WorldPosition();
    if (const engine::LayoutRect* const rect = target.Rect()) tsTabTeam->SetSize(rect->Size());
    // This is the target's pivot, not its middle, so the frame covers the button only if both have
    // the same pivot.
    tsTabTeam->Object().SetWorldPosition(place);
    tsTutorial->SetWorldPosition({0, place.y + 3 * engine::worldUnit, 0});
}

void TeamTutorialPopup::PlayHandAnim() {
    handAnimator->SetTrigger("ArrowMoveDown");
}

void TeamTutorialPopup::OnClickPlayButton() {
    SFXSoundIntervalHelper::Play("button_click");
    HapticHelper::VibrateLevel1();
    ui::PopupManager::Close();
}

void TeamTutorialPopup::Describe(engine::Fields& fields) {
    fields.Add("tsTutorial", tsTutorial)
        .Add("tsTabTeam", tsTabTeam)
        .Add("handAnimator", handAnimator)
        .Operation("OnClickPlayButton", [this] { OnClickPlayButton(); });
}

}  // namespace game
