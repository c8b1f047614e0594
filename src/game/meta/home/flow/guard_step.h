#pragma once

#include "engine/core/tasks/task.h"
#include "game/meta/home/flow/results_of_flow.h"

#include <string>

namespace game {

// The guard for steps that wait for the player or an animation, and are slow by right: a failure is logged,
// and the flow goes on.
engine::Task<> GuardStep(std::string name, engine::Task<> step);
engine::Task<ResultsOfFlow> GuardStep(std::string name, engine::Task<ResultsOfFlow> step);

}  // namespace game
