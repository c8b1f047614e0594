#pragma once

#include "game/views/custom_entity_view.h"

namespace engine {
class SpriteDrawer;
}

namespace game {

class CustomRollUp;

// One tile of a strip of rolled jelly. A hit on its end runs back to the roll, which draws all of it in by a
// tile.
class CustomRollUpView final : public CustomEntityView {
public:
    static constexpr double HitDelay = 0.2;

    // One tile towards that side. A diagonal is logged, and leads nowhere.
    static engine::Vec3 GetLocalPositionByDirection(board::Direction direction);

    void Prepare(board::Tile* tile, board::DrawMode mode) override;
    void OnUpdate(board::Tile* tile, board::Entity& entity, board::Layer visibleMaxLayer) override;
    engine::Task<> OnHit(board::PlayGameView& playView, board::Tile& tile, board::Entity&,
                         board::HitType hitType) override;
    void OnMatchFailed(board::PlayGameView&, board::Tile&) override {}
    void Describe(engine::Fields& fields) override;

protected:
    board::MirrorTable GetMirrorDirections() const override;

private:
    struct DrawInfo;

    const CustomRollUp& RollUp() const;
    void Redraw();
    void SetSprite(const DrawInfo& part);
    engine::Task<> PassHitOn(board::PlayGameView& playView, const board::Tile& tile, board::HitType hitType);

    engine::SceneObject* tsRoot = nullptr;
    engine::SceneObject* goController = nullptr;
    engine::SpriteDrawer* sprite = nullptr;
    engine::Tween slide;
    bool isPassingHitOn = false;
};

}  // namespace game
