#pragma once

#include "game/views/custom_entity_view.h"

#include <vector>

namespace engine {
class Animator;
class SpriteDrawer;
}  // namespace engine

namespace game {

class CustomCollectColorLock;

// The jam: one tile of a group's cloth, and on one of them the jar with its count.
class CustomCollectColorLockView final : public CustomEntityView {
public:
    void Prepare(board::Tile* tile, board::DrawMode mode) override;
    void OnUpdate(board::Tile* tile, board::Entity& entity, board::Layer visibleMaxLayer) override;
    void OnMatchFailed(board::PlayGameView&, board::Tile&) override {}
    // The jar bursts, then the cloth rolls up from its bottom row.
    engine::Task<> OnDestroyEntity(board::PlayGameView& playView, board::Ignored ignored) override;

    // Where collected cubes fly to, and what happens when one arrives.
    engine::SceneObject& GetJamTransform() const { return *goJam; }
    void ShowGetAnimation();

    bool FliesToGoal(const board::Tile&) const override { return false; }
    void Describe(engine::Fields& fields) override;

private:
    const CustomCollectColorLock& Lock() const;
    void SetJarColor();
    void SetSprite(const board::Tile* tile);
    void SetSpriteMainsPosition();
    void Redraw();
    void SetDurability();
    void ShowCrashCloth(board::PlayGameView& playView);

    engine::TextLabel* textGroup = nullptr;
    engine::SceneObject* tsMain = nullptr;
    std::vector<engine::SpriteDrawer*> spriteMains;
    engine::SceneObject* goJam = nullptr;
    engine::SpriteDrawer *spriteJam = nullptr, *spriteGoal = nullptr;
    engine::TextLabel* textDurability = nullptr;
    engine::Animator* animator = nullptr;
    std::string effectName;
};

}  // namespace game
