#pragma once

#include "board/abilities/area_hit_abilities.h"
#include "board/abilities/spreading_hit_abilities.h"

#include <type_traits>

namespace game {

// Tells an entity what has hit it, and cannot fire itself: trying is reported.
class MarkerAbility : public board::Ability {
public:
    engine::Task<> Run(board::PlayGameController&, std::span<board::Tile* const>) final;
    bool CanUseAbility(board::PlayGameController&, std::span<board::Tile* const>) final;
};

class CustomRemoveWideHorizontalAbility final : public MarkerAbility {
public:
    board::Ability* Clone(board::Arena& arena) const override {
        return arena.Make<CustomRemoveWideHorizontalAbility>(*this);
    }
};

class CustomRemoveWideVerticalAbility final : public MarkerAbility {
public:
    board::Ability* Clone(board::Arena& arena) const override {
        return arena.Make<CustomRemoveWideVerticalAbility>(*this);
    }
};

// Shows an ability and hits its tiles, each once the effect has reached it. Taps have to wait meanwhile, and
// nothing falls before all of it is over. Has started when it returns. The hits that are shown come in the
// name of `abilityToEntity`, if there is one.
void CustomRemove(board::PlayGameController& controller, board::Ability& ability,
                  std::span<board::Tile* const> targets, std::vector<board::Tile*> affectedTiles,
                  board::HitType hitType, board::Ability* abilityToEntity);

board::Ability* MakeWideCrossMarker(board::PlayGameController& controller);

// Fires a shape of the framework as this game does.
template <typename Shape>
class CustomRemoveAbility final : public Shape {
public:
    using Shape::Shape;

    // Has ended when it returns: the hits come on their own.
    engine::Task<> Run(board::PlayGameController& controller,
                       std::span<board::Tile* const> targets) override {
        if (targets.empty()) return {};
        this->SetTileOnActivated(*targets[0]);
        board::Ability* abilityToEntity = nullptr;
        if constexpr (std::is_same_v<Shape, board::RemoveWideCrossWithSpreadAbility>)
            abilityToEntity = MakeWideCrossMarker(controller);
        CustomRemove(controller, *this, targets, this->CalculateAffectedTiles(controller, *targets[0]),
                     this->HitType(), abilityToEntity);
        return {};
    }
    board::Ability* Clone(board::Arena& arena) const override {
        return arena.Make<CustomRemoveAbility>(*this);
    }
};

// Hits all tiles of a square, wherever the camera is.
class RemoveSquareBombAbility : public board::RemoveAroundAbility {
public:
    explicit RemoveSquareBombAbility(int explosionRange) : RemoveAroundAbility(explosionRange) {}

    std::string ToString() const override;
};

using CustomRemoveLineWithSpreadAbility = CustomRemoveAbility<board::RemoveLineWithSpreadAbility>;
using CustomRemoveCrossAbility = CustomRemoveAbility<board::RemoveCrossWithSpreadAbility>;
using CustomRemoveWideCrossAbility = CustomRemoveAbility<board::RemoveWideCrossWithSpreadAbility>;
using CustomRemoveSquareBombAbility = CustomRemoveAbility<RemoveSquareBombAbility>;

// What a fly-away does where it lands.
class CustomRemoveRhombusBombAbility final : public board::RemoveRhombusBombAbility {
public:
    using RemoveRhombusBombAbility::RemoveRhombusBombAbility;

    // Ends when pieces may fall again.
    engine::Task<> Run(board::PlayGameController& controller, std::span<board::Tile* const> targets) override;
    board::Ability* Clone(board::Arena& arena) const override {
        return arena.Make<CustomRemoveRhombusBombAbility>(*this);
    }
    std::string ToString() const override;
};

}  // namespace game
