#pragma once

#include "board/entities/panels/spreaders.h"

#include <span>

namespace game {

// The macaron dispenser. It goes with the first thing that breaks once the board holds all that are needed.
class CustomMissionEntitySpreader final
    : public board::EntityKind<CustomMissionEntitySpreader, board::MissionEntitySpreader> {
public:
    explicit CustomMissionEntitySpreader(const board::Entity* entity);

    bool OnDestroyEntity(board::PlayGameController& controller, board::Tile&, board::Tile&,
                         board::Entity&) override;

protected:
    board::Ability& GetSpreadAbility(const board::IncomingHit& hit, const board::Entity& createdEntity,
                                     std::span<board::Tile* const> ignoreTiles) const override;
};

}  // namespace game
