#pragma once

#include "board/model/grid/entity.h"

namespace board {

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
};

}  // namespace board
