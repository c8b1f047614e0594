/*
 * Finds the entities of type T on the playing tiles and calls OnChangeTurn on each of them once,
 * unless time is paused. IsValidForStep and the gathering in ChangeTurn share StartsOn, so they
 * agree on which tile an entity belongs to. The work has two passes, gathering and then changing.
 */
#pragma once

#include "board/entities/after_match_step.h"
#include "board/model/controller/play_game_controller.h"

#include <algorithm>
#include <vector>

namespace board {

// Lets the entities of one kind change themselves, once in every turn. T is an IChangeEveryTurnEntity.
template <typename T = IChangeEveryTurnEntity>
class CheckTurnChangeStep : public AfterMatchStep {
public:
    engine::Task<StepResult> Activate(PlayGameController& controller, bool timePaused) override {
        if (!timePaused) ChangeTurn(controller);
        co_return StepResult::FINISHED;
    }

    using AfterMatchStep::IsValidForStep;
    // An entity that covers several tiles counts on its origin.
    bool IsValidForStep(const Tile& tile) const final {
        // Asks the tile's traits first, which spares the walk through its entities.
        if (!tile.Entities().Has(Trait::ChangeEveryTurn)) return false;
        return std::ranges::any_of(tile.Entities(),
                                   [&](const Entity* entity) { return StartsOn(*entity, tile); });
    }

protected:
    bool HasAnyToChange(PlayGameController& controller) const {
        return std::ranges::any_of(controller.PlayingTiles(),
                                   [this](const Tile* tile) { return IsValidForStep(*tile); });
    }

    void ChangeTurn(PlayGameController& controller) const {
        // Gathered first: a change may alter the board.
        std::vector<Entity*> changing;
        for (const Tile* tile : controller.PlayingTiles()) {
            if (!IsValidForStep(*tile)) continue;
            std::ranges::copy_if(tile->Entities(), std::back_inserter(changing),
                                 [&](const Entity* entity) { return StartsOn(*entity, *tile); });
        }
        for (Entity* entity : changing) {
            // The change has to stand left of the ||: it must happen without a view too, where
            // only the report is left out.
            if (!entity->As<T>()->OnChangeTurn(controller) || !controller.View()) continue;
            // An entity that has no tile by now, for example because a change took it off, is not
            // reported.
            if (Tile* const tile = entity->GetTile(controller)) controller.OnChangeEntity(*tile, *entity);
        }
    }

private:
    static bool StartsOn(const Entity& entity, const Tile& tile) {
        // An entity of 2 x 2 tiles passes on its root tile alone. Without this test it could be
        // gathered four times and change four times in one turn.
        const IRect* const rect = entity.As<IRect>();
        return entity.As<T>() && (!rect || tile.IsRootInRect(*rect));
    }
};

}  // namespace board
