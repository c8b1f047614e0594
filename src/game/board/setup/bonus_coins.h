#pragma once

#include "engine/core/tasks/task.h"

#include <vector>

namespace board {
class Entity;
class Tile;
}  // namespace board

namespace game {

class CustomPlayGameController;

// The coins of a win: those of the level itself, and some for each move that is left and each special piece
// on the board. They are settled with the win; the bonus time counts them up piece by piece, for the player
// to see.
class BonusCoins {
public:
    explicit BonusCoins(CustomPlayGameController& play) : play(play) {}

    // By the level's difficulty.
    int GetDefaultBonusCoin() const;
    // All of them. To be asked before the bonus time.
    int Total() const;
    // So far.
    int Counted() const { return counted; }
    // It earns coins.
    static bool IsBooster(const board::Entity* entity);

    // Each tells the listeners of IBonusTimeEvent.
    void Begin();
    void OnDestroyPiece(board::Tile& tile, const board::Entity& piece);
    void End();
    // Ends when all that fly have arrived.
    engine::Task<> WaitForFlights();

private:
    CustomPlayGameController& play;
    int counted = 0;
    int total = 0;
    std::vector<engine::Task<>> flights;
};

}  // namespace game
