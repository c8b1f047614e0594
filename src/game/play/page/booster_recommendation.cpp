/*
 * Chooses a booster from the kinds of goal that a level's missions have, and tells when the play
 * is near enough to its end to suggest it. The groups of goals are tried in a fixed order and the
 * first match decides, so the order of the missions themselves has no effect. The two functions
 * share no state.
 */
#include "game/play/page/booster_recommendation.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/grid/entity.h"
#include "board/model/rules/mission.h"

#include <algorithm>

namespace game {

BoosterType GetRecommendedBooster(std::span<board::Mission* const> missions, engine::Random& random) {
    using enum board::EntityIndex;
    const auto asksFor = [missions](std::initializer_list<board::EntityIndex> kinds) {
        return std::ranges::any_of(missions, [kinds](const board::Mission* mission) {
            // An empty slot, or a mission without an entity, asks for nothing.
            const board::Entity* const goal = mission ? mission->MissionEntity() : nullptr;
            return goal && std::ranges::count(kinds, goal->Index()) > 0;
        });
    };
    if (asksFor({NORMAL_SHADE, FIXED_BLOCKER_PIECE, CLIMBER_PIECE, TIME_BOMB_PIECE}))
        return BoosterType::HAMMER;
    if (asksFor({TREASURE_PIECE})) return BoosterType::VERTICAL;
    // Only this group draws a random number: 0.3 gives VERTICAL, 0.5 gives HORIZONTAL.
    if (asksFor({NORMAL_PIECE, GROW_PIECE, PLUMETH_PIECE, MYSTERY_PIECE, FIXED_CHANGEABLE_LOCK,
                 FIXED_COLOR_BLOCKER_PIECE, MAKE_GROW_PIECE, ROLL_UP, MOVABLE_BLOCKER_PIECE}))
        return random.NextDouble() < 0.5 ? BoosterType::VERTICAL : BoosterType::HORIZONTAL;
    return asksFor({SPIN_HIT_PIECE}) ? BoosterType::HORIZONTAL : BoosterType::NONE;
}

bool IsTimeToRecommendBooster(const board::PlayGameController& controller) {
    const int moves = controller.AllowedMove();
    const int goals = controller.GetTotalRemainMissionCount();
    // With 3 moves and 2 goals left it is time; with 4 moves, or with no goal left, it is not.
    return moves >= 1 && moves <= 3 && goals >= 1 && goals <= 2;
}

}  // namespace game
