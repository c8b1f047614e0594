/*
 * Presents one reward in two stages. OnWillEnter locks the screen and fills the drawer at scale 0,
 * then OnDidEnter starts the bounce, which ends by showing the hint and dropping the lock that
 * OnWillEnter made.
 */
#include "game/ui/rewards/reward_popup.h"

#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "game/ui/rewards/reward_drawer.h"
#include "game/ui/widgets/animator_constant.h"
#include "resources/sound/qj_sound_helper.h"
#include "ui/popup/popup_manager.h"

namespace game {

using namespace engine;
using resources::QJSoundHelper;

void RewardPopup::OnWillEnter(const ui::AnyValue& param) {
    inputHold.emplace();
    titleAnimator->Play(AnimatorConstant::On);
    const auto* const reward = param.As<RewardInfo>();
    // Without a RewardInfo the title still plays, but the drawer and the hint stay as they were.
    if (!reward) return;
    rewardDrawer->Init(*reward, RewardDrawer::TextType::NoTextWhenCount1,
                       RewardDrawer::RibbonType::OnlyTimerReward, RewardDrawer::GlowType::None);
    rewardDrawer->Object().SetLocalScale(0);
    goTabToContinue->SetActive(false);
}

void RewardPopup::OnDidEnter(const ui::AnyValue&) {
    QJSoundHelper::Play("reward_appear");
    StartRoutine(Anim());
}

Task<> RewardPopup::Anim() {
    SceneObject& drawer = rewardDrawer->Object();
    drawer.SetLocalScale(0);
    Sequence bounce;
    for (const float scale : {1.12f, 0.95f, 1.0f})
        bounce.Append(ScaleTo(drawer, scale, 0.2));
    // Three steps of 0.2 seconds: the hint and the release of the lock come 0.6 seconds after the
    // start. WhenDisabled drops the lock if the popup goes earlier.
    co_await bounce;
    goTabToContinue->SetActive(true);
    inputHold.reset();
}

void RewardPopup::OnClickClose() {
    ui::PopupManager::Close();
}

void RewardPopup::Describe(Fields& fields) {
    fields.Add("titleAnimator", titleAnimator)
        .Add("rewardDrawer", rewardDrawer)
        .Add("goTabToContinue", goTabToContinue)
        .Operation("OnClickClose", [] { OnClickClose(); });
}

}  // namespace game
