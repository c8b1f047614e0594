#pragma once

#include "board/abilities/ability.h"
#include "board/abilities/tile_places.h"
#include "board/model/controller/event_reasons.h"

namespace board {

// Takes what can be hidden off its tiles for a while, or puts it back.
class HideOrRestoreAbility : public Ability {
public:
    enum class Action { Hide, Restore };

    HideOrRestoreAbility(std::span<Tile* const> targetTiles, Action action, HideReason reason)
        : targetTiles(targetTiles), action(action), reason(reason) {}

    // The board has changed when it returns; it ends when that has been shown. Needs no targets.
    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController&, std::span<Tile* const>) override {
        return !targetTiles.IsEmpty();
    }
    Ability* Clone(Arena& arena) const override { return arena.Make<HideOrRestoreAbility>(*this); }

private:
    TilePlaces targetTiles;
    Action action;
    HideReason reason;
};

}  // namespace board
