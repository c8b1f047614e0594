#pragma once

#include "engine/core/tasks/task.h"
#include "foundation/core/subject_manager.h"

#include <span>

namespace board {
class Entity;
class MergeCondition;
class Tile;
}  // namespace board

// The border between a play and the timed events that count what happens on its board. The events decide what
// counts; the play knows when to ask.

namespace game {

class ICollectEvent {
public:
    virtual bool CanUpdateDestroyCount(const board::Entity& destroyed) const = 0;
    // What was collected in this play.
    virtual void UpdateTempProgress(int count) = 0;

protected:
    ~ICollectEvent() = default;
};

// Collects the treats that some cubes carry.
class IVuzezAriro : public ICollectEvent {
public:
    // The share of cubes with a treat, from 0 to 1. Levels count from 1 here.
    virtual float GetValue(int levelNumber) const = 0;
    virtual bool CanCollect() const = 0;

protected:
    ~IVuzezAriro() = default;
};

// Collects the fly-aways that the player makes.
class IZazoviZarer : public ICollectEvent {
public:
    virtual bool CanUpdateCreateCount(const board::Entity& created) const = 0;
    virtual bool CanUpdateMergeCount(const board::MergeCondition& merge) const = 0;

protected:
    ~IZazoviZarer() = default;
};

// Either may be none. They outlive the play.
struct CollectEvents {
    IVuzezAriro* vuzezAriro = nullptr;
    IZazoviZarer* zazoviZarer = nullptr;
};

// What a play publishes for its view to show of the events.
class IEventEffects : public foundation::SubjectEvent<IEventEffects> {
public:
    virtual void CreateVuzezAriroEffect(board::Tile&) {}
    virtual void CreateZazoviZarerEffect(board::Tile&) {}
    // The basket throws each entity to its tile. They come onto the board when this has ended.
    virtual engine::Task<> CreatePicnicBasketEffect(std::span<board::Tile* const> /*end*/,
                                                    std::span<board::Entity* const> /*createdEntity*/) {
        return {};
    }
};

}  // namespace game
