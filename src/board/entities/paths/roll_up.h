#pragma once

#include "board/entities/durable.h"
#include "board/entities/paths/path_entity.h"

namespace board {

// One tile of a strip that is used up from its far end: a hit anywhere on it takes the last tile, and one
// ability takes one tile at most.
class RollUp : public EntityKind<RollUp, Hittable<PathEntity<RollUpParameter>>>, public IRollUp {
public:
    RollUp(PathType type, Direction input, Direction output);

    // None when the strip breaks off or has no end.
    static Tile* GetEndRollUpTile(const GameController& controller, Tile& tile);
    int DistanceFromEnd(const PlayGameController& controller, const Tile& tile) const override;
    IRollUp* AsRollUp() override { return this; }

    // It becomes the end, because that ability has hit the one before.
    virtual void ChangeType(RollUp& formerEnd, board::Ability* hitAbility);
    virtual bool HasResistance(HitType hitType, const board::Ability* hitAbility) const;

    void OnMatchStateSet() override;
    bool OnDestroyEntity(PlayGameController& controller, Tile& parentTile, Tile& destroyedEntityTile,
                         Entity& destroyedEntity) override;
    bool IsValidMission(const Tile* tile, const Entity* missionEntity) const override;

    void Apply(GameController& controller, Tile* tile) override;
    // Takes the whole strip away.
    void UndoApply(GameController& controller, Tile* tile) override;
    void DragFinished(GameController& controller, std::span<Tile* const> tiles) override;

protected:
    // The roll-up on that tile, or none.
    static RollUp* On(const Tile* tile);

    HitResult CheckHit(const IncomingHit& hit) override;
    virtual void ChangeEndRollUpTile(PlayGameController& controller, Tile& tile, RollUp& piece,
                                     board::Ability* hitAbility);

private:
    // From becoming the end until the former end is gone. A copy starts without: the hit is not its own.
    struct Change {
        Change() = default;
        Change(const Change&) {}

        bool isChange = false;
        const RollUp* destroyed = nullptr;
        const board::Ability* prevHitAbility = nullptr;
    };

    bool IsFirst() const { return Type() == PathType::BEGIN || Type() == PathType::SINGLE; }
    bool IsLast() const { return Type() == PathType::END || Type() == PathType::SINGLE; }
    static int WalkToEnd(const GameController& controller, const Tile& tile, Tile*& end);
    void AddResistanceFromAbility(const Tile& endTile, const board::Ability* hitAbility) const;
    static void SetRollUpDirection(GameController& controller, std::span<Tile* const> tiles);
    static void RemoveConnectedRollUps(Tile* tile);

    Change change;
};

}  // namespace board
