// What the rush answers: its gates and its rewards.

#include "game/social/rush/dazezi_deda_helper.h"

#include "engine/device/device.h"
#include "game/board/progress/player_info.h"
#include "game/meta/home/progress/contents_open_helper.h"
#include "game/meta/home/progress/level_informer.h"
#include "game/social/rush/vantrell_rush_helper.h"
#include "platform/notifications/alarm.h"
#include "platform/time/client_time.h"
#include "platform/time/server_time_manager.h"

#include <algorithm>
#include <limits>

namespace game {

using namespace engine;

vantrell::SharedMyData DazeziDedaHelper::MyData() {
    return VantrellRushHelper::GetMyData();
}

Moment DazeziDedaHelper::StartTime() const {
    return currentRanking ? currentRanking->startTime : Moment();
}

Moment DazeziDedaHelper::EndTime() const {
    return currentRanking ? currentRanking->endTime : Moment();
}

// -- gates

bool DazeziDedaHelper::IsAvailableLevel() {
    return PlayerInfo::HighestClearedLevelIndex() >= AvailableLevel;
}

bool DazeziDedaHelper::HasEverOpened() const {
    return ContentsOpenHelper::HasEverOpened(ContentsOpenHelper::Contents::DazeziDeda);
}

bool DazeziDedaHelper::IsSeasonEnd() {
    const vantrell::SharedMyData myData = MyData();
    return myData && !myData->isAlive;
}

bool DazeziDedaHelper::IsRacing() const {
    const auto now = platform::ClientTime::GetTrustedTime();
    return HasJoined() && !IsSeasonEnd() && currentRanking && now && *now < currentRanking->endTime &&
           MyData()->rankingUniqueId == currentRanking->RankingUniqueId();
}

bool DazeziDedaHelper::CanPlay() const {
    return currentRanking && IsAvailableLevel() && Device::IsReachable();
}

bool DazeziDedaHelper::CanJoin() const {
    using platform::ServerTimeManager;
    return CanPlay() && !HasJoined() && currentRanking->isJoinable && !LevelInformer::IsClearAllLevel() &&
           ServerTimeManager::GetUtcTime(platform::TimeBase::Server) < currentRanking->endTime;
}

bool DazeziDedaHelper::CanTakePart() const {
    return currentRanking && (HasJoined() || CanJoin());
}

bool DazeziDedaHelper::CanClaim() const {
    return IsSeasonEnd() && CanIGetReward() && !HasCheckedFinishedAndNeedToReset();
}

bool DazeziDedaHelper::CanShowIcon() const {
    return CanPlay() && HasEverOpened() && CanTakePart();
}

bool DazeziDedaHelper::CanAnimIcon() const {
    return CanShowIcon() && HasJoined() && !iconAnimProgress.IsAlreadyAnimIcon();
}

bool DazeziDedaHelper::CanShowAlert() const {
    if (IsSeasonEnd()) return !CanClaim() && !HasCheckedFinishedAndNeedToReset();
    return !HasExposeAlarmPopup() && !HasExposeRankStartPopup();
}

bool DazeziDedaHelper::CanExposeAlarmPopup() const {
    return CanJoin() && HasEverOpened() && !HasExposeAlarmPopup();
}

bool DazeziDedaHelper::CanExposeRankStartPopup() const {
    return CanPlay() && HasEverOpened() && HasJoined() && !IsSeasonEnd() && !HasExposeRankStartPopup();
}

bool DazeziDedaHelper::CanExposeRankEndPopup() const {
    // A prize is offered until he has it.
    return CanPlay() && HasEverOpened() && IsSeasonEnd() && (!HasExposeRankFinishedPopup() || CanClaim());
}

// -- rewards

const vantrell::RewardTable* DazeziDedaHelper::RewardDict() const {
    return currentRanking && currentRanking->rewardInfo ? &*currentRanking->rewardInfo : nullptr;
}

bool DazeziDedaHelper::CanGetReward(const std::string& rankKey) const {
    return RewardDict() && RewardDict()->contains(rankKey);
}

bool DazeziDedaHelper::CanIGetReward() const {
    return HasJoined() && CanGetReward(std::to_string(MyData()->rank));
}

std::vector<RewardInfo> DazeziDedaHelper::GetRewardInfos(int rank) const {
    const std::string rankKey = std::to_string(rank);
    return CanGetReward(rankKey) ? RoundReward::RewardsOf(RewardDict()->at(rankKey))
                                 : std::vector<RewardInfo>();
}

std::vector<RewardInfo> DazeziDedaHelper::GetMyRewardInfos() const {
    return HasJoined() ? GetRewardInfos(MyData()->rank) : std::vector<RewardInfo>();
}

std::vector<RewardInfo> DazeziDedaHelper::RewardsInChestOrder() const {
    std::vector<RewardInfo> rewards = GetMyRewardInfos();
    std::ranges::stable_sort(rewards, {},
                             [count = static_cast<int>(rewards.size())](const RewardInfo& reward) {
                                 return GetOrderToDisplayOnRewardChestPopup(count, reward.itemId);
                             });
    return rewards;
}

int DazeziDedaHelper::GetOrderToDisplayOnRewardChestPopup(int rewardCount, std::string_view itemId) {
    std::vector<std::string_view> order{ItemId::InfiniteHeart, ItemId::Rocket,     ItemId::FireCracker,
                                        ItemId::Bomb,          ItemId::Rainbow,    ItemId::PastryBag,
                                        ItemId::Scoop,         ItemId::RollingPin, ItemId::MixingBowl};
    // Among nine, the lives come after rocket and firecracker.
    if (rewardCount == 9) std::rotate(order.begin(), order.begin() + 1, order.begin() + 3);
    const auto found = std::ranges::find(order, itemId);
    return found == order.end() ? std::numeric_limits<int>::max()
                                : static_cast<int>(found - order.begin()) + 1;
}

std::string DazeziDedaHelper::GetSmallRewardChestSpriteName(const std::string& rankKey) const {
    return HasJoined() && RewardDict() ? CompetitionDelegate::SmallChestName(rankKey) : "";
}

std::string DazeziDedaHelper::GetMySmallRewardChestSpriteName() const {
    return HasJoined() ? GetSmallRewardChestSpriteName(std::to_string(MyData()->rank)) : "";
}

std::string DazeziDedaHelper::GetRewardChestSpriteName(ChestPiece piece) const {
    if (!CanIGetReward()) return "";
    const int rank = MyData()->rank;
    const std::string chest = rank == 1   ? "ZedoZarizbox03"
                              : rank == 2 ? "ZedoZarizbox02"
                              : rank == 3 ? "ZedoZarizbox01"
                                          : "DazeziDedabox04";
    return chest + (piece == ChestPiece::Body ? "_body" : piece == ChestPiece::Head ? "_head" : "_head_open");
}

void DazeziDedaHelper::RegisterAlarms() const {
    using namespace std::chrono_literals;
    if (!CurrentRanking() || IsSeasonEnd()) return;
    if (CanJoin()) {
        platform::Alarm::Register("DazeziDedaJoin", "🏁 Dazezi Deda has been held! 🏁",
                                  "The more levels you play, the more Hats you get!", StartTime() + 18h);
    }
    if (!HasJoined()) return;
    platform::Alarm::Register("DazeziDedaEnd", "Dazezi Deda will be over soon! ⏰",
                              "Collect more hats and get greater rewards!", EndTime() - 6h);
    platform::Alarm::Register("DazeziDedaFinish", "Dazezi Deda Finished! ⌛",
                              "Come and check your result! 🏅🎁", EndTime());
}

}  // namespace game
