#pragma once

#include "board/entities/durable.h"
#include "board/level/model/entity_parameters.h"
#include "board/model/grid/entity_with_rect.h"

namespace board {

// Takes the place of the pieces of a rectangle, and matches nothing.
template <typename T>
class RectPiece : public Hittable<EntityWithRect<T>> {
public:
    bool PreventMultiHitByAbility(const board::Ability*) const override { return true; }

protected:
    RectPiece(EntityIndex index, int width, int height)
        : Hittable<EntityWithRect<T>>(index, board::Layer::PIECE) {
        this->SetWidth(width);
        this->SetHeight(height);
        this->Answer({Rule::PreventSwap, Rule::PreventMatch, Rule::PreventSpread}, true);
        this->Answer(Rule::CanPlacePiece, false);
        this->SetSplashes(Splashes::MatchAndRainbow);
    }

    // For a hit that counts: the same blast must not come in again through another tile.
    void CloseTo(const IncomingHit& hit) const {
        if (hit.ability && this->PreventMultiHitByAbility(hit.ability))
            this->AddResistanceFromAbility(hit.controller, hit.ability);
    }
};

// One that breaks after so many blasts, however many of its tiles each one covers.
template <typename T = DurabilityAndRectParameter>
class DurableRectPiece : public Durable<RectPiece<T>> {
protected:
    DurableRectPiece(EntityIndex index, int durability, int width, int height)
        : Durable<RectPiece<T>>(index, width, height) {
        this->parameter->durability = durability;
        this->SetShield(Shield::WhenWorn);
    }

    HitResult CheckHit(const IncomingHit& hit) override {
        const HitResult result = Durable<RectPiece<T>>::CheckHit(hit);
        if (result.Changed) this->CloseTo(hit);
        return result;
    }
};

// The same with a limit to its durability, which comes from its template.
template <typename T = DurabilityAndRectParameter>
class EntityWithRectBlockerPiece : public DurableRectPiece<T> {
public:
    int DurabilityMax() const { return durabilityMax; }
    void SetDurability(int durability) override {
        DurableRectPiece<T>::SetDurability(std::max(std::min(durability, durabilityMax), 0));
    }

protected:
    EntityWithRectBlockerPiece(EntityIndex index, int durability, int durabilityMax, int width, int height)
        : DurableRectPiece<T>(index, durability, width, height), durabilityMax(durabilityMax) {}

private:
    int durabilityMax;
};

}  // namespace board
