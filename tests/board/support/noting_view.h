/*
 * Stands in for the screen in tests: it records what breaks, what is made, fly away flights and
 * game ends, and answers animations with a wait. The waits are shares of one lag, so a test sets a
 * single number to stretch a whole turn. Notes are taken when the board calls, before the returned
 * task is awaited, so they keep the order of the calls. Tests set lag and showsHits beforehand and
 * read the public lists afterwards.
 */
#pragma once

#include "board/model/controller/instant_view.h"
#include "engine/core/frame_loop.h"

#include <string>
#include <vector>

namespace board {

// Notes what the player would have seen. Only boosters take their time to appear, unless there is a lag.
class NotingView : public InstantView {
public:
    // The tile belongs to the board, so an event is good for as long as the board lives. The kind
    // is kept instead of the entity, which may not outlast its own destruction.
    struct Event {
        Tile* tile;
        EntityIndex kind;
    };
    // Comparable, so that a test can match the list of ends in one go.
    struct End {
        bool isWin, isForced;
        bool operator==(const End&) const = default;
    };

    engine::Task<> OnMove(Tile&, Tile&) override { return Lag(0.1); }
    // A share of 0 makes Lag finish without waiting, whatever the lag is.
    engine::Task<> OnHitEntity(Tile&, Entity&, HitType) override { return Lag(showsHits ? 0.1 : 0); }
    engine::Task<> OnDestroyEntity(Tile& tile, Entity& entity, Ignored) override {
        // Noted here and not after the wait, so the event is in the list even if the task is still
        // under way.
        broken.push_back({&tile, entity.Index()});
        return Lag(0.5);
    }
    engine::Task<> OnMakeEntity(Tile& tile, Entity& entity, MakeEntityReason) override {
        made.push_back({&tile, entity.Index()});
        return Lag(0.5);
    }
    engine::Task<> OnConvert(Tile&, Entity&, Entity*) override { return Lag(0.5); }
    // The share of 1 is the measure for the others: with a lag of 0.2 a merge takes 0.2 seconds, a
    // move 0.02 and a fly away 0.4.
    engine::Task<> OnMerge(std::span<Tile* const>, Tile&, MergeCondition&) override { return Lag(1); }
    // Reaches one tile after the other.
    engine::Task<> OnPrepareAbility(Ability& ability, std::span<Tile* const> targets,
                                    std::span<Tile* const> affected, TileCallback onTileComplete) override;
    engine::Task<> OnCreateBooster(Tile&, Entity&, Entity*, CreateBoosterReason) override {
        co_await engine::Delay(0.2);
    }
    engine::Task<> OnDynamicFlyAway(FlyAwayAttackData&, int) override {
        // Counts the calls for dynamic fly aways; OnFlyAway below leaves the number alone.
        ++flights;
        return Lag(2);
    }
    engine::Task<> OnFlyAway(Tile&, Tile*, ColorIndex, Ability&, int) override { return Lag(2); }
    engine::Task<> OnSpreadPiece(Tile& start, std::span<Tile* const> end, Entity& createdEntity,
                                 TileCallback onTileComplete) override;
    engine::Task<> OnSwap(Tile&, Tile&, SwapReason) override { return Lag(0.3); }
    engine::Task<> OnConveyor(const std::vector<std::vector<Tile*>>&) override { return Lag(0.3); }
    engine::Task<> OnMoveEntities(Tile&, Tile&, std::span<Entity* const>) override { return Lag(0.3); }
    engine::Task<> OnHideEntities(Tile&, HideReason) override { return Lag(0.2); }
    engine::Task<> OnRestoreHideEntities(Tile&, HideReason) override { return Lag(0.2); }
    engine::Task<> OnCollectEntity(Tile&, Entity&, Tile&, Entity&, int, int) override { return Lag(1); }
    void OnGameEnd(bool isWin, int, bool isForced) override { ends.push_back({isWin, isForced}); }

    long CountBroken(EntityIndex kind) const;
    // An x for each tile on which something broke.
    std::vector<std::string> BrokenPicture(const GameController& board) const;

    std::vector<Event> broken;
    std::vector<Event> made;
    int flights = 0;
    std::vector<End> ends;
    double lag = 0;         // in seconds: how long a merge takes, and everything else in proportion
    bool showsHits = true;  // otherwise they take no time, as with the muffins

private:
    // Skips the wait altogether at zero, so the task then ends without being suspended here. It
    // reads lag when it runs and holds on to the view, which therefore has to outlive its tasks.
    engine::Task<> Lag(double share) const {
        if (lag * share > 0) co_await engine::Delay(lag * share);
    }
    engine::Task<> Reach(std::vector<Tile*> tiles, TileCallback onTileComplete) const;
};

}  // namespace board
