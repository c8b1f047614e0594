#pragma once

#include "board/entities/blockers/blocker.h"
#include "board/model/grid/tile.h"

namespace board {

// Belongs with all of its kind that have the same number, wherever they stand.
class GroupedBlocker : public DurableBlocker<DurabilityAndGroupParameter>, public IGroup {
public:
    // The smallest int without a parameter record.
    int Group() const override { return parameter ? parameter->group : std::numeric_limits<int>::min(); }
    void SetGroup(int group);
    IGroup* AsGroup() override { return this; }

    // T sets the group.
    bool OnWheelScrollCombination(GameController& controller, Tile& tile, int scrollAmount,
                                  int keyCode) override;

protected:
    GroupedBlocker(EntityIndex index, Splashes splashes, int durability);

    // Apply, but what is painted over one of its kind stays in that one's group.
    void ApplyKeepingGroup(GameController& controller, Tile* tile);
};

// Hits switch it on, and its group goes when all of it is on.
class TurnOnPiece : public EntityKind<TurnOnPiece, GroupedBlocker> {
public:
    explicit TurnOnPiece(int durability);

    // Its group may have gone while it was hidden.
    void OnRestore(PlayGameController& controller, Tile& parentTile) override;

protected:
    HitResult CheckHit(const IncomingHit& hit) override;

private:
    bool ArePartnersOn(PlayGameController& controller) const;
};

// Takes its whole group with it.
class GroupBlockerPiece : public EntityKind<GroupBlockerPiece, GroupedBlocker> {
public:
    explicit GroupBlockerPiece(int durability);

    bool OnDestroyEntity(PlayGameController& controller, Tile& parentTile, Tile& destroyedEntityTile,
                         Entity& destroyedEntity) override;

    std::string GetTooltipComment() const override { return "- T + Wheel : Edit Group"; }
    void Apply(GameController& controller, Tile* tile) override;
    void UndoApply(GameController& controller, Tile* tile) override;
    bool OnWheelScrollCombination(GameController& controller, Tile& tile, int scrollAmount,
                                  int keyCode) override;

protected:
    // A group is drawn as one shape: its neighbours on these sides are drawn again.
    static void UpdateSideTiles(GameController& controller, const Tile* tile,
                                Directions sides = {Direction::UP, Direction::RIGHT});
};

}  // namespace board
