#pragma once

namespace game {

class CustomPlayGameController;
struct PlayPageParam;

// What the rest of the game hears of a play. A feature that counts levels adds its line here. Levels count
// from 0.
namespace LevelReports {

// Before the level is loaded: the events count what happens on its board, unless the solver plays.
void JoinEvents(const PlayPageParam& param, CustomPlayGameController& controller);
// The level is loaded.
void ReportStart(int levelIndex);
// The moment that the level is won, so that the win lasts whatever happens while it is shown.
void ClearThisLevel(int levelIndex);
// The coins of a win are settled. Once in a play, also when the bonus time is skipped or left.
void PayClearReward(int clearReward);
// After both of these, once in a play.
void ReportWin(const PlayPageParam& param, const CustomPlayGameController& controller);
// The player has given up.
void ReportFail();

}  // namespace LevelReports

}  // namespace game
