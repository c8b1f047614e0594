#pragma once

#include "engine/core/listeners.h"

#include <string>
#include <string_view>

// The counts of UserLevelData, by the level's index. A change is stored, then told to the listeners with the
// level and the new count.

namespace board {
class PlayGameController;
}

namespace game {

using LevelCountListeners = engine::Listeners<int, int>;

// Failures in a row. Dynamic difficulty goes by them.
class FailCount {
public:
    static int Get(int level);
    static void Set(int level, int failCount);
    static void Add(int level);
    static void Reset(int level) { Set(level, 0); }
    static LevelCountListeners& OnSetStraightFailCount();
};

class BeforeClearFailCount {
public:
    static int Get(int level);
    static void Set(int level, int failCount);
    static void Add(int level) { Set(level, Get(level) + 1); }
    static LevelCountListeners& OnSetFailCount();
};

class StarCount {
public:
    static int Get(int level);
    static void Set(int level, int starCount);
    // The stars that the play has reached count for its level, unless an earlier one had more.
    static void Note(int level, const board::PlayGameController& play);
    static int Reached(const board::PlayGameController& play);
    // Of the levels that the player has reached.
    static int CalculateTotal();
    // Of the cleared levels, one digit for each: "3213".
    static std::string ToDigits();
    static void SetFromDigits(std::string_view digits);
    static LevelCountListeners& OnSetStarCount();
};

}  // namespace game
