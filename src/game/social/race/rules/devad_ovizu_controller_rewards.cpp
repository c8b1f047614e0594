// What each place earns, and its chest.
#include "engine/core/parse_number.h"
#include "foundation/diagnostics/debugger.h"
#include "game/social/race/rules/devad_ovizu_controller.h"
#include "game/social/race/service/vantrell_race_helper.h"
#include "game/ui/rewards/reward_chest_data.h"
#include "ui/lock/screen_lock.h"
#include "ui/popup/popup_manager.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

namespace {

std::string MetalOfRank(int rank) {
    if (rank == 1) return "gold";
    if (rank == 2) return "silver";
    if (rank != 3) foundation::Debugger::Error(fmt::format("The race has no chest for place {}", rank));
    return "bronze";
}

// Nine rewards lie in three rows, and unlimited lives close the first.
void SortForRaceChest(std::vector<RewardInfo>& rewards) {
    std::vector<std::string_view> order{ItemId::Rocket,     ItemId::FireCracker, ItemId::Bomb,
                                        ItemId::Rainbow,    ItemId::PastryBag,   ItemId::Scoop,
                                        ItemId::RollingPin, ItemId::MixingBowl};
    order.insert(rewards.size() == 9 ? order.begin() + 2 : order.end(), ItemId::InfiniteHeart);
    std::ranges::stable_sort(
        rewards, {}, [&](const RewardInfo& reward) { return std::ranges::find(order, reward.itemId); });
}

}  // namespace

int DevadOvizuController::RewardRankMaginotLine() const {
    int last = 0;
    for (const auto& [key, reward] : RewardDict().value_or(vantrell::RewardTable())) {
        const std::optional<int> rank = engine::ParseNumber<int>(key);
        if (!rank) {
            foundation::Debugger::Warning(
                fmt::format("The rewards of {} name the place \"{}\"", *RankingId(), key));
            return 0;
        }
        last = std::max(last, *rank);
    }
    return last;
}

std::optional<vantrell::RewardTable> DevadOvizuController::RewardDict() const {
    return CurrentSeason() ? CurrentSeason()->rewardInfo : std::nullopt;
}

std::optional<vantrell::Reward> DevadOvizuController::MyRewardDict() const {
    return raceData && raceData->receiveRewardResult ? raceData->receiveRewardResult->rewardInfo
                                                     : std::nullopt;
}

// After a confirmation whose reply was lost, the service says that the reward has been claimed.
bool DevadOvizuController::HasEarnedReward() const {
    return MyDataInTable() && (VantrellRaceDataHelper::HasReward(MyRewardDict()) || IsClaimOpen());
}

bool DevadOvizuController::HasScoreForReward() const {
    const vantrell::SharedMyData seat = VantrellRaceHelper::GetMyData();
    int least = MaxScore();
    if (const SharedSeason season = CurrentSeason())
        least = std::min(least, VantrellRaceDataHelper::GetMinimumScoreToRequireReward(
                                    *season, *VantrellRaceHelper::User()));
    return seat && seat->score >= least;
}

bool DevadOvizuController::IsClaimOpen() const {
    return IsJoinedTable() && raceData && raceData->receiveRewardResult &&
           VantrellRaceHelper::Reward().IsClosedUnanswered(MyTable()->groupId.value_or(""),
                                                           *raceData->receiveRewardResult);
}

std::vector<RewardInfo> DevadOvizuController::GetRewardInfos(int rank) const {
    return RoundReward::RewardsOf(
        VantrellRaceDataHelper::RewardOfRank(CurrentSeason(), rank).value_or(vantrell::Reward()));
}

std::vector<RewardInfo> DevadOvizuController::GetMyRewardInfos() const {
    return HasEarnedReward() ? GetRewardInfos(MyRank()) : std::vector<RewardInfo>();
}

std::string DevadOvizuController::BannerChestName(int rank) const {
    return "img_chest_" + MetalOfRank(rank) + "_banner";
}

std::string DevadOvizuController::TopOpenChestName(int rank) const {
    return "chest_top_open_" + MetalOfRank(rank);
}

std::string DevadOvizuController::TopCloseChestName(int rank) const {
    return "chest_top_" + MetalOfRank(rank);
}

std::string DevadOvizuController::BottomChestName(int rank) const {
    return "chest_bottom_" + MetalOfRank(rank);
}

engine::Task<> DevadOvizuController::ShowRewardChestPopup() {
    const int rank = MyRank();
    RewardChestData chest(TopCloseChestName(rank), TopOpenChestName(rank), BottomChestName(rank),
                          GetMyRewardInfos());
    SortForRaceChest(chest.rewardInfos);
    if (ui::PopupManager::IsChanging()) {
        const ui::ScreenMultiLock lock;
        co_await ui::PopupManager::WaitWhileChanging();
    }
    co_await ui::PopupManager::ShowAsync("DevadOvizuRewardChestPopup", std::move(chest));
}

}  // namespace game
