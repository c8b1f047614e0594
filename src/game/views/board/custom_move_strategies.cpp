/*
 * Puts together how pieces fall and land. CreateEntityMoveStrategy builds a speed strategy from
 * the game's parameters and joins it with one component for equal speed and one for the bounce.
 * The strategies made by one CustomMoveStrategies are all given the same two managers, and
 * BeforeGameUpdate brings the speed manager up to date before the views move.
 */
#include "game/views/board/custom_move_strategies.h"

#include "board/view/move/composite_entity_move_strategy.h"
#include "board/view/move/instant_entity_move_strategy.h"
#include "board/view/play_game_view.h"
#include "engine/motion/object_tweens.h"
#include "game/board/setup/game_parameters_manager.h"

#include <algorithm>
#include <cmath>

namespace game {

namespace {

class CustomInstantEntityMoveStrategy final : public board::InstantEntityMoveStrategy {
public:
    using InstantEntityMoveStrategy::InstantEntityMoveStrategy;

protected:
    // Multiplies the speed on top of the base class's acceleration, up to endDropSpeed. A frame of
    // 1/60 s gives a factor of 1.015 and one of 1/30 s gives 1.015 squared, so a second comes to
    // about 2.44 either way.
    void Accelerate(float seconds) override {
        InstantEntityMoveStrategy::Accelerate(seconds);
        // A swap keeps the speed that the base class gave it.
        if (MovingReason() == board::MovingReason::SWAP) return;
        // 1.5 percent in a sixtieth of a second, however long the frames are.
        SetSpeed(std::min(Speed() * std::pow(1.015f, seconds * 60), AllSpeeds().endDropSpeed));
    }
};

class CustomBounceTweenEntityMoveComponent final : public board::BounceTweenEntityMoveComponent {
public:
    using BounceTweenEntityMoveComponent::BounceTweenEntityMoveComponent;

protected:
    void CreateBounceTween(board::EntityView& view, board::PlayGameView& playView,
                           engine::Vec2 outDirection) override {
        // Maps the distance to 0..1 for the parameter curves: 1 tile gives 0, 5 tiles give 0.5, 9
        // or more give 1.
        const float fall = static_cast<float>(std::clamp(MoveDistance() - 1, 0, 8)) / 8;
        engine::Sequence bounce;
        for (const BounceInfo& info : GameParametersManager::Instance().bounces) {
            const engine::Vec2 back = outDirection * playView.TileSize() * (-0.3f * info.modifier.At(fall));
            engine::Tween step = engine::MoveLocal(view.Object(), back, info.second.At(fall));
            // Two yoyo loops go there and back, so each bounce ends where it began and takes twice
            // `info.second`.
            bounce.Append(step.SetLoops(2, engine::LoopType::Yoyo));
        }
        bounceTween = bounce;
    }
    void StopBounce() override { bounceTween.Kill(); }

private:
    engine::Tween bounceTween;
};

}  // namespace

std::unique_ptr<board::IEntityMoveStrategy> CustomMoveStrategies::CreateEntityMoveStrategy() {
    const GameParametersManager& parameters = GameParametersManager::Instance();
    auto strategy = std::make_unique<CustomInstantEntityMoveStrategy>(board::SpeedEntityMoveStrategy::Speeds{
        .endDropSpeed = parameters.endDropSpeed,
        .startDropSpeed = parameters.startDropSpeed,
        .dropAcceleration = parameters.dropAcceleration,
    });
    std::vector<std::unique_ptr<board::IEntityMoveComponent>> components;
    components.push_back(std::make_unique<board::SameSpeedEntityMoveComponent>(
        *strategy, sameSpeedEntityMoveComponentManager));
    components.push_back(std::make_unique<CustomBounceTweenEntityMoveComponent>(
        *strategy, bounceTweenEntityMoveComponentManager));
    // Moving the pointer doesn't move the strategy itself, so what the components were given as
    // `*strategy` stays valid.
    return std::make_unique<board::CompositeEntityMoveStrategy>(std::move(strategy), std::move(components));
}

void CustomMoveStrategies::BeforeGameUpdate(const board::GameController& controller) {
    for (board::Tile* tile : controller.Tiles()) {
        // Tiles that have others in the direction of gravity are passed over; the update starts
        // from the ends of the fall.
        if (tile->GravityDirectionTiles().empty()) sameSpeedEntityMoveComponentManager.UpdateSpeed(*tile);
    }
}

}  // namespace game
