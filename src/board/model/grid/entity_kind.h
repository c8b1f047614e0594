#pragma once

#include "board/model/grid/entity.h"

#include <type_traits>

namespace board {

// A kind is what it overrides: an accessor of a capability, or a hook that is asked only where there is one.
// So no trait can be forgotten.
template <typename Self>
constexpr Traits OverriddenTraits() {
    Traits traits;
    const auto add = [&traits](auto own, auto none, Trait trait) {
        if constexpr (!std::is_same_v<decltype(own), decltype(none)>) traits = traits | trait;
    };
    add(&Self::AsColor, &Entity::AsColor, Trait::Color);
    add(&Self::AsRect, &Entity::AsRect, Trait::Rect);
    add(&Self::AsGroup, &Entity::AsGroup, Trait::Group);
    add(&Self::AsDurability, &Entity::AsDurability, Trait::Durability);
    add(&Self::AsPath, &Entity::AsPath, Trait::Path);
    add(&Self::AsConveyor, &Entity::AsConveyor, Trait::Conveyor);
    add(&Self::AsPortal, &Entity::AsPortal, Trait::Portal);
    add(&Self::AsTimeBomb, &Entity::AsTimeBomb, Trait::TimeBomb);
    add(&Self::AsTurnInvincible, &Entity::AsTurnInvincible, Trait::TurnInvincible);
    add(&Self::AsRollUp, &Entity::AsRollUp, Trait::RollUp);
    add(&Self::AsPermanentSpreader, &Entity::AsPermanentSpreader, Trait::PermanentSpreader);
    add(&Self::AsValidator, &Entity::AsValidator, Trait::Validator);
    add(&Self::AsChangeEveryTurn, &Entity::AsChangeEveryTurn, Trait::ChangeEveryTurn);
    add(&Self::MoveToCopy, &Entity::MoveToCopy, Trait::HoldsReferences);
    add(&Self::OnMatchStateSet, &Entity::OnMatchStateSet, Trait::WatchesMatchState);
    return traits;
}

// Stands between a kind and its base. It gives the kind its copy, and makes entity.As<Self>() find it and all
// that derive from it:
//
//     class GrowPiece : public EntityKind<GrowPiece, DurableBlocker> {
//     public:
//         explicit GrowPiece(int durability) : EntityKind(EntityIndex::GROW_PIECE, ...) {}
template <typename Self, typename Base>
class EntityKind : public Base {
public:
    using Family = Self;

protected:
    using Base::Base;

    bool BelongsTo(FamilyId family) const override {
        return family == &familyOf<Self> || Base::BelongsTo(family);
    }
    Entity* CopyTo(Arena& arena) const override { return arena.Make<Self>(static_cast<const Self&>(*this)); }

private:
    struct TraitsSet {
        explicit TraitsSet(EntityKind& kind) { kind.SetTraits(OverriddenTraits<Self>()); }
    };
    [[no_unique_address]] TraitsSet traitsSet{*this};
};

}  // namespace board
