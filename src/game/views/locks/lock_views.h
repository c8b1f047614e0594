/*
 * Declares the views of three locks, in two families. PassableLockView does the common work and
 * leaves Redraw to gelato and ice, which look at the tile or the entity. The cage stands apart: it
 * draws by durability and shows the break effect on a hit too.
 */
#pragma once

#include "game/views/custom_entity_view.h"

#include <vector>

namespace engine {
class SpriteDrawer;
}

namespace game {

// What pieces fall through. Its look depends on its neighbours, and is found anew at every update.
class PassableLockView : public CustomEntityView {
public:
    bool FliesToGoal(const board::Tile&) const override { return false; }
    void Prepare(board::Tile* tile, board::DrawMode mode) override;
    void OnUpdate(board::Tile* tile, board::Entity& entity, board::Layer visibleMaxLayer) override;
    engine::Task<> OnHit(board::PlayGameView&, board::Tile&, board::Entity&, board::HitType hitType) override;
    void OnMatchFailed(board::PlayGameView&, board::Tile&) override {}

protected:
    // Called from both Prepare and OnUpdate with the tile they were given, which may be null, so
    // an override must cope without one.
    virtual void Redraw(const board::Tile* tile) = 0;
};

// The gelato: all that touch are one shape.
class CustomPassableBlockerLockView final : public PassableLockView {
public:
    engine::Task<> OnDestroyEntity(board::PlayGameView& playView, board::Ignored ignored) override;
    void Describe(engine::Fields& fields) override;

private:
    void Redraw(const board::Tile* tile) override;
    void SetSprite(const board::Tile* tile);
    void SetSpriteMainsPosition();
    // Takes a reference since it reads the neighbours; Redraw skips it when there is no tile.
    void SetSpriteInnersPosition(const board::Tile& tile);

    // Four of each, in the order of quadrants, so front is top left and back is top right.
    std::vector<engine::SpriteDrawer*> spriteMains;
    std::vector<engine::SceneObject*> spriteInners;
};

// The ice, with icicles at the foot of a column.
class CustomSpecialPassableBlockerLockView final : public PassableLockView {
public:
    engine::Task<> OnDestroyEntity(board::PlayGameView& playView, board::Ignored ignored) override;
    void Describe(engine::Fields& fields) override;

private:
    void Redraw(const board::Tile*) override;

    engine::SpriteDrawer* spriteLock = nullptr;
};

// The cage.
class CustomBlockerLockView final : public CustomEntityView {
public:
    void Prepare(board::Tile* tile, board::DrawMode mode) override;
    engine::Task<> OnHit(board::PlayGameView& playView, board::Tile&, board::Entity&,
                         board::HitType hitType) override;
    engine::Task<> OnDestroyEntity(board::PlayGameView& playView, board::Ignored ignored) override;
    bool FliesToGoal(const board::Tile&) const override { return false; }
    void Describe(engine::Fields& fields) override;

private:
    // Gets the durability from the caller, as a cage in a mission is drawn with 2 whatever its own
    // is.
    void Redraw(int durability);

    engine::SpriteDrawer* spriteLock = nullptr;
};

}  // namespace game
