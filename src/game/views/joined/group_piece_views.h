#pragma once

#include "game/views/custom_entity_view.h"

#include <vector>

namespace engine {
class SpriteDrawer;
}

namespace game {

class Joints;

// A piece that is drawn as one shape with the others of its group. The shape is found once, at creation: a
// group goes as a whole.
class GroupPieceView : public CustomEntityView {
public:
    void Prepare(board::Tile* tile, board::DrawMode mode) override;
    void OnUpdate(board::Tile* tile, board::Entity& entity, board::Layer visibleMaxLayer) override;
    void OnMatchFailed(board::PlayGameView&, board::Tile&) override {}
    bool FliesToGoal(const board::Tile&) const override { return false; }
    void Describe(engine::Fields& fields) override;

protected:
    virtual void SetDurability(int durability) = 0;
    virtual void SetSprite(const board::Tile* tile) = 0;
    // Many of a group are hit at once, and sound as one.
    void ShowHit(board::PlayGameView& playView, board::HitType hitType, std::string_view clipName,
                 const std::string& effectName);

    std::vector<engine::SpriteDrawer*> spriteMains;
    std::vector<engine::SceneObject*> spriteInners;

private:
    void SetGroup();

    engine::TextLabel* textGroup = nullptr;
};

// The bubble gum. Its bubble grows with every hit.
class CustomGroupBlockerPieceView final : public GroupPieceView {
public:
    engine::Task<> OnHit(board::PlayGameView& playView, board::Tile&, board::Entity&,
                         board::HitType hitType) override;
    engine::Task<> OnDestroyEntity(board::PlayGameView& playView, board::Ignored ignored) override;
    void Describe(engine::Fields& fields) override;

private:
    void SetDurability(int durability) override;
    void SetSprite(const board::Tile* tile) override;
    void SetExtras(const Joints& joints);

    engine::SpriteDrawer* sprite = nullptr;
    std::vector<engine::SpriteDrawer*> spriteExtras;
};

// The madeleine in its tray.
class CustomTurnOnPieceView final : public GroupPieceView {
public:
    engine::Task<> OnHit(board::PlayGameView& playView, board::Tile&, board::Entity&,
                         board::HitType hitType) override;
    engine::Task<> OnDestroyEntity(board::PlayGameView& playView, board::Ignored ignored) override;
    void Describe(engine::Fields& fields) override;

private:
    void SetDurability(int durability) override;
    void SetSprite(const board::Tile* tile) override;

    engine::SceneObject* goSprite = nullptr;
};

}  // namespace game
