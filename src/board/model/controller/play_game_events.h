/*
 * Gives each kind of report its own small interface, so that a subscriber implements just those it
 * wants to hear. Each passes itself to SubjectEvent as template argument and so has a base of its
 * own, which lets one class take up several of them without a clash.
 */
#pragma once

#include "board/model/controller/hit_result.h"
#include "board/model/grid/entity_index.h"
#include "foundation/core/subject_manager.h"

// What a play controller publishes on its event bus (SubjectManager), to whoever subscribed by interface.

namespace board {

// Names are enough here, as the methods take these classes only by pointer or reference.
class Ability;
class Entity;
class PlayGameController;
class Tile;

class IPlayGameCreateEntityEvent : public foundation::SubjectEvent<IPlayGameCreateEntityEvent> {
public:
    // Passes the index and not the entity itself.
    virtual void OnCreateEntity(PlayGameController& controller, EntityIndex index) = 0;
};

class IPlayGameHitEvent : public foundation::SubjectEvent<IPlayGameHitEvent> {
public:
    virtual void OnHit(PlayGameController& controller, Tile& tile, Entity& entity, HitType hitType,
                       Ability* hitAbility) = 0;
};

class IPlayGameSplashHitEvent : public foundation::SubjectEvent<IPlayGameSplashHitEvent> {
public:
    virtual void OnSplashHit(PlayGameController& controller, Tile& tile, Tile& caller, HitType hitType,
                             Entity* hitEntity, Entity& entity, Ability* hitAbility) = 0;
};

class IPlayGameCascadeEvent : public foundation::SubjectEvent<IPlayGameCascadeEvent> {
public:
    virtual void OnCascade(int count) = 0;
};

class IPlayGameShuffleEvent : public foundation::SubjectEvent<IPlayGameShuffleEvent> {
public:
    virtual void OnShuffle() = 0;
};

class IPlayGameStartNewTurnEvent : public foundation::SubjectEvent<IPlayGameStartNewTurnEvent> {
public:
    virtual void OnStartNewTurn(PlayGameController& controller) = 0;
};

class IAllowedMoveEvent : public foundation::SubjectEvent<IAllowedMoveEvent> {
public:
    virtual void OnDecreaseAllowedMove(int allowedMove) = 0;
};

}  // namespace board
