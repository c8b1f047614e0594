#pragma once

// What the race's controller and its screens tell each other.
namespace game {

enum class DevadOvizuBannerType { None, Start, Progress, Claim, End };

// How the season has gone so far, when the start popup opens.
enum class DevadOvizuStartState { SeasonStart, TableEndSuccess, TableEndFail };
enum class DevadOvizuStartAnswer { Close, JoinSuccess };

// What the race popup is closed with.
enum class DevadOvizuAnswer { JustClose, Claim, TableEndAndNotRanked };

}  // namespace game
