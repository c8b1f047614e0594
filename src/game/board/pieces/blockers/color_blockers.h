#pragma once

#include "board/entities/blockers/color_blockers.h"

// Every hit counts for them, but of the matches beside them only those of their colour.
namespace game {

// Has layers, and lets its hits through to what lies below.
class LayeredColorBlocker
    : public board::ColorBlocker<board::DurableBlocker<board::DurabilityAndColorParameter>> {
protected:
    LayeredColorBlocker(board::EntityIndex index, board::Mobility mobility, board::ColorIndex color,
                        int durability);
};

// The coloured waffle stays where it is.
class CustomFixedColorBlockerPiece final
    : public board::EntityKind<CustomFixedColorBlockerPiece, LayeredColorBlocker> {
public:
    CustomFixedColorBlockerPiece(board::ColorIndex color, int durability);
};

// The pot falls, and its last layer breaks from a match of any colour.
class CustomMixedColorBlockerPiece final
    : public board::EntityKind<CustomMixedColorBlockerPiece, LayeredColorBlocker> {
public:
    CustomMixedColorBlockerPiece(board::ColorIndex color, int durability);

    board::HitResult SplashHit(board::PlayGameController& controller, board::Tile& caller,
                               board::HitType hitType, board::Entity* hitEntity, board::Tile& parentTile,
                               board::Ability* hitAbility) override;
    // Whatever its colour.
    bool IsValidMission(const board::Tile* tile, const board::Entity* missionEntity) const override {
        return Entity::IsValidMission(tile, missionEntity);
    }
};

// The coloured macaron falls, and has one layer.
class CustomMovableColorBlockerPiece final
    : public board::EntityKind<CustomMovableColorBlockerPiece, board::MovableColorBlockerPiece> {
public:
    explicit CustomMovableColorBlockerPiece(board::ColorIndex color) : EntityKind(color) {}
};

}  // namespace game
