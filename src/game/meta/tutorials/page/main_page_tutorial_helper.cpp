/*
 * Plays a scripted tutorial over the main page and keeps the register of buttons that a script can
 * point at. ShowTutorial checks the stored mark and leaves the rest to ShowTutorialDialogue, which
 * sets up the commands, creates the stage object, waits for its script and destroys it. The
 * stage's handle and the register live in one singleton, through which taps and view roots find
 * them again.
 */
#include "game/meta/tutorials/page/main_page_tutorial_helper.h"

#include "engine/core/console.h"
#include "engine/core/preferences.h"
#include "engine/core/tasks/waits.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/home/main_page.h"
#include "game/meta/tutorials/page/page_tutorial_commands.h"
#include "game/meta/tutorials/page/page_tutorial_object.h"
#include "ui/lock/screen_lock.h"
#include "ui/page/page_manager.h"

#include <algorithm>

namespace game::page_tutorial {

using namespace engine;
using foundation::Debugger;

namespace {

// The page and the type name are copied when the button registers, but the target is a bare
// pointer, so an entry must not outlive its button.
struct RegisteredButton {
    explicit RegisteredButton(ITutorialButtonHolder& button)
        : inPage(button.PageType()), typeName(button.TypeName()), target(&button) {}
    // Compares all three fields, so two buttons of one type on one page still differ by their
    // address.
    bool operator==(const RegisteredButton&) const = default;

    ITutorialButtonHolder::T_Page inPage;
    std::string typeName;
    ITutorialButtonHolder* target;
};

struct PageTutorialState : foundation::Singleton<PageTutorialState> {
    // A handle falls empty when the object goes, for instance along with its page, so it needs no
    // clearing by hand.
    Handle<PageTutorialObject> dialogueObject;
    bool hasSetCommandList = false;
    std::vector<RegisteredButton> tutorialButtons;
};

void SetCommandListOnce() {
    constexpr int millisecondsDelay = 500;
    // Raises the flag and reads its old value in one step: the first call sees false and goes on,
    // later ones see true and return.
    if (std::exchange(PageTutorialState::Instance().hasSetCommandList, true)) return;
    dialogue::DialogueManager::SetMillisecondsDelay(millisecondsDelay);
    dialogue::DialogueManager::InitCommandList(PageCommands());
}

// None, with a warning, when it can't be shown.
Task<Handle<PageTutorialObject>> CreateOverMainPage() {
    // Held across the wait for the next frame and released on whichever return is taken.
    const ui::ScreenMultiLock lock;
    Debugger::Verbose("MainPageTutorialHelper: loading PageTutorialObject");
    co_await NextFrame();
    // Looked up after the wait, as the page may have changed or another call may have made its
    // object meanwhile. From here to the end nothing waits, so two overlapping calls can't both
    // create one.
    const MainPage* const page = ui::PageManager::CurrentPage<MainPage>();
    if (!page || MainPageTutorialHelper::DialogueObject()) {
        Debugger::Warning("MainPageTutorialHelper: the main page is not shown, or has a tutorial already");
        co_return nullptr;
    }
    const SceneObject* const made =
        page->GetScene().Assets().templates.Create("PageTutorialObject", page->Object());
    Debugger::Verbose("MainPageTutorialHelper: loading complete");
    // If the template can't be created, the stored handle becomes empty too, and the caller gives
    // up.
    co_return PageTutorialState::Instance().dialogueObject = made ? made->Get<PageTutorialObject>() : nullptr;
}

}  // namespace

Task<bool> MainPageTutorialHelper::ShowTutorial() {
    constexpr std::string_view line = "AnalyticsHelper.LogEvent : MainPageTutorial";
    if (IsClearTutorial()) co_return false;
    Console::Write(ConsoleEntry::Log, line);
    // A tutorial that fails or is cut off returns here, before the mark is set, so it can be
    // played again. The log line is then written once instead of twice.
    if (!co_await ShowTutorialDialogue("MainPageTutorialCommand")) co_return false;
    Console::Write(ConsoleEntry::Log, line);
    SetClearTutorial(true);
    co_return true;
}

Task<bool> MainPageTutorialHelper::ShowTutorialDialogue(std::string fileName) {
    SetCommandListOnce();
    const Handle<PageTutorialObject> object = co_await CreateOverMainPage();
    if (!object) co_return false;
    const bool wasPlayed = co_await object->ShowDialogue(std::move(fileName));
    // Asked again, because the object may have gone with its page during the play.
    if (object) object->Object().Destroy();
    co_return wasPlayed;
}

bool MainPageTutorialHelper::IsClearTutorial() {
    // Only 1 counts as cleared, so SetClearTutorial(false), which writes 0, lets the tutorial play
    // again.
    return Preferences::Current().GetInt(TUTORIAL_CHECK_KEY) == 1;
}

void MainPageTutorialHelper::SetClearTutorial(bool willCover) {
    Preferences::Current().SetInt(TUTORIAL_CHECK_KEY, willCover ? 1 : 0);
}

PageTutorialObject* MainPageTutorialHelper::DialogueObject() {
    return PageTutorialState::Instance().dialogueObject.Get();
}

void MainPageTutorialHelper::OnClickTutorialMask() {
    if (PageTutorialObject* const object = DialogueObject()) object->Next();
}

// -- the buttons

void MainPageTutorialHelper::RegisterAsTutorialButton(ITutorialButtonHolder& tutorialButton) {
    PageTutorialState::Instance().tutorialButtons.emplace_back(tutorialButton);
}

void MainPageTutorialHelper::UnregisterAsTutorialButton(ITutorialButtonHolder& tutorialButton) {
    std::vector<RegisteredButton>& buttons = PageTutorialState::Instance().tutorialButtons;
    // Builds a fresh entry to search for, so the button must still report the page and type name
    // it registered with. One that isn't found is ignored, and one registered twice loses only its
    // first entry.
    const auto found = std::ranges::find(buttons, RegisteredButton(tutorialButton));
    if (found != buttons.end()) buttons.erase(found);
}

std::vector<ITutorialButtonHolder*> MainPageTutorialHelper::GetTutorialButtons(
    ITutorialButtonHolder::T_Page type) {
    std::vector<ITutorialButtonHolder*> found;
    for (const RegisteredButton& button : PageTutorialState::Instance().tutorialButtons) {
        if (button.inPage == type) found.push_back(button.target);
    }
    return found;
}

ITutorialButtonHolder* MainPageTutorialHelper::GetTutorialButton(const std::string& typeName) {
    const std::vector<RegisteredButton>& buttons = PageTutorialState::Instance().tutorialButtons;
    // Searches all pages; of several buttons with the same type name, the one registered first is
    // returned.
    const auto found = std::ranges::find(buttons, typeName, &RegisteredButton::typeName);
    return found == buttons.end() ? nullptr : found->target;
}

}  // namespace game::page_tutorial
