#pragma once

#include "engine/core/tasks/task.h"
#include "game/ui/tutorial_button_holder.h"

#include <string>
#include <vector>

namespace game::page_tutorial {

class PageTutorialObject;

// The tour of the main page. Only the testers' tools start it.
class MainPageTutorialHelper {
public:
    static constexpr const char* TUTORIAL_CHECK_KEY = "mainpage_tutorial_key";

    // True when it was played to its end, which is then noted. It is not played a second time, nor while it
    // is being played, nor without the main page.
    static engine::Task<bool> ShowTutorial();
    // The same for any script, without a note.
    static engine::Task<bool> ShowTutorialDialogue(std::string fileName);
    static bool IsClearTutorial();
    static void SetClearTutorial(bool willCover);

    // None between tutorials.
    static PageTutorialObject* DialogueObject();
    static void OnClickTutorialMask();

    // Whoever registers a button takes it out again before it goes.
    static void RegisterAsTutorialButton(ITutorialButtonHolder& tutorialButton);
    static void UnregisterAsTutorialButton(ITutorialButtonHolder& tutorialButton);
    // In the order in which they were registered.
    static std::vector<ITutorialButtonHolder*> GetTutorialButtons(ITutorialButtonHolder::T_Page type);
    static ITutorialButtonHolder* GetTutorialButton(const std::string& typeName);
};

}  // namespace game::page_tutorial
