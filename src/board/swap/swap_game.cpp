/*
 * Sets up the rules of a swap game over those of the framework: it picks the matcher and the
 * colour calculator from the options, lists the match shapes, replaces the rainbow merges and puts
 * its own state in place of the framework's PLAY. Conditions, rules and abilities are made in the
 * arena and used by plain pointer, so they must not be used after it.
 */
#include "board/swap/swap_game.h"

#include "board/abilities/area_hit_abilities.h"
#include "board/abilities/rainbow/dynamic_rainbow_abilities.h"
#include "board/abilities/rainbow/rainbow_convert_abilities.h"
#include "board/abilities/spreading_explosion_abilities.h"
#include "board/entities/specials/rainbow_piece.h"
#include "board/swap/job/match3_interaction_strategy_to_job.h"
#include "board/swap/match3_play_game_state.h"
#include "board/swap/match3_random_color_calculators.h"
#include "board/swap/match_patterns.h"
#include "board/swap/shuffle_rule_match3_inject_condition.h"

namespace board {

// Made in the arena: the second when asked for, else the first.
template <typename Base, typename First, typename Second, typename... Arguments>
static Base* MakeEither(Arena& arena, bool isSecond, Arguments... arguments) {
    if (isSecond) return arena.Make<Second>(arguments...);
    return arena.Make<First>(arguments...);
}

// The options must be initialised first, since the two choices after them read the member.
SwapGame::SwapGame(SwapOptions chosen)
    : options(chosen),
      strategy(MakeEither<IInteractionStrategy, Match3InteractionStrategy, Match3InteractionStrategyToJob>(
          arena, options.matcher == SwapOptions::Matcher::Job)),
      calculator(
          MakeEither<IRandomColorCalculator, Match3RandomColorCalculator, Match3NoCloneRandomColorCalculator>(
              arena, options.calculator == SwapOptions::Calculator::NoClone)) {
    AddTemplate<RainbowPiece>();
    SetMatchConditions();
    SetMergeConditions();
    shuffleRule = arena.Make<ShuffleRuleMatch3InjectCondition>();
    // Captures the framework's maker by value before the member is overwritten, then wraps it:
    // calling the member itself from inside would recurse without end.
    makeStates = [makeTapStates = makeStates] {
        // The framework's list must hold a PLAY state; the new one takes its slot, so the order
        // stays.
        std::vector<std::unique_ptr<GameState>> states = makeTapStates();
        *std::ranges::find(states, GameStateIndex::PLAY, &GameState::Index) =
            std::make_unique<Match3PlayGameState>();
        return states;
    };
}

// Each before those that would take its shape too.
void SwapGame::SetMatchConditions() {
    constexpr bool hasColor = true;
    // Two tiles above, two below and two to the right fit the line, the corner and the crossing;
    // the line of five comes first and leaves a rainbow.
    matchConditions = {arena.Make<FiveStraightMatchCondition>(hasColor),
                       arena.Make<CornerMatchCondition>(hasColor),
                       MakeEither<MatchCondition, CrossMatchCondition, ThreeDoubleMatchCondition>(
                           arena, options.crossing == SwapOptions::Crossing::ThreeDouble, hasColor),
                       arena.Make<FourStraightMatchCondition>(hasColor),
                       arena.Make<SquareMatchCondition>(hasColor),
                       arena.Make<ThreeStraightMatchCondition>(hasColor)};
}

// The framework's merges, but for the rainbow's: this one has no colour and takes that of the other piece,
// which a rule therefore names first.
void SwapGame::SetMergeConditions() {
    using enum EntityIndex;
    // Must come before the additions: the last of them has the rainbow first as well and would be
    // erased.
    std::erase_if(mergeConditions,
                  [](const MergeCondition* merge) { return merge->Rule().entityIndex1 == RAINBOW_PIECE; });
    // The priority is the length of the list before the addition: with 4 rules kept, the first
    // added gets 4 and the next 5.
    const auto add = [&](EntityIndex first, EntityIndex second, Ability* ability) {
        mergeConditions.push_back(
            arena.Make<MergeCondition>(MergeRule{.entityIndex1 = first,
                                                 .entityIndex2 = second,
                                                 .mergeAbility = ability,
                                                 .removePiece = first == second,
                                                 .hintPriority = static_cast<int>(mergeConditions.size())}));
    };
    add(CROSS_PIECE, CROSS_PIECE, arena.Make<RemoveSquareWithSpreadAbility>(2));
    add(NORMAL_PIECE, RAINBOW_PIECE, arena.Make<RainbowByMergeAbility>());
    add(CROSS_PIECE, RAINBOW_PIECE, arena.Make<RainbowCrossAbility>());
    add(FLY_AWAY_PIECE, RAINBOW_PIECE, arena.Make<DynamicRainbowFlyAwayAbility>());
    add(LINE_PIECE, RAINBOW_PIECE, arena.Make<DynamicRainbowLineAbility>());
    add(BOMB_PIECE, RAINBOW_PIECE, arena.Make<DynamicRainbowBombAbility>());
    add(RAINBOW_PIECE, RAINBOW_PIECE, arena.Make<HitAllAbility>());
}

}  // namespace board
