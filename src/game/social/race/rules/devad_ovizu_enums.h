#pragma once

// What the race's controller and its screens tell each other.
namespace game {

enum class DevadOvizuBannerType { None, Start, Progress, Claim, End };

// How the season has gone so far, when the start popup opens.
enum class DevadOvizuStartState { SeasonStart, TableEndSuccess, TableEndFail };

// What the popups are closed with. None: over the player's head, as when another saved game has come.
enum class DevadOvizuStartAnswer { None, Close, JoinSuccess };
enum class DevadOvizuAnswer { None, JustClose, Claim, TableEndAndNotRanked };

}  // namespace game
