#pragma once

namespace program {

// The clients of the competitions and the leaderboards. Before the account's start, which they listen to.
void SetUpRankings();

}  // namespace program
