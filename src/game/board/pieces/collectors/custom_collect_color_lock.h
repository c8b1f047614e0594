#pragma once

#include "board/entities/colored.h"
#include "board/entities/locks/lock.h"
#include "board/level/model/entity_parameters.h"
#include "game/board/pieces/collectors/cube_collector.h"

#include <string>

namespace game {

// The jam: each tile of a group has one, and is sealed until the group's jar has collected enough cubes of
// its colour. The groups of a colour take turns by their numbers.
class CustomCollectColorLock final
    : public board::EntityKind<CustomCollectColorLock,
                               board::Colored<board::Lock<board::CollectColorLockParameter>>>,
      public board::IGroup,
      public board::IValidateEntity {
public:
    static constexpr int MaxDurability = 99;  // in the editor

    explicit CustomCollectColorLock(board::ColorIndex color);

    board::ColorIndex Color() const override {
        return parameter ? parameter->color : board::ColorIndex::NONE;
    }
    int Group() const override { return Field(&Record::order); }
    void SetGroup(int group) { SetField(&Record::order, group); }
    board::IGroup* AsGroup() override { return this; }

    // -- for the view; all but the offset as they were when the level was loaded

    // It is its group's jar, the one that holds the count.
    bool OnJam() const { return onJam; }
    // Of the jar's picture, in half tiles.
    board::Coordinate JarOffset() const { return {Field(&Record::x), Field(&Record::y)}; }
    // Of the whole group.
    int Width() const { return Field(&Record::width); }
    int Height() const { return Field(&Record::height); }
    // From its own tile to the middle of the group, in half tiles.
    board::Coordinate MiddleOffset() const { return middleOffset; }
    // None of its group stands above it; so many follow below it.
    bool IsTop() const { return isTop; }
    int ScrollCount() const { return scrollCount; }

    // -- in play

    int GetMinGroup(board::PlayGameController& controller) const {
        return LowestCollecting(controller, *this, &CustomCollectColorLock::Group);
    }
    void OnCreateAfterLoad(board::GameController& controller, board::Tile& tile) override;
    bool OnDestroyEntity(board::PlayGameController& controller, board::Tile& parentTile,
                         board::Tile& destroyedEntityTile, board::Entity& destroyedEntity) override;
    void Validate(board::Tile& tile, board::PlayGameController& controller) override;
    board::IValidateEntity* AsValidator() override { return this; }

    // -- the editor

    std::string GetTooltipComment() const override;
    // What is painted over a jam stays in that one's group.
    void Apply(board::GameController& controller, board::Tile* tile) override;
    bool OnWheelScrollCombination(board::GameController& controller, board::Tile& tile, int scrollAmount,
                                  int keyCode) override;

protected:
    board::HitResult CheckHit(const board::IncomingHit&) override { return board::HitResult::PREVENT; }

private:
    using Record = board::CollectColorLockParameter;

    // The smallest int without a parameter record.
    int Field(int Record::*field) const {
        return parameter ? *parameter.*field : std::numeric_limits<int>::min();
    }
    void SetField(int Record::*field, int value) {
        if (parameter) *parameter.*field = value;
    }
    // The lock of this group on that tile, or none.
    CustomCollectColorLock* MemberOn(const board::Tile* tile) const;
    void CheckScrollCount(const board::Tile& tile);
    void CheckSize(const board::GameController& controller, const board::Tile& tile);
    engine::Task<> DestroySameGroup(board::PlayGameController& controller) const;
    void SetTargetDurability(board::GameController& controller, int scrollAmount);

    CubeFlights flights;
    bool onJam = false;
    bool isTop = false;
    int scrollCount = 0;
    board::Coordinate middleOffset;
};

}  // namespace game
