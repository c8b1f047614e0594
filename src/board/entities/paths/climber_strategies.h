#pragma once

#include "board/model/grid/tile_lock.h"
#include "engine/core/tasks/task.h"

#include <span>
#include <vector>

namespace board {

// What becomes of the climbers that have reached the top.
class IClimberHandleTopStrategy {
public:
    virtual ~IClimberHandleTopStrategy() = default;
    virtual void HandleTopClimbers(PlayGameController& controller) = 0;
};

// A swap that has begun. Its tiles stay locked while this is kept, also under a view that takes no time, so
// that nothing else happens to them in the same turn.
struct ClimberSwap {
    TileLock from;
    TileLock to;
    engine::Task<> shown;
};

class IClimberRiseStrategy {
public:
    virtual ~IClimberRiseStrategy() = default;
    // The start tiles are those where the fall paths begin.
    virtual std::vector<ClimberSwap> RiseClimbers(PlayGameController& controller,
                                                  std::span<Tile* const> startTiles) = 0;
};

// Where new climbers come from.
class IClimberChangeStrategy {
public:
    virtual ~IClimberChangeStrategy() = default;
    virtual std::vector<engine::Task<>> ChangeClimbers(PlayGameController& controller) = 0;
};

// The climber leaves without counting; while another follows it, a cube takes its place.
class ClimberTopRandomNormalStrategy : public IClimberHandleTopStrategy {
public:
    void HandleTopClimbers(PlayGameController& controller) override;
};

// Goes down each fall path, so that climbers which stand on each other all rise.
class BaseClimberRiseStrategy : public IClimberRiseStrategy {
public:
    std::vector<ClimberSwap> RiseClimbers(PlayGameController& controller,
                                          std::span<Tile* const> startTiles) override;

protected:
    // Where the climber on that tile wants to go, or none.
    virtual Tile* GetSwitchableTile(Tile& tile) const = 0;

private:
    void RiseClimber(PlayGameController& controller, Tile& tile, std::vector<ClimberSwap>& swaps) const;
};

// A hole stops the climber.
class ClimberRiseImpassableWallStrategy : public BaseClimberRiseStrategy {
protected:
    Tile* GetSwitchableTile(Tile& tile) const override;
};

// The climber rises through what pieces fall through.
class ClimberRisePassThroughStrategy : public BaseClimberRiseStrategy {
protected:
    Tile* GetSwitchableTile(Tile& tile) const override;
};

// Turns pieces on climber changers into climbers, as many as the level's spawn setting allows.
class ClimberChangePieceStrategy : public IClimberChangeStrategy {
public:
    std::vector<engine::Task<>> ChangeClimbers(PlayGameController& controller) override;

protected:
    virtual bool IsChangablePiece(const Entity& piece) const {
        return piece.Index() == EntityIndex::NORMAL_PIECE;
    }

private:
    static engine::Task<> Spawn(PlayGameController& controller, Tile& tile, Entity& climber);
};

}  // namespace board
