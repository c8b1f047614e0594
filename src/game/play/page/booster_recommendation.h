#pragma once

#include "engine/core/random.h"
#include "game/board/match/booster_type.h"

#include <span>

namespace board {
class Mission;
class PlayGameController;
}  // namespace board

namespace game {

// The booster that would do most for these goals, or NONE. Where two would do, chance decides: never the
// play's own, whose cubes must not depend on it.
BoosterType GetRecommendedBooster(std::span<board::Mission* const> missions,
                                  engine::Random& random = engine::Random::Shared());

// The last moves have come, and one booster might still win the level.
bool IsTimeToRecommendBooster(const board::PlayGameController& controller);

}  // namespace game
