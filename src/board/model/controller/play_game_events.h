#pragma once

#include "board/model/controller/hit_result.h"
#include "board/model/grid/entity_index.h"

// What a play controller publishes on its event bus (SubjectManager), to whoever subscribed by interface.

namespace board {

class Ability;
class Entity;
class PlayGameController;
class Tile;

class IPlayGameCreateEntityEvent {
public:
    virtual void OnCreateEntity(PlayGameController& controller, EntityIndex index) = 0;

protected:
    ~IPlayGameCreateEntityEvent() = default;
};

class IPlayGameHitEvent {
public:
    virtual void OnHit(PlayGameController& controller, Tile& tile, Entity& entity, HitType hitType,
                       Ability* hitAbility) = 0;

protected:
    ~IPlayGameHitEvent() = default;
};

class IPlayGameSplashHitEvent {
public:
    virtual void OnSplashHit(PlayGameController& controller, Tile& tile, Tile& caller, HitType hitType,
                             Entity* hitEntity, Entity& entity, Ability* hitAbility) = 0;

protected:
    ~IPlayGameSplashHitEvent() = default;
};

class IPlayGameCascadeEvent {
public:
    virtual void OnCascade(int count) = 0;

protected:
    ~IPlayGameCascadeEvent() = default;
};

class IPlayGameShuffleEvent {
public:
    virtual void OnShuffle() = 0;

protected:
    ~IPlayGameShuffleEvent() = default;
};

class IPlayGameStartNewTurnEvent {
public:
    virtual void OnStartNewTurn(PlayGameController& controller) = 0;

protected:
    ~IPlayGameStartNewTurnEvent() = default;
};

class IAllowedMoveEvent {
public:
    virtual void OnDecreaseAllowedMove(int allowedMove) = 0;

protected:
    ~IAllowedMoveEvent() = default;
};

}  // namespace board
