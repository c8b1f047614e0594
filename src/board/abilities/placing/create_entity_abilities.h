#pragma once

#include "board/abilities/ability.h"

namespace board {

class Entity;

// Puts a copy of an entity on the tile that it fires on, in place of what stands on its layer.
class CreateEntityAbility : public Ability {
public:
    explicit CreateEntityAbility(const Entity& createdEntity) : createdEntity(&createdEntity) {}

    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController&, std::span<Tile* const>) override { return true; }
    Ability* Clone(Arena& arena) const override {
        return arena.Make<CreateEntityAbility>(CloneEntity(arena));
    }

protected:
    virtual engine::Task<> Show(PlayGameController&, Tile&, Entity&) { return {}; }
    const Entity& CloneEntity(Arena& arena) const;

private:
    const Entity* createdEntity;
};

// The same, and holds the tile while the view shows it appear.
class CreateEntityAbilityWithDelay : public CreateEntityAbility {
public:
    using CreateEntityAbility::CreateEntityAbility;

    Ability* Clone(Arena& arena) const override {
        return arena.Make<CreateEntityAbilityWithDelay>(CloneEntity(arena));
    }

protected:
    engine::Task<> Show(PlayGameController& controller, Tile& tile, Entity& entity) override;
};

}  // namespace board
