#include "board/abilities/ability_effect.h"

#include "board/abilities/ability.h"
#include "board/abilities/ability_view.h"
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

engine::Task<> ActAtOnce(std::span<Tile* const> tiles, const TileCallback& act) {
    for (Tile* tile : tiles)
        act(*tile);
    return {};
}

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
    if (!view) return ActAtOnce(affectedTiles, act);
    const auto show = [&](TileCallback reach) {
        return view->OnPrepareAbility(ability, targets, affectedTiles, std::move(reach));
    };
    return ActWhenReached(affectedTiles, lock, std::move(act), std::cref(show));
}

engine::Task<> ActWhenReached(std::span<Tile* const> tiles, std::optional<TileLock::Kind> lock,
                              TileCallback act, const ShowEffect& show) {
    std::vector<TileLock> locks = lock ? LockTiles(tiles, *lock) : std::vector<TileLock>();
    const auto expected = std::make_shared<ExpectedTiles>(tiles, std::move(locks), std::move(act));
    // A view may keep the callback longer than the board lives.
    engine::Task<> shown = show([expected = std::weak_ptr(expected)](Tile& tile) {
        if (const auto stillExpected = expected.lock()) stillExpected->Reach(tile);
    });
    return Then(std::move(shown), [expected] { expected->ReachAll(); });
}

engine::Task<> OwnView::Prepare(PlayGameController& controller, Ability& ability,
                                std::span<Tile* const> targets, std::span<Tile* const> affectedTiles,
                                TileCallback act) {
    if (!ability.View() || !controller.View()) return ActAtOnce(affectedTiles, act);
    return ActWhenReached(affectedTiles, TileLock::Kind::Full, std::move(act), [&](TileCallback reach) {
        return ability.View()->OnPrepareAbility(*controller.View(), ability, targets, affectedTiles,
                                                std::move(reach));
    });
}

engine::Task<> OwnView::Run(PlayGameController& controller, Ability& ability, std::span<Tile* const> targets,
                            std::span<Tile* const> tiles) {
    if (!ability.View() || !controller.View()) return {};
    return ability.View()->OnRun(*controller.View(), ability, targets, tiles);
}

engine::Task<> OwnView::AfterRun(PlayGameController& controller, Ability& ability,
                                 std::span<Tile* const> targets, std::span<Tile* const> tiles) {
    if (!ability.View() || !controller.View()) return {};
    return ability.View()->OnAfterRun(*controller.View(), ability, targets, tiles);
}

}  // namespace board
