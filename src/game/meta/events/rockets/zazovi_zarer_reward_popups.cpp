/*
 * Presents rewards that the manager has already paid. The single reward and the gift box fly in
 * from the object they were opened with, while the list of several missions reveals its drawers
 * one by one. On a tap, the single reward and the list share one ending: the curtain fades, the
 * drawn rewards fly to the counters and the popup closes. The surroundings stay hidden until the
 * entrance is over.
 */
#include "game/meta/events/rockets/zazovi_zarer_reward_popups.h"

#include "engine/core/frame_loop.h"
#include "engine/core/tasks/waits.h"
#include "engine/graphics/units.h"
#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/ui/rewards/reward_drawer.h"
#include "game/ui/rewards/reward_rows.h"
#include "game/ui/status/gain/gain_item_helper.h"
#include "game/ui/status/status_overlay.h"
#include "game/ui/widgets/animator_constant.h"
#include "game/ui/widgets/tween_utility.h"
#include "resources/sound/qj_sound_helper.h"
#include "ui/lock/screen_lock.h"
#include "ui/popup/popup_manager.h"

namespace game {

using namespace engine;
using resources::QJSoundHelper;

namespace {

// The destructor brings the bars back down, so this also happens if the routine is dropped during
// a flight.
struct BarsAbovePopup {
    BarsAbovePopup() { StatusOverlay::ShowUpOnPopup(); }
    ~BarsAbovePopup() {
        StatusOverlay::EnableAutoUpdate();
        StatusOverlay::ShowDownUnderPopup();
    }
};

// Up and to the left first.
Sequence FlyFromBanner(SceneObject& object, Vec3 end, Vec3 endScale) {
    const Vec3 start = object.WorldPosition();
    Sequence flight;
    flight.Insert(
        0, CurveWorld(object, start, start + Vec3{-4, 4, 0} * worldUnit, end, 0.6).SetEase(Ease::InQuad));
    // Inserted at 0 like the curve, so the object changes its size along the whole path and not
    // after it.
    flight.Insert(0, ScaleTo(object, endScale, 0.6));
    return flight;
}

Task<> FlyToCounter(RewardDrawer& drawer) {
    // A drawer that was never given a reward has nothing to fly and ends at once.
    if (!drawer.Reward()) co_return;
    const RewardInfo reward = *drawer.Reward();
    SceneObject& object = drawer.Object();
    if (reward.itemId == ItemId::Coin) {
        // Coins do not fly as the drawn object: it is hidden and the coin animation starts from
        // its place, so the place is noted first.
        const Vec3 place = object.WorldPosition();
        co_await TweenUtility::Toggle(object, false, 0.2);
        co_await StatusOverlay::AnimateGetCoin(reward.count, place);
    } else {
        // Both kinds of heart fly at half scale, other items at full scale.
        const float scale =
            reward.itemId == ItemId::Heart || reward.itemId == ItemId::InfiniteHeart ? 0.5f : 1;
        co_await GainItemHelper::MoveAnimGainItem(object, reward, Vec3{scale, scale, scale});
    }
}

// And closes the popup.
Task<> ClaimDrawn(Image& curtain, std::vector<RewardDrawer*> drawers) {
    {
        // The inner block ends the lock and the raised bars before the popup is closed; the bars
        // go first, as the later of the two.
        const ui::ScreenMultiLock lock;
        co_await FadeTo(curtain, 0, 0.2).SetEase(Ease::Linear);
        const BarsAbovePopup bars;
        std::vector<Task<>> flights;
        for (RewardDrawer* drawer : drawers)
            flights.push_back(FlyToCounter(*drawer));
        // All flights are awaited together, so the popup stays until the slowest has landed.
        co_await WaitAll(std::move(flights));
    }
    ui::PopupManager::Close();
}

}  // namespace

// -- one reward

void ZazoviZarerRewardPopup::OnWillEnter(const ui::AnyValue& param) {
    ShowSurroundings(false);
    SceneObject& reward = rewardDrawer->Object();
    // Kept before the reward takes on the scale of the object it comes from; Anim flies it back to
    // this one.
    restScale = reward.LocalScale();
    const auto* const given = param.As<Param>();
    if (!given) return;
    rewardDrawer->Init(given->rewardInfo, RewardDrawer::TextType::ShowAllCount, RewardDrawer::RibbonType::All,
                       RewardDrawer::GlowType::None);
    // Without a source object the reward keeps its own place and scale, and the flight starts from
    // there.
    if (!given->tsReward) return;
    reward.SetWorldPosition(given->tsReward->WorldPosition());
    reward.SetLocalScale(given->tsReward->LocalScale());
}

void ZazoviZarerRewardPopup::ShowSurroundings(bool isShown) {
    for (SceneObject* part : {&animatorTitle->Object(), goRewardShine, goTabToContinue})
        part->SetActive(isShown);
}

Task<> ZazoviZarerRewardPopup::Anim() {
    const ui::ScreenMultiLock lock;
    // The shine is still hidden at this point, but its position marks where the reward lands.
    co_await FlyFromBanner(rewardDrawer->Object(), goRewardShine->WorldPosition(), restScale);
    QJSoundHelper::Play("reward_appear");
    ShowSurroundings(true);
}

void ZazoviZarerRewardPopup::OnClickClose() {
    ShowSurroundings(false);
    StartRoutine(ClaimDrawn(*imageCurtain, {rewardDrawer}));
}

void ZazoviZarerRewardPopup::Describe(Fields& fields) {
    fields.Add("imageCurtain", imageCurtain)
        .Add("animatorTitle", animatorTitle)
        .Add("goRewardShine", goRewardShine)
        .Add("rewardDrawer", rewardDrawer)
        .Add("goTabToContinue", goTabToContinue)
        .Operation("OnClickClose", [this] { OnClickClose(); });
}

// -- a gift box

void ZazoviZarerRewardChestPopup::OnWillEnter(const ui::AnyValue& param) {
    goTitle->SetActive(false);
    goTabToContinue->SetActive(false);
    SceneObject& box = tsPivot->Object();
    // Noted before the box is moved to its source, as Anim needs it for the end of the flight.
    restPosition = box.WorldPosition();
    const auto* const given = param.As<Param>();
    // Must be filled before SetChest and SetRewards, which take no arguments. Without a Param an
    // empty set stands in.
    rewardChestData = given ? given->rewardChestData : RewardChestData({});
    SetChest();
    SetRewards();
    if (!given || !given->tsReward) return;
    box.SetWorldPosition(given->tsReward->WorldPosition());
    // The box starts at about a third of the source's scale, a tenth smaller with five or more
    // rewards: a source at 1 gives 0.35, or 0.315 for the mission with five. The flight ends at
    // full size.
    box.SetLocalScale(given->tsReward->LocalScale() *
                      (rewardChestData->rewardInfos.size() >= 5 ? 0.315f : 0.35f));
}

Task<> ZazoviZarerRewardChestPopup::Anim() {
    const ui::ScreenMultiLock lock;
    co_await FlyFromBanner(tsPivot->Object(), restPosition, {1, 1, 1});
    goTitle->SetActive(true);
    tsPivot->Play(AnimatorConstant::Open);
    AnimateChest();
    // The hint to go on comes one second after the box starts to open.
    co_await Delay(1);
    goTabToContinue->SetActive(true);
}

void ZazoviZarerRewardChestPopup::Describe(Fields& fields) {
    RewardChestPopup::Describe(fields);
    fields.Add("tsPivot", tsPivot).Add("goTitle", goTitle).Add("goTabToContinue", goTabToContinue);
}

// -- several missions

void ZazoviZarerRewardInfosPopupRewardDrawer::SetReady(const RewardInfo& rewardInfo) {
    rewardAnimator->Play(AnimatorConstant::Ready);
    rewardDrawer->Init(rewardInfo, RewardDrawer::TextType::ShowAllCount,
                       RewardDrawer::RibbonType::OnlyTimerReward, RewardDrawer::GlowType::Show);
}

void ZazoviZarerRewardInfosPopupRewardDrawer::AnimShow() {
    rewardAnimator->Play(AnimatorConstant::On);
}

// Freezes the animator and hands out the inner drawer, so that the animation does not pull at the
// object while it flies to the counter.
RewardDrawer& ZazoviZarerRewardInfosPopupRewardDrawer::StopAnimation() {
    rewardAnimator->SetFrozen(true);
    return *rewardDrawer;
}

void ZazoviZarerRewardInfosPopupRewardDrawer::Describe(Fields& fields) {
    fields.Add("rewardDrawer", rewardDrawer).Add("rewardAnimator", rewardAnimator);
}

// Fills the drawers from the front and hides the rest: two rewards in a row of three leave the
// third off. Only the filled ones are returned, and an empty row hides its whole holder.
std::vector<ZazoviZarerRewardInfosPopupRewardDrawer*>
ZazoviZarerRewardInfosPopupRewardDrawerHolder::InitRewards(const std::vector<RewardInfo>& rewardInfos) {
    Object().SetActive(!rewardInfos.empty());
    std::vector<Drawer*> filled;
    for (Drawer* drawer : rewardDrawers) {
        const bool isNeeded = filled.size() < rewardInfos.size();
        drawer->Object().SetActive(isNeeded);
        if (!isNeeded) continue;
        // The number filled so far is also the index of the next reward, so it must be read before
        // the drawer is added.
        drawer->SetReady(rewardInfos[filled.size()]);
        filled.push_back(drawer);
    }
    return filled;
}

void ZazoviZarerRewardInfosPopupRewardDrawerHolder::Describe(Fields& fields) {
    fields.Add("rewardDrawers", rewardDrawers);
}

void ZazoviZarerRewardInfosPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    ShowSurroundings(false);
    SetRewardsBeforeAnim(param.Or<std::vector<RewardInfo>>());
}

