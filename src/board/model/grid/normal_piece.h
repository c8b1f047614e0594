/*
 * Describes the piece whose one parameter is its colour, kept in a record that may be absent.
 * Color() is the single place that deals with the absent record, and GetColor() goes through it.
 */
#pragma once

#include "board/level/model/entity_parameters.h"
#include "board/model/grid/piece.h"

namespace board {

// The plain coloured cube that the player taps in groups. Any hit destroys it.
class NormalPiece : public Piece<ColorParameter>, public IColor {
public:
    explicit NormalPiece(ColorIndex color);
    // The cast is unchecked and trusts the trait that the constructor sets, so a class that does
    // not derive from NormalPiece must not carry Trait::NormalPiece.
    static NormalPiece* From(Entity& entity) {
        return entity.Has(Trait::NormalPiece) ? static_cast<NormalPiece*>(&entity) : nullptr;
    }

    // RANDOM without a parameter record.
    ColorIndex Color() const final { return parameter ? parameter->color : ColorIndex::RANDOM; }
    void SetColor(ColorIndex color) override;
    ColorIndex GetColor() const final { return Color(); }
    IColor* AsColor() override { return this; }

    HitResult Hit(PlayGameController& controller, Tile& parentTile, HitType hitType,
                  board::Ability* hitAbility) override;
    bool IsValidMission(const Tile* tile, const Entity* missionEntity) const override;
    int CompareTo(const Entity* other) const override;
    std::string ToString() const override;

protected:
    // The copy is made in the arena as a NormalPiece. A derived class has to override this, or its
    // clones lose what it adds.
    Entity* CopyTo(Arena& arena) const override { return arena.Make<NormalPiece>(*this); }
};

}  // namespace board
