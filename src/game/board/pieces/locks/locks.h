#pragma once

#include "board/entities/locks/locks.h"
#include "engine/core/tasks/task.h"

#include <cstdint>

namespace game {

// Holds its piece in place and out of every match.
class CustomBlockerLock final : public board::EntityKind<CustomBlockerLock, board::BlockerLock> {
public:
    explicit CustomBlockerLock(int durability) : EntityKind(durability) {}
};

// Pieces fall through it, but match nothing while they are under it. Those of a kind are drawn as one shape.
class PassableLock : public board::DurableLock {
public:
    // In the next frame all of that kind find their edges anew and are drawn again: once, however many ask.
    static void UpdateSprite(board::PlayGameController& controller, board::EntityIndex kind);

    void OnCreateAfterLoad(board::GameController&, board::Tile& tile) override { CheckEdge(tile); }
    bool OnDestroyEntity(board::PlayGameController& controller, board::Tile&, board::Tile&,
                         board::Entity& destroyedEntity) override;

protected:
    // `edgeSide` is where the shape has a rim.
    PassableLock(board::EntityIndex index, int durability, board::Direction edgeSide);

    // None of its kind stands on that side.
    bool IsEdge() const { return isEdge; }

private:
    static engine::Task<> UpdateSpriteAsync(board::PlayGameController& controller, board::EntityIndex kind);
    void CheckEdge(const board::Tile& tile);

    board::Direction edgeSide;
    bool isEdge = false;
};

// The gelato: matches beside it wear it down.
class CustomPassableBlockerLock final : public board::EntityKind<CustomPassableBlockerLock, PassableLock> {
public:
    explicit CustomPassableBlockerLock(int durability);

    bool IsTop() const { return IsEdge(); }
    // The blast that broke the cup from which it came: that one passes it by.
    void SetHitAbility(const board::Ability* ability) { hitAbility = ability; }

    void OnCreateInGame(board::PlayGameController& controller) override;
    void MoveToCopy(board::BoardCopy&) override { hitAbility = nullptr; }

protected:
    board::HitResult CheckHit(const board::IncomingHit& hit) override;

private:
    int64_t createdFrame = 0;
    const board::Ability* hitAbility = nullptr;
};

// The ice: only direct hits count, and splashes go on to the piece.
class CustomSpecialPassableBlockerLock final
    : public board::EntityKind<CustomSpecialPassableBlockerLock, PassableLock> {
public:
    explicit CustomSpecialPassableBlockerLock(int durability)
        : EntityKind(board::EntityIndex::SPECIAL_PASSABLE_BLOCKER_LOCK, durability, board::Direction::DOWN) {}

    bool IsBottom() const { return IsEdge(); }
};

}  // namespace game
