#pragma once

#include "board/level/model/setting_parameters.h"
#include "board/model/controller/play_game_events.h"
#include "board/model/rules/global_setting.h"

namespace board {

// When creators make one special kind in place of a normal piece. Creators ask for each kind that they may
// make, in turn, and make the first that may spawn.
class SpawnPieceGlobalSetting : public GlobalSettingWithParameter<SpawnConditionParameter>,
                                public IPlayGameStartNewTurnEvent {
public:
    explicit SpawnPieceGlobalSetting(const Entity* creatorEntity);
    GlobalSetting* Clone(Arena& arena) const override { return arena.Make<SpawnPieceGlobalSetting>(*this); }

    // The kind that it lets creators make, or none.
    const Entity* CreatorEntity() const { return parameter ? parameter->creatorEntity : nullptr; }
    // The level lets it make any at all.
    bool IsValidSpawnSetting() const;
    // Draws a random number only when nothing else forbids it.
    virtual bool CanSpawn(PlayGameController& controller);
    virtual Entity* Spawn(PlayGameController& controller);
    // For kinds that come onto the board by other ways.
    void AddSpawnCount();

    bool Exclusive() const override { return false; }
    bool IsEqual(const GlobalSetting* other) const override;
    void OnStartGame(PlayGameController& controller) override;
    void OnStartNewTurn(PlayGameController& controller) override;

protected:
    // With so many on the board, the level's limits allow one more in this turn.
    bool IsDue(int count) const;
    virtual int GetEntityCount(const GameController& controller, const Entity& entity) const;
    virtual int GetPlaceableTileCount(const GameController& controller) const;

private:
    int remainTurn = 0;  // may spawn when below 1
    int spawnCount = 0;  // in this turn
    bool spawnedPreviousTurn = false;
};

}  // namespace board
