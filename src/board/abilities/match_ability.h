#pragma once

#include "board/abilities/ability.h"
#include "board/model/controller/hit_result.h"

namespace board {

class Entity;
class MatchInteraction;

// Hits the tiles of a matched group, then makes on the selected one what the match has earned.
class MatchAbility : public Ability {
public:
    explicit MatchAbility(MatchInteraction& matchInteraction) : matchInteraction(&matchInteraction) {}

    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController&, std::span<Tile* const>) override { return true; }
    Ability* Clone(Arena& arena) const override { return arena.Make<MatchAbility>(*this); }
    MatchAbility* AsMatch() override { return this; }

    // The selected tile, then the matched ones. Ask while its hits arrive: after a wait the interaction may
    // serve another match.
    std::vector<Tile*> CopyTiles() const;
    // The entities of several tiles that its splashes have changed.
    bool HasSplashed(const Entity& entity) const;
    void AddSplashed(const Entity& entity) { splashed.push_back(&entity); }

protected:
    virtual engine::Task<> CheckMakeEntity(PlayGameController& controller);

private:
    engine::Task<> HitMatchedTile(PlayGameController& controller, Tile& tile);

    MatchInteraction* matchInteraction;
    std::vector<const Entity*> splashed;
};

}  // namespace board
