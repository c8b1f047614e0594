#pragma once

#include "board/entities/colored.h"
#include "board/level/model/entity_parameters.h"
#include "board/model/grid/entity_kind.h"
#include "board/model/grid/entity_with_parameter.h"
#include "engine/core/tasks/task.h"

namespace board {

// Swallows pieces of its colour that come towards it. What it swallows earns nothing and counts for nothing.
class BaseEatColorEntity : public Colored<EntityWithParameter<ColorParameter>>, public IValidateEntity {
public:
    IValidateEntity* AsValidator() override { return this; }

    // Empty for any kind.
    virtual std::span<const EntityIndex> CanEatTypes() const { return {}; }
    virtual bool CanEatEntity(const Entity& entity) const;
    // Not while something else works on the tile or on the piece.
    virtual bool CanEat(const Tile& sourceTile) const;

protected:
    BaseEatColorEntity(EntityIndex index, board::Layer layer, ColorIndex color);

    // Takes what can move off the source. Ends when it has been shown to go into the tile.
    static engine::Task<> Swallow(PlayGameController& controller, Tile& sourceTile, Tile& tile);
};

// Keeps its tile empty until it has swallowed one piece, and turns into a line piece then.
class EatColorPanel : public EntityKind<EatColorPanel, BaseEatColorEntity> {
public:
    explicit EatColorPanel(ColorIndex color);

    std::span<const EntityIndex> CanEatTypes() const override;
    bool CanEat(const Tile& sourceTile) const override { return !didEat && EntityKind::CanEat(sourceTile); }
    void Validate(Tile& tile, PlayGameController& controller) override;

protected:
    // A copy that is taken while it eats would never finish, and begins anew.
    Entity* CopyTo(Arena& arena) const override;

private:
    engine::Task<> Eat(PlayGameController& controller, Tile& sourceTile, Tile& tile);

    bool didEat = false;
};

}  // namespace board
