/*
 * Turns the boosters chosen before a level, and those earned by a streak, into start boosters of
 * the play. Chosen ones are taken out of the selection, spent and logged, while the streak's are
 * only handed to the controller. Both need the controller to exist already.
 */
#include "game/play/page/start_boosters.h"

#include "engine/core/preferences.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/events/basket/picnic_basket_manager.h"

#include <algorithm>
#include <utility>

namespace game {

// A booster that was a gift for this level counts as such once.
static ItemUse TakeUseOf(BoosterIndex index) {
    // Held by reference, so that the erase reaches the shared list. One entry goes per use: if an
    // index is in it twice, the next use is a gift too.
    BoosterData::ReadyList& gifts = BoosterData::FreeBoostersWithSentLogs();
    const auto gift = std::ranges::find(gifts, index);
    if (gift == gifts.end()) return ItemUse::Stock;
    gifts.erase(gift);
    return ItemUse::Instant;
}

void ApplyReadyBoosters(CustomPlayGameController& controller) {
    const engine::Preferences::Batch oneWrite;
    BoosterData::ProcessOnSelectedReadyBoosters([&controller](BoosterData::ReadyList& selected) {
        // The selection is emptied before the first booster is handled, and the loop runs over
        // what was taken out, so later changes to the selection cannot disturb it.
        for (const BoosterIndex index : std::exchange(selected, {})) {
            controller.AddStartBooster(index);
            BoosterData::ConsumeBooster(index);
            LogHelper::SendUseLog(BoosterData::GetReadyBoosterId(index), 1, "playscene", TakeUseOf(index));
        }
    });
}

void ApplyPicnicBasketBoosters(CustomPlayGameController& controller) {
    for (const BoosterIndex index : PicnicBasketManager::Instance().GetRewardIndexList())
        controller.AddPicnicBasketBooster(index);
}

}  // namespace game