void ZazoviZarerRewardInfosPopup::SetRewardsBeforeAnim(std::vector<RewardInfo> rewardInfos) {
    auto rows = RewardRows::GetRewardInfosArrayInLastRewardPopup(std::move(rewardInfos));
    // Brings the rows to the number of holders, which keeps the index below in range. Rows added
    // here are empty and so switch their holders off.
    rows.resize(rewardDrawerHolders.size());
    // Drawers from an earlier opening would otherwise be animated and claimed again.
    drawers.clear();
    for (size_t row = 0; row < rows.size(); ++row) {
        const auto filled = rewardDrawerHolders[row]->InitRewards(rows[row]);
        drawers.insert(drawers.end(), filled.begin(), filled.end());
    }
}

void ZazoviZarerRewardInfosPopup::ShowSurroundings(bool isShown) {
    animatorTitle->Object().SetActive(isShown);
    goTapToClaim->SetActive(isShown);
}

void ZazoviZarerRewardInfosPopup::OnDidEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnDidEnter(param);
    StartRoutine(Anim());
}

Task<> ZazoviZarerRewardInfosPopup::Anim() {
    const ui::ScreenMultiLock lock;
    for (ZazoviZarerRewardInfosPopupRewardDrawer* drawer : drawers) {
        drawer->AnimShow();
        // Each drawer follows the last by 0.2 seconds, so five of them take one second before the
        // title and the hint appear.
        co_await Delay(0.2);
    }
    QJSoundHelper::Play(PopupInSFX());
    ShowSurroundings(true);
}

void ZazoviZarerRewardInfosPopup::OnClickClose() {
    ShowSurroundings(false);
    std::vector<RewardDrawer*> flying;
    for (ZazoviZarerRewardInfosPopupRewardDrawer* drawer : drawers)
        flying.push_back(&drawer->StopAnimation());
    // The list is moved into the routine, which goes on after this method and its local vector are
    // gone.
    StartRoutine(ClaimDrawn(*imageCurtain, std::move(flying)));
}

void ZazoviZarerRewardInfosPopup::Describe(Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("imageCurtain", imageCurtain)
        .Add("animatorTitle", animatorTitle)
        .Add("rewardDrawerHolders", rewardDrawerHolders)
        .Add("goTapToClaim", goTapToClaim);
}

}  // namespace game
