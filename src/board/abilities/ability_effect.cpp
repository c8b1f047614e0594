#include "board/abilities/ability_effect.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/then.h"

#include <algorithm>
#include <memory>

namespace board {
namespace {

// The tiles that an effect has still to reach.
class ExpectedTiles {
public:
    ExpectedTiles(std::span<Tile* const> tiles, std::vector<TileLock> locks, TileCallback act)
        : tiles(tiles.begin(), tiles.end()), locks(std::move(locks)), act(std::move(act)) {}

    void Reach(const Tile& tile) {
        const auto expected = std::ranges::find(tiles, &tile);
        if (expected != tiles.end()) ActOn(static_cast<size_t>(expected - tiles.begin()));
    }
    void ReachAll() {
        for (size_t place = 0; place < tiles.size(); ++place)
            if (tiles[place]) ActOn(place);
    }

private:
    void ActOn(size_t place) {
        Tile& tile = *std::exchange(tiles[place], nullptr);
        if (!locks.empty()) locks[place].Release();
        act(tile);
    }

    std::vector<Tile*> tiles;  // none for one that was reached
    std::vector<TileLock> locks;
    TileCallback act;
};

}  // namespace

std::vector<TileLock> LockTiles(std::span<Tile* const> tiles, TileLock::Kind kind) {
    std::vector<TileLock> locks;
    locks.reserve(tiles.size());
    for (Tile* tile : tiles)
        locks.emplace_back(*tile, kind);
    return locks;
}

engine::Task<> ShowAbility(PlayGameController& controller, Ability& ability, std::span<Tile* const> targets,
                           std::span<Tile* const> affectedTiles, std::optional<TileLock::Kind> lock,
                           TileCallback act) {
    IPlayGameView* const view = controller.View();
    if (!view) {
        for (Tile* tile : affectedTiles)
            act(*tile);
        return {};
    }
    std::vector<TileLock> locks = lock ? LockTiles(affectedTiles, *lock) : std::vector<TileLock>();
    const auto expected = std::make_shared<ExpectedTiles>(affectedTiles, std::move(locks), std::move(act));
    // A view may keep the callback longer than the board lives.
    const auto onTileComplete = [expected = std::weak_ptr(expected)](Tile& tile) {
        if (const auto stillExpected = expected.lock()) stillExpected->Reach(tile);
    };
    engine::Task<> shown = view->OnPrepareAbility(ability, targets, affectedTiles, onTileComplete);
    return Then(std::move(shown), [expected] { expected->ReachAll(); });
}

}  // namespace board
