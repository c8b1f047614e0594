#pragma once

namespace game {

class CustomPlayGameController;
struct PlayPageParam;

// What the rest of the game hears of a play. A feature that counts levels adds its line here; one that fails
// keeps the level from nobody else. Levels count from 0.
namespace LevelReports {

// Before the level is loaded: the events count what happens on its board, unless the solver plays.
void JoinEvents(const PlayPageParam& param, CustomPlayGameController& controller);
// The level is loaded.
void ReportStart(int levelIndex);
// The progress alone, which is all that a tester's shortcut wants.
void ClearThisLevel(int levelIndex);
// The moment that the level is won: progress, coins and what the events gain are stored in one write.
void ReportWin(const PlayPageParam& param, CustomPlayGameController& controller);
// Bonus time adds to the score of a win, and so to its stars.
void ReportBonusTime(const CustomPlayGameController& controller);
// The player has given up.
void ReportFail();

}  // namespace LevelReports

}  // namespace game
