#pragma once

#include "engine/core/tasks/task.h"
#include "game/meta/home/flow/results_of_flow.h"

namespace game {

// Only Default has a strategy.
enum class HomeFlowType { Default, Story, OpenTopLeague };

// What happens on the home screen when the player arrives and leaves.
class IHomeFlowStrategy {
public:
    virtual ~IHomeFlowStrategy() = default;

    virtual HomeFlowType FlowType() const = 0;
    // Builds the screen, with its groups out of sight.
    virtual void Initialize() = 0;
    // The groups slide in, and out.
    virtual engine::Task<> OnDidEnter() = 0;
    virtual engine::Task<> OnDidLeave() = 0;
    // Shows what was gained and what is due.
    virtual engine::Task<ResultsOfFlow> Activate() = 0;
    // Holds until the next Initialize.
    virtual void StopBeforeNextStep() = 0;
    virtual void UnInitialize() = 0;
};

}  // namespace game
