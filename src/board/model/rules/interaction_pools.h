#pragma once

#include "board/model/rules/match_interaction.h"
#include "board/model/rules/single_interactions.h"

namespace board {

// The interactions of one play controller.
class InteractionPools {
public:
    Pool<MatchInteraction> matches;
    Pool<SingleTouchInteraction> singleTouches;
    Pool<AbilityInteraction> abilities;
};

}  // namespace board
