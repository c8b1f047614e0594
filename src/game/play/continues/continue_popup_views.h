#pragma once

#include "engine/motion/tween.h"
#include "game/play/popups/entry/missions_holder.h"
#include "game/play/popups/losses/base_penalty_popup_depth_handler.h"

#include <string>

namespace engine {
class LayoutRect;
class RowLayout;
}  // namespace engine

namespace game {

class ContinueAdBadgeHolder;
class ContinueMoveBadge;
class ContinuePopupRewardDrawerHolder;

// What an offer brings: moves and bonus pieces, and below them what the videos would earn.
class ContinuePopupMovesAndRewardView final : public engine::Component {
public:
    static constexpr float HeightWhenOnePart = 287;
    static constexpr float HeightWhenTwoPart = 450;

    // Moves that have grown are first shown as they were; the growth then flies into their badge.
    void Setup();
    void Release() { growth.Kill(); }

    void Describe(engine::Fields& fields) override;

private:
    void SetPlayOnView(int moves);
    void SetWatchAdView();
    void AnimateGrowth();

    ContinuePopupRewardDrawerHolder* rewardsHolder = nullptr;
    engine::LayoutRect* playOnBackground = nullptr;
    engine::TextLabel* playOnText = nullptr;
    ContinueMoveBadge* continueMoveBadge1_4 = nullptr;
    ContinueMoveBadge* continueMoveBadge5 = nullptr;
    engine::TextLabel* watchAdText = nullptr;
    ContinueAdBadgeHolder* adBadgeHolder = nullptr;
    ContinueMoveBadge* grownMoves = nullptr;
    engine::Animator* grownMovesAnimator = nullptr;
    engine::Tween growth;
};

// The offer first; then the life and the events' items that giving up would cost, and an event's step.
class ContinuePopupDepthHandler final : public BasePenaltyPopupDepthHandler {
public:
    void UnInit() override { movesAndRewardView->Release(); }
    // For a popup that is back from stepping aside, which has reset its animator.
    void ShowCurrentViewAgain();

    void Describe(engine::Fields& fields) override;

private:
    void PlayAppearAnim() override;
    bool CanShowSecondView() const override;
    void SetFirstView() override { movesAndRewardView->Setup(); }
    void SetSecondView() override;
    engine::Task<> AddTheLifeOnceItIsAtStake();

    ContinuePopupMovesAndRewardView* movesAndRewardView = nullptr;
    std::string cachedCurrentAnimName;
};

// The coin button, which shares its place with the video button when there is a video.
class ContinueButtonHandler final : public engine::Component {
public:
    void SetView();

    void Describe(engine::Fields& fields) override;

private:
    engine::LayoutRect* coinButton = nullptr;
    engine::TextLabel* coinText = nullptr;
    engine::SceneObject* videoButton = nullptr;
};

// The goals that are left, smaller than in the other popups.
class ContinueMissionsHolder final : public MissionsHolder {
public:
    // Throws for none, or more than four.
    void SetLayoutByMissionCount();

    void Describe(engine::Fields& fields) override;

private:
    CustomMissionView& CreateMissionView(board::GameController& controller, board::Mission& mission,
                                         const Theme& theme) override;
    void SetTheme(const Theme& theme) override;

    engine::TextLabel* descText = nullptr;
    engine::RowLayout* layout = nullptr;
};

}  // namespace game
