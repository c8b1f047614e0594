/*
 * Starts the program for a test and offers shortcuts for pressing, awaiting popups and saving
 * pictures. The start joins default, environment and test options, lets the test prepare the
 * program, opens the first screen and, where the first prompts are skipped outside the gallery,
 * drives on until a page is there.
 */
#include "support/driven_game.h"

#include "engine/core/application.h"
#include "engine/core/encoding/utf8.h"
#include "program/dev/tester_options.h"
#include "support/folders.h"
#include "ui/page/page_manager.h"
#include "ui/popup/popup_manager.h"

#include <algorithm>
#include <cstdlib>
#include <stdexcept>

namespace program {
namespace {

std::unique_ptr<Program> Start(const std::vector<std::string>& given,
                               const DrivenGame::Preparation& prepare) {
    // The fixed seed and date make runs repeatable unless a test chooses its own.
    std::vector<std::string> arguments{"--drive", "--seed", "7", "--date", "2026-12-26T12:00:00"};
    // Before the test's own, which overrule them.
    if (const char* const forAll = std::getenv("DRIVEN_OPTIONS")) {
        for (const std::string_view word : engine::Split(forAll, ' '))
            if (!word.empty()) arguments.emplace_back(word);
    }
    arguments.insert(arguments.end(), given.begin(), given.end());
    TesterOptions options;
    options.tutorials = game::TutorialPolicy::Never;
    if (const auto mistake = ReadOptions(arguments, OptionsOf(options)))
        throw std::invalid_argument(*mistake);
    // As ./play chooses.
    Options playersOptions;
    // Arguments that a player may not give, such as --level, make this reading fail, and the
    // tester's kind then stays.
    if (!ReadOptions(arguments, OptionsOf(playersOptions))) options.kind = playersOptions.kind;

    auto started = std::make_unique<Program>(options);
    // Comes before the first screen, so a test can still arrange what that screen will meet.
    if (prepare) prepare(*started);
    OpenFirstScreen(*started, options);
    if (options.SkipsFirstPrompts() && !options.galleryPage) {
        // A pause ends the wait too, since a paused game need not reach a page.
        const auto hasBegun = [] {
            return ui::PageManager::CurrentPage() || engine::Application::IsPaused();
        };
        Driver(*started).WaitUntil(hasBegun);
    }
    return started;
}

}  // namespace

DrivenGame::DrivenGame(const std::vector<std::string>& arguments, const Preparation& prepare)
    : DrivenGame(Start(arguments, prepare)) {}

std::string DrivenGame::TopPopup() {
    const ui::IPopupHandler* const top = ui::PopupManager::CurrentPopup();
    return top ? top->GetName() : "";
}

void DrivenGame::PressAndWait(std::string_view button, double seconds) {
    Press(button);
    Wait(seconds);
}

void DrivenGame::AwaitPopup(const std::string& name) {
    // Being on top is not enough: the popups must have stopped changing and the lock be gone, so
    // that the test can press at once.
    if (WaitUntil([&] { return TopPopup() == name && !ui::PopupManager::IsChanging() && !Look().locked; }))
        return;
    throw DriveError("waited in vain for " + name + ", and found [" + TopPopup() + "]");
}

void DrivenGame::SaveScreen(std::string_view name) {
    Picture(BuildFolder() / "screens" / (std::string(name) + ".png"));
}

}  // namespace program
