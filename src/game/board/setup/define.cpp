/*
 * Passes the build's kind and the cheat switch as plain arguments to DefineInternal, whose answers
 * depend on nothing else. It also holds the purchase test flag and forms event names from a level
 * number.
 */
#include "game/board/setup/define.h"

#include "foundation/diagnostics/singleton.h"

#include <fmt/format.h>

namespace game {
namespace {

struct BuyTesting : foundation::Singleton<BuyTesting> {
    bool isOn = false;
};

}  // namespace

bool Define::IsTesting() {
    return DefineInternal::IsTestingInternal(IsDeploy(), foundation::Define::IsEnableCheat());
}

bool Define::IsBuyTesting() {
    return BuyTesting::Instance().isOn;
}

void Define::SetIsBuyTesting(bool isOn) {
    BuyTesting::Instance().isOn = isOn;
}

bool Define::CanOpenLevel(int levelIndex, int highestClearedLevelIndex) {
    // With level 4 as the highest cleared, 5 opens and 6 does not; with -1, only level 0 does.
    // Testing opens them all.
    return DefineInternal::CanOpenLevelInternal(levelIndex, highestClearedLevelIndex, IsDeploy(),
                                                foundation::Define::IsEnableCheat());
}

std::string Define::EnterLevelLog(int level) {
    return fmt::format("level{}_enter", level);
}

std::string Define::EndLevelLog(int level) {
    return fmt::format("level{}_cleared", level);
}

std::string Define::EndTutorialLog(int level) {
    return fmt::format("level{}_tutorial_end", level);
}

}  // namespace game
