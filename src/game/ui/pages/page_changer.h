#pragma once

#include "ui/page/page_handler.h"

#include <string>

namespace game {

class CustomTransition;

// Knows the transitions that stand in the scene, and hands the game's own to the PageManager.
class PageChanger {
public:
    // A key that is taken is reported, and stays with the first.
    static void AddTransition(const std::string& key, ui::IPageTransition& transition);
    static bool IsReadyForTransition();
    // Makes the game's transition the PageManager's. None when the scene has none, which is reported.
    static CustomTransition* SetTransition();

    // Puts the screen up; the PageManager's next change takes it down. None when there is none.
    static CustomTransition* TransitionOut(const std::string& pageName);
    static void ChangeWithAutoTransition(const std::string& pageName, ui::AnyValue param);
};

}  // namespace game
