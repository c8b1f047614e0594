#pragma once

#include "game/meta/tutorials/level/tutorial.h"

#include <string_view>

namespace game {

// How often the tutorials of levels are shown. Only testers have another than the first.
enum class TutorialPolicy { Once, Always, Never };

constexpr std::string_view EnumNames(TutorialPolicy) {
    return "Once, Always, Never";
}

// Keeps the tutorials of the levels, and which of them the player has seen. Every `levelIndex` that it is
// given counts from 0; those of the table and of the stored keys count from 1.
class TutorialManager {
public:
    static constexpr const char* DefaultTutorialName = "TutorialDataMaster";
    static constexpr const char* TutorialClearCheckKey = "LAST_CLEARED_TUTORIAL_INDEX";

    // The first look-up does it. A table that can't be read changes nothing; a tutorial with a mistake is
    // reported and left out.
    static void LoadTutorials();
    // None when the player's data set has no table. It lasts until the next load.
    static const std::vector<Tutorial>* GetTutorialList();
    static const Tutorial* GetTutorial(int levelIndex, Tutorial::Type type);
    // Its place in the list, or -1.
    static int GetTutorialId(const Tutorial& tutorial);
    // How a report names a step; that counts from 0 too.
    static std::string NameOfStep(std::string_view table, int levelNumber, size_t stepIndex);

    static bool CanShowTutorial(int levelIndex, Tutorial::Type type);
    static void SetPolicy(TutorialPolicy policy);

    static bool DidTutorialCleared(const Tutorial& tutorial);
    static void SetTutorialCleared(const Tutorial& tutorial);
    static std::string GetTutorialKey(const Tutorial& tutorial);
    static void DeleteTutorialClearData(int levelIndex);

    // The tutorial's popup is on top, and no popup comes or goes.
    static bool IsShowing();
    // In the step that is shown; false without one.
    static bool CanClickTile(TutorialCell cell);
    static bool CanClickBooster(BoosterType type);
};

}  // namespace game
