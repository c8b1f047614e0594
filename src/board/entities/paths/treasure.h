#pragma once

#include "board/entities/paths/goal.h"
#include "board/model/grid/entity_with_rect.h"

namespace board {

// Falls with the pieces, and nothing harms it until it has arrived; then it is collected.
class TreasurePiece : public EntityKind<TreasurePiece, EntityWithRect<RectParameter>>,
                      public IValidateEntity {
public:
    explicit TreasurePiece(int width = 1, int height = 1);

    // Nothing refills `dropToTile` from above, and `dropFromTile` lies beside what is above it.
    static bool CanSideDropFrom(const GameController& controller, Tile& dropToTile, const Tile& dropFromTile);
    // An open way leads up from the tile to a creator.
    static bool CanDropFromGravityRiseDirection(const GameController& controller, Tile& tile);

    void Validate(Tile& tile, PlayGameController& controller) override;
    IValidateEntity* AsValidator() override { return this; }
    virtual bool IsTreasureArrived(const Tile& tile, PlayGameController& controller) const;
    // It arrives wherever falling pieces end, and needs no goal.
    virtual bool CanAchievedWhenArrivedEndTiles() const { return false; }

    HitResult Hit(PlayGameController& controller, Tile& parentTile, HitType hitType,
                  board::Ability* hitAbility) override;

protected:
    bool AnswerNow(Rule rule) const override;
};

class TreasureGoal : public EntityKind<TreasureGoal, Goal> {
public:
    explicit TreasureGoal(board::Direction direction)
        : EntityKind(EntityIndex::TREASURE_GOAL, Layer::TREASURE_GOAL, direction) {}
};

// A picture under the shades, collected when the last of them is gone.
class Puzzle : public EntityKind<Puzzle, EntityWithRect<RectParameter>> {
public:
    Puzzle(int width, int height);

    // Some shade still covers it.
    bool Validate(const GameController& controller) const;
    static bool HasShade(const Tile* tile) { return !tile || tile->HasEntity(EntityIndex::NORMAL_SHADE); }

    void InitializeAfterCreateEntityInGame(PlayGameController& controller, Tile& tile) override;
    bool OnDestroyEntity(PlayGameController& controller, Tile& parentTile, Tile& destroyedEntityTile,
                         Entity& destroyedEntity) override;
};

}  // namespace board
