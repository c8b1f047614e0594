/*
 * Fills the offer popup: the moves and pieces, the views that come in turn before giving up, the
 * buttons and the goals. ContinuePopupDepthHandler sets up the moves and rewards as its first view
 * and what would be lost as its second, and picks the animation by depth. Texts, sizes and
 * animation each ask CanShowAdButton for themselves, so view and buttons have to be set again
 * together when its answer changes. Price and rewards come from ContinueHelper, where an offer
 * must have been opened before.
 */
#include "game/play/continues/continue_popup_views.h"

#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/layout_group.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/play/continues/continue_helper.h"
#include "game/play/continues/continue_popup.h"
#include "game/play/continues/continue_reward_row.h"
#include "game/play/continues/move_badges.h"
#include "game/play/popups/losses/fail_info.h"
#include "game/ui/widgets/animator_constant.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "game/ui/widgets/theme.h"
#include "game/views/goals/custom_mission_view.h"
#include "ui/popup/popup_manager.h"

#include <array>

#include <fmt/format.h>

namespace game {

using namespace engine;

// -- what the offer brings

void ContinuePopupMovesAndRewardView::Setup() {
    // The view may be set anew while a badge is still in flight; its landing would then overwrite
    // the fresh numbers.
    Release();
    rewardsHolder->SetDrawers(ContinueHelper::CurrentRewardInfo());
    grownMoves->Object().SetActive(false);
    // Shows 5 even when more are due; AnimateGrowth puts in the full number when the flying badge
    // lands.
    SetPlayOnView(ContinueHelper::DefaultAddMove);
    if (ContinueHelper::CanShowAdButton()) SetWatchAdView();
    if (ContinueHelper::CanGiveMoreExtraMoveAnim()) AnimateGrowth();
}

void ContinuePopupMovesAndRewardView::SetPlayOnView(int moves) {
    const bool hasVideo = ContinueHelper::CanShowAdButton();
    // With a video the text takes two lines and the background grows from 287 to 450, to hold the
    // second part.
    playOnText->SetText(fmt::format("Add {} extra moves{}to play on!", moves, hasVideo ? "\n" : " "));
    continueMoveBadge1_4->SetBadgeText(moves);
    continueMoveBadge5->SetBadgeText(moves);
    playOnBackground->SetSize({playOnBackground->Size().x, hasVideo ? HeightWhenTwoPart : HeightWhenOnePart});
}

void ContinuePopupMovesAndRewardView::SetWatchAdView() {
    watchAdText->SetText(
        fmt::format("Add {} extra moves\nto play on!", ContinueHelper::TotalAddMoveByWatchingAds()));
    adBadgeHolder->SetView();
}

void ContinuePopupMovesAndRewardView::AnimateGrowth() {
    // Under the notice of a failed video nobody would see it, but the number must be the true one.
    const auto* const popup = ui::PopupManager::CurrentPopup<ContinuePopup>();
    if (!popup) return SetPlayOnView(ContinueHelper::CurrentAddMove());

    ContinueMoveBadge* const target =
        continueMoveBadge5->Object().IsActive() ? continueMoveBadge5 : continueMoveBadge1_4;
    SceneObject& flying = grownMoves->Object();
    // Both ends are read as it goes, for the popup is still growing and its row not yet laid out.
    const auto place = [&flying, &from = popup->AddMoreMovesTextAnimPos(), target](double part) {
        // part runs from 0 at the popup's text position to 1 at the badge. Ease::InBack takes it
        // slightly below 0 at first, so the badge draws back before it flies.
        const Vec3 start = from.WorldPosition();
        flying.SetWorldPosition(start + (target->Object().WorldPosition() - start) * part);
    };
    // Only the growth flies: at a total of 5 the target shows 5, a badge of 5 flies in, and the
    // target turns to 10.
    grownMoves->SetBadgeText(ContinueHelper::DeltaAddMove());
    // An earlier flight has left it at 0.6.
    flying.SetLocalScale(1.f);
    // The badge appears at 0.2, sets off at 0.7 and lands at 0.7 + 0.6 = 1.3. It swells until 0.9
    // and shrinks until 0.9 + 0.4 = 1.3, so both end together. The sequence is kept in growth so
    // that Release can stop it.
    growth = Sequence()
                 .InsertCallback(0.2,
                                 [this, place] {
                                     place(0);
                                     grownMoves->Object().SetActive(true);
                                     grownMovesAnimator->PlayFromStart(AnimatorConstant::On);
                                     SFXSoundIntervalHelper::Play("collection_appear");
                                 })
                 .Insert(0.7, TweenNumber(0, 1, 0.6, place).SetEase(Ease::InBack))
                 .Insert(0.7, ScaleTo(flying, 1.1f, 0.2).SetEase(Ease::OutQuad))
                 .Insert(0.9, ScaleTo(flying, 0.6f, 0.4).SetEase(Ease::InQuad))
                 .SetTarget(Object())
                 .OnComplete([this, target] {
                     SetPlayOnView(ContinueHelper::CurrentAddMove());
                     grownMoves->Object().SetActive(false);
                     target->AnimShine();
                     SFXSoundIntervalHelper::Play("collection_earn");
                 });
}

void ContinuePopupMovesAndRewardView::Describe(Fields& fields) {
    fields.Add("rewardsHolder", rewardsHolder)
        .Add("playOnBackground", playOnBackground)
        .Add("playOnText", playOnText)
        .Add("continueMoveBadge1_4", continueMoveBadge1_4)
        .Add("continueMoveBadge5", continueMoveBadge5)
        .Add("watchAdText", watchAdText)
        .Add("adBadgeHolder", adBadgeHolder)
        .Add("grownMoves", grownMoves)
        .Add("grownMovesAnimator", grownMovesAnimator);
}

// -- the views in turn

bool ContinuePopupDepthHandler::CanShowSecondView() const {
    return !HeartManager::Instance().IsInfiniteHeart() || failInfoHolder->CanShowEventCollectInfo();
}

// While lives are unlimited the life is left out, and a routine waits to put it in.
void ContinuePopupDepthHandler::SetSecondView() {
    const bool isLifeFree = HeartManager::Instance().IsInfiniteHeart();
    failInfoHolder->Setup(isLifeFree ? HeartEntry::Hidden : HeartEntry::Shown);
    if (isLifeFree) StartRoutine(AddTheLifeOnceItIsAtStake());
}

// The unlimited time may run out while he thinks it over.
Task<> ContinuePopupDepthHandler::AddTheLifeOnceItIsAtStake() {
    while (HeartManager::Instance().IsInfiniteHeart())
        co_await Delay(1);
    // He may have moved on to another view while the routine waited, and the entry belongs to the
    // second one.
    if (CurrentDepth() == 2) failInfoHolder->Setup(HeartEntry::Shown);
}

// The animation is looked up by depth, and for the first view by the video too: "1-2" with one,
// "1-1" without, then plain "2". The name is cached, so ShowCurrentViewAgain plays the same one
// even if the video has gone since.
void ContinuePopupDepthHandler::PlayAppearAnim() {
    std::string view = std::to_string(CurrentDepth());
    if (CurrentDepth() == 1) view += ContinueHelper::CanShowAdButton() ? "-2" : "-1";
    cachedCurrentAnimName = AnimatorConstant::ContinueDepth.at(view);
    ShowCurrentViewAgain();
}

void ContinuePopupDepthHandler::ShowCurrentViewAgain() {
    depthAnimator->PlayFromStart(cachedCurrentAnimName);
}

void ContinuePopupDepthHandler::Describe(Fields& fields) {
    BasePenaltyPopupDepthHandler::Describe(fields);
    fields.Add("movesAndRewardView", movesAndRewardView);
}

// -- the buttons

void ContinueButtonHandler::SetView() {
    const bool hasVideo = ContinueHelper::CanShowAdButton();
    videoButton->SetActive(hasVideo);
    coinButton->SetSize({hasVideo ? 270.f : 470.f, coinButton->Size().y});
    // For the first offer the label is "Play on", a sprite and 900, on one line without a video
    // and on two with one, as the button is then only 270 wide.
    coinText->SetText(
        fmt::format("Play on{}<sprite=0> {}", hasVideo ? "\n" : " ", ContinueHelper::CurrentContinueCost()));
}

void ContinueButtonHandler::Describe(Fields& fields) {
    fields.Add("coinButton", coinButton).Add("coinText", coinText).Add("videoButton", videoButton);
}

// -- the goals

CustomMissionView& ContinueMissionsHolder::CreateMissionView(board::GameController& controller,
                                                             board::Mission& mission, const Theme& theme) {
    CustomMissionView& view = MissionsHolder::CreateMissionView(controller, mission, theme);
    view.Object().SetLocalScale(0.8f);
    return view;
}

void ContinueMissionsHolder::SetTheme(const Theme& theme) {
    descText->SetTint(theme.contentTextColor);
}

void ContinueMissionsHolder::SetLayoutByMissionCount() {
    constexpr std::array scales{1.2f, 1.2f, 1.f, 1.f};
    // Two goals take index 1 and scale 1.2, four take index 3 and scale 1. With none, the index -1
    // turns into a huge one, so at() throws instead of reading outside the array.
    missionsParent->SetLocalScale(scales.at(MissionCount() - 1));
    layout->SetSpacing({MissionCount() < 4 ? 10.f : 0.f, 0});
}

void ContinueMissionsHolder::Describe(Fields& fields) {
    MissionsHolder::Describe(fields);
    fields.Add("descText", descText).Add("layout", layout);
}

}  // namespace game
