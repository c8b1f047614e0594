/*
 * Keeps the streak in the preferences and the count before its last change in memory. Wins and
 * losses both pass through ChangeTo, which does nothing until the basket is open and taught, and
 * which uploads each result. The difference between the two counts tells an icon that it has a
 * change to show, and the present count picks the boosters for the next level.
 */
#include "game/meta/events/basket/picnic_basket_manager.h"

#include "game/board/progress/game_end_result.h"
#include "game/board/progress/player_info.h"
#include "game/board/storage/prefs_helper.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/events/core/event_controller.h"
#include "game/meta/sync/data_sync_helper.h"

#include <algorithm>
#include <map>

#include <fmt/format.h>

namespace game {

void PicnicBasketManager::Init() {
    if (IsTutorial() && PicnicBasketCount() == 0) SetPicnicBasketCount(1);
    // Comes last, so that the step given above doesn't look like a change that an icon has to
    // show.
    SetPrevCount();
}

bool PicnicBasketManager::HasShownPicnicBasketTutorial() const {
    return PrefsHelper::GetInt(PicnicBasketTutorialKey) == 1;
}

void PicnicBasketManager::SetHasShownPicnicBasketTutorial(bool hasShown) {
    PrefsHelper::SetBool(PicnicBasketTutorialKey, hasShown);
}

int PicnicBasketManager::PicnicBasketCount() const {
    return EventController::GetIntInRange(PicnicBasketCountKey, 0, MaxPicnicBasket);
}

// Stores the count as given; the range of 0 to 3 is applied when it is read.
void PicnicBasketManager::SetPicnicBasketCount(int count) {
    PrefsHelper::SetInt(PicnicBasketCountKey, count);
}

bool PicnicBasketManager::IsOpen() const {
    // With OpenLevel at 33, the highest cleared index must be 32 or more.
    return PlayerInfo::HighestClearedLevelIndex() + 1 >= OpenLevel;
}

void PicnicBasketManager::ShowTutorial() {
    SetHasShownPicnicBasketTutorial(true);
    DataSyncHelper::UploadPicnicBasketData();
}

void PicnicBasketManager::ChangeTo(int count) {
    if (!IsShow()) return;
    // The old count must be noted before the new one is stored, or IsChange would find no
    // difference. A win at 3 asks for 4 and is held at 3, so both counts are 3 and no change is
    // shown.
    SetPrevCount();
    SetPicnicBasketCount(std::min(count, MaxPicnicBasket));
    DataSyncHelper::UploadPicnicBasketData();
}

std::span<const RewardInfo> PicnicBasketManager::GetRewards() const {
    static const std::vector<RewardInfo> Rewards[MaxPicnicBasket] = {
        {RewardInfo::FireCracker(1)},
        {RewardInfo::Bomb(1), RewardInfo::FireCracker(1)},
        {RewardInfo::Bomb(1), RewardInfo::Rocket(1), RewardInfo::FireCracker(1), RewardInfo::Rainbow(1)}};
    // Also keeps the index below in range, for a count of 0 would give -1.
    if (!IsPicnicBasket()) return {};
    return Rewards[PicnicBasketCount() - 1];
}

// Gives one index for each reward, in the order of GetRewards. A new kind of reward needs an entry
// in the map, for at throws on an id that it doesn't find.
std::vector<BoosterIndex> PicnicBasketManager::GetRewardIndexList() const {
    static const std::map<std::string, BoosterIndex> pieces{
        {ItemId::Rocket, BoosterIndex::DOUBLE_FLYER},
        {ItemId::FireCracker, BoosterIndex::START_WITH_LINE_PIECE},
        {ItemId::Bomb, BoosterIndex::START_WITH_BOMB_PIECE},
        {ItemId::Rainbow, BoosterIndex::START_WITH_RAINBOW_PIECE}};
    std::vector<BoosterIndex> indices;
    for (const RewardInfo& reward : GetRewards())
        indices.push_back(pieces.at(reward.itemId));
    return indices;
}

void PicnicBasketManager::SendLog(const GameEndResult& result,
                                  const board::GameController& controller) const {
    if (!IsShow()) return;
    // A win from 1 to 2 is logged as "1_2". This holds only after the count has changed and before
    // SetPrevCount makes both numbers equal.
    LogHelper::SendCustomLog("win_streak", {fmt::format("{}_{}", PrevCount(), PicnicBasketCount()),
                                            LogHelper::GetStageName(result.levelIndex, controller),
                                            std::to_string(result.retryCount), LogHelper::GetUseBoosterLog(),
                                            Wallet::GetItemCount(ItemId::Coin)});
}

}  // namespace game
