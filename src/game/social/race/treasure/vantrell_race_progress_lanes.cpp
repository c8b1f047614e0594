/*
 * Fills one lane of the race: a name, a runner that slides to its score, and a pooled medal when
 * the rank earns a reward. SetData drives it. It gives back the old medal first, then sets the
 * texts, then fetches a new medal and lets SetRank and SetReward dress it, and at last starts the
 * runner's move. The medal in turn holds pooled reward items on its board, so giving back a medal
 * gives back two levels of pooled objects.
 */
#include "game/social/race/treasure/vantrell_race_progress_lanes.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/debugger.h"
#include "game/social/race/service/vantrell_race_helper.h"
#include "game/social/race/treasure/vantrell_race_reward_item.h"
#include "resources/pool/pool.h"

#include <fmt/format.h>

namespace game {

using namespace engine;
using foundation::Debugger;
using resources::Pool;

VantrellRaceProgressPopupRankButton& VantrellRaceProgressPopupRankButton::SetRank(int rank) {
    rankImage->SetEnabled(rank >= 1 && rank <= 3);
    if (rankImage->IsEnabled()) rankImage->SetSprite(fmt::format("vantrell_race_img_medal_{}", rank));
    return *this;
}

VantrellRaceProgressPopupRankButton& VantrellRaceProgressPopupRankButton::SetReward(
    const vantrell::Reward& rewards) {
    // Cleared first, so that a second call replaces the items instead of adding to them.
    ClearBoard();
    for (const auto& [rewardId, count] : rewards) {
        // A reward without a picture is left out and takes up no place on the board.
        if (!VantrellRaceHelper::GetRewardSprite(rewardId)) continue;
        Pool::GetItem<VantrellRaceProgressPopupRewardItem>("VantrellRaceProgressPopupRewardItem",
                                                           &rewardBoardImage->Object())
            ->DrawReward(rewardId, count);
    }
    return *this;
}

void VantrellRaceProgressPopupRankButton::ClearBoard() {
    for (SceneObject* item : rewardBoardImage->Object().Children())
        Pool::AbandonImmediate(*item);
}

void VantrellRaceProgressPopupRankButton::Abandon() {
    // The items go before the medal, or they would travel into the pool as its children and turn
    // up on the next lane that gets it.
    ClearBoard();
    Pool::AbandonImmediate(Object());
}

void VantrellRaceProgressPopupRankButton::WhenEnabled() {
    // A medal switched off in the middle of ShowRewardAsync may have its board open and half
    // scaled. Each time it is enabled it starts closed and at full size.
    rewardBoardImage->Object().SetActive(false);
    rewardBoardImage->Object().SetLocalScale(1);
}

void VantrellRaceProgressPopupRankButton::OnClicked() {
    // Taps are ignored while the board is up, so a second routine can't close it early.
    if (!rewardBoardImage->Object().IsSwitchedOn()) StartRoutine(ShowRewardAsync());
}

Task<> VantrellRaceProgressPopupRankButton::ShowRewardAsync() {
    SceneObject& rewardBoard = rewardBoardImage->Object();
    rewardBoard.SetActive(true);
    // Not awaited: the fade runs beside the first punch, and both take 0.2 seconds.
    FadeTo(*rewardBoardImage, 1, 0.2);
    co_await PunchScale(rewardBoard, {0.05f, 0.05f, 0.05f}, 0.2, 1);
    co_await Delay(2);
    co_await PunchScale(rewardBoard, {0.1f, 0.1f, 0.1f}, 0.2, 1);
    rewardBoard.SetActive(false);
}

void VantrellRaceProgressPopupRankButton::Describe(Fields& fields) {
    fields.Add("rewardBoard", rewardBoardImage).Add("rankImage", rankImage).Operation("OnClicked", [this] {
        OnClicked();
    });
}

void VantrellRaceProgressPopupPlayer::SetUserName(std::string name) {
    userNameLabel->SetText(std::move(name));
}

void VantrellRaceProgressPopupPlayer::Describe(Fields& fields) {
    fields.Add("userNameLabel", userNameLabel);
}

void VantrellRaceProgressPopupRacer::SetScore(int score) {
    progressLabel->SetText(std::to_string(score));
}

void VantrellRaceProgressPopupRacer::Describe(Fields& fields) {
    fields.Add("progressLabel", progressLabel);
}

void VantrellRaceProgressPopupRaceLine::SetData(const VantrellRaceItemData* row, const SharedSeason& season) {
    // Comes before the check for a row, so that a lane about to hide gives its medal back too.
    ReturnMedal();
    if (!row) {
        Debugger::Verbose("VantrellRaceProgressPopupRaceLine :: SetData : Hide, param is null");
        return Object().SetActive(false);
    }
    player->SetUserName(row->Name());
    racer->SetScore(row->Score());
    // Name and score are already set here. Without a season there is no medal and the runner stays
    // where it is.
    if (!season)
        return Debugger::Assert(false,
                                "VantrellRaceProgressPopupRaceLine :: SetData : Invalid rankingDocument");

    const auto rewards = VantrellRaceDataHelper::RewardOfRank(season, row->Rank());
    if (VantrellRaceDataHelper::HasReward(rewards)) {
        medal = Pool::GetItem<VantrellRaceProgressPopupRankButton>("VantrellRaceProgressPopupRankButton",
                                                                   rankButtonPosition);
        medal->SetRank(row->Rank()).SetReward(*rewards);
    }
    // The score label shows the final number at once, while the runner needs 1.5 seconds to get
    // there.
    MoveLocal(racer->Object(), GetRacerNextLocalPosition(row->Score(), VantrellRaceHelper::MaxScore()), 1.5)
        .SetEase(Ease::InOutCubic);
}

Vec3 VantrellRaceProgressPopupRaceLine::GetRacerNextLocalPosition(int score, int maxScore) const {
    const float start = startPosition->LocalPosition().x;
    // The last point is left out of the even steps, as it leads over the line. With markers at 0
    // and 400 and a maxScore of 5 a step is 400 / 4 = 100, so score 3 stands at 300 and score 4 at
    // 400, just before the finish. The max keeps a maxScore of 1 from dividing by zero.
    const float step =
        (beforeFinishPosition->LocalPosition().x - start) / static_cast<float>(std::max(1, maxScore - 1));
    // Just x is replaced, so the runner keeps its own height and depth.
    Vec3 position = racer->Object().LocalPosition();
    position.x =
        score < maxScore ? start + step * static_cast<float>(score) : afterFinishPosition->LocalPosition().x;
    return position;
}

void VantrellRaceProgressPopupRaceLine::ReturnMedal() {
    if (medal) medal->Abandon();
}

void VantrellRaceProgressPopupRaceLine::Describe(Fields& fields) {
    fields.Add("startPosition", startPosition)
        .Add("beforeFinishPosition", beforeFinishPosition)
        .Add("afterFinishPosition", afterFinishPosition)
        .Add("rankButtonPosition", rankButtonPosition)
        .Add("player", player)
        .Add("racer", racer);
}

}  // namespace game
