#pragma once

namespace game {

// What a step tells the home's flow.
enum class ResultsOfFlow {
    Normal,
    GoToPlayPage,        // the page is being left
    RejectToGoPlayPage,  // the player has declined a level; the flow goes on
    StopMainSceneFlow,   // his data were replaced, or another tab is shown
};

constexpr bool EndsFlow(ResultsOfFlow result) {
    return result == ResultsOfFlow::GoToPlayPage || result == ResultsOfFlow::StopMainSceneFlow;
}

}  // namespace game
