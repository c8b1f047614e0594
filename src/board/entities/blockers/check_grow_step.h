#pragma once

#include "board/entities/after_match_step.h"
#include "board/model/grid/entity_index.h"

#include <span>
#include <vector>

namespace board {

class GrowPiece;

// After a move that damaged no grow piece, one of them gets stronger and one more grows. A step looks after
// those of one display type.
class CheckGrowStep : public AfterMatchStep {
public:
    explicit CheckGrowStep(int displayType) : displayType(displayType) {}

    engine::Task<StepResult> Activate(PlayGameController& controller, bool timePaused) override;
    using AfterMatchStep::IsValidForStep;
    bool IsValidForStep(const Tile& tile) const override;
    void OnDestroyEntity(Tile& tile, Entity& entity) override;
    void OnHitEntity(Entity& entity) override;
    void TakeOver(const AfterMatchStep& other) override;

protected:
    virtual engine::Task<> ActivateForGrow(PlayGameController& controller, bool timePaused, int growCount);
    // Cubes are overgrown before anything else.
    virtual engine::Task<> Grow(PlayGameController& controller, int growCount);
    // None without a template.
    virtual GrowPiece* CreateGrowPiece(PlayGameController& controller) const;
    virtual bool CanFortify(const Tile& tile) const;
    // Something spreads from the tile in this turn. Ask once a turn: a new piece says no the first time.
    virtual bool CanCreateGrowPiece(Tile& tile) const;
    virtual bool CanGrow(const PlayGameController& controller, const Tile& origin,
                         const Tile* adjacent) const;
    virtual bool IsGrowEntity(const Entity& entity) const;

    // Where something may grow in this turn, a tile once for each source beside it.
    std::vector<Tile*> FindGrowTargets(PlayGameController& controller) const;
    // So many of the tiles by chance, those that are preferred first. Draws once for each.
    static std::vector<Tile*> Draw(PlayGameController& controller, std::span<Tile* const> tiles, int count,
                                   bool (*isPreferred)(const Tile&) = nullptr);
    // Ends when the new piece has been shown.
    static engine::Task<> GrowOn(PlayGameController& controller, Tile& tile, GrowPiece& piece);

private:
    void Fortify(PlayGameController& controller) const;
    bool HasEntity(const Tile& tile, EntityIndex index) const;

    int displayType;
    bool isDamaged = false;
};

}  // namespace board
