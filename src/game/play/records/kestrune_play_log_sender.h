#pragma once

#include "board/model/controller/dynamic_difficulty.h"
#include "engine/core/listeners.h"

#include <string>
#include <utility>
#include <vector>

namespace board {
class PlayGameController;
}

namespace game {

namespace PlayRecordSenderKestruneExtension {

// The titles of the sheet's columns. The last one is for the tester's own words.
struct SheetHeader {
    static std::vector<std::string> GetValue();
};

// The row of one finished level.
struct Result {
    // In the order of the header.
    std::vector<std::string> GetValue() const;

    int levelNum = 0;    // counts from 0
    float playTime = 0;  // seconds
    int starCount = 0;
    int retryCount = 0;  // starts of this level in a row before this one
    float expectedFailCount = 0;
    int usedMoveCount = 0;
    int remainMoveCountWhenCleared = 0;
    board::DynamicDifficulty dynamicDifficulty = board::DynamicDifficulty::NORMAL;
    // The kind of each open goal, and how many it still needs.
    std::vector<std::pair<std::string, int>> leftMissionsWhenFailed;
};

}  // namespace PlayRecordSenderKestruneExtension

// Makes a row of the testers' play record of each level that ends. While nobody records, rows are dropped.
class KestrunePlayLogSender {
public:
    using Result = PlayRecordSenderKestruneExtension::Result;

    // The recorder gets the rows for as long as it keeps the subscription.
    static engine::Subscription Init(engine::Listeners<const Result&>::Listener recorder);
    static void StartLevel(int levelIndex);
    static void SendLog(const board::PlayGameController& controller, int movesLeftBeforeBonusTime);
};

}  // namespace game
