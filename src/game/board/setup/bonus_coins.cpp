/*
 * Works out the coins of a win and tells the listeners as they are counted up. Begin fixes the
 * total while the moves and pieces are still there to count. Each special piece that breaks then
 * adds its share, and End jumps to the total, so a count that was cut short still ends right.
 */
#include "game/board/setup/bonus_coins.h"

#include "engine/core/tasks/task_scope.h"
#include "game/board/pieces/glintberry.h"
#include "game/board/progress/level_difficulty_helper.h"
#include "game/board/setup/bonus_time_event.h"
#include "game/board/setup/custom_play_game_controller.h"

#include <algorithm>

namespace game {

// For each move that is left after a win, and each special piece on the board.
static constexpr int coinsPerBooster = 2;

int BonusCoins::GetDefaultBonusCoin() const {
    return LevelDifficultyHelper::Instance().GetBonusCountByLevelDifficulty(play.LevelIndex());
}

int BonusCoins::Total() const {
    const auto boosters = std::ranges::count_if(
        play.PlayingTiles(), [](const board::Tile* tile) { return IsBooster(tile->Piece()); });
    // With 10 coins for the level, 3 moves left and 2 special pieces: 10 + 2 * (3 + 2) = 20.
    return GetDefaultBonusCoin() + coinsPerBooster * (play.AllowedMove() + static_cast<int>(boosters));
}

bool BonusCoins::IsBooster(const board::Entity* entity) {
    return entity && Glintberry::IsSpecialPiece(*entity);
}

void BonusCoins::Begin() {
    counted = GetDefaultBonusCoin();
    total = Total();
    for (IBonusTimeEvent& subscriber : play.SubjectManager().GetSubject<IBonusTimeEvent>())
        subscriber.OnStartBonusTime(counted);
}

void BonusCoins::OnDestroyPiece(board::Tile& tile, const board::Entity& piece) {
    if (!IsBooster(&piece)) return;
    // Special pieces beyond those counted in Begin add nothing: at 20 of 20 the sum stays 20.
    counted = std::min(counted + coinsPerBooster, total);
    for (IBonusTimeEvent& subscriber : play.SubjectManager().GetSubject<IBonusTimeEvent>())
        flights.push_back(subscriber.OnDestroyBonusPiece(tile, counted));
}

void BonusCoins::End() {
    counted = total;
    for (IBonusTimeEvent& subscriber : play.SubjectManager().GetSubject<IBonusTimeEvent>())
        subscriber.OnEndBonusTime(counted);
}

engine::Task<> BonusCoins::WaitForFlights() {
    // Takes the list away and leaves it empty, so a later wait does not meet the same tasks again.
    return engine::WaitAll(std::exchange(flights, {}));
}

}  // namespace game
