#pragma once

#include "game/meta/tutorials/level/tutorial_manager.h"
#include "game/startup/start_road.h"
#include "program/options.h"

#include <optional>
#include <string>
#include <vector>

namespace program {

class Program;

// What only the testers' program can be told. ./play knows these options by name, to choose the program.
struct TesterOptions : Options {
    TesterOptions() { kind = engine::BuildKind::Tester; }

    void UseEditorWindow() {
        width = 1600;
        height = 900;
    }

    std::optional<std::string> galleryPage;   // empty for the first one
    std::optional<std::string> editedFolder;  // empty for that of the last time
    bool opensEditPage = false;
    std::optional<int> level;  // counts from 1
    std::optional<game::StartRoad> road;
    std::optional<int> cleared;
    std::vector<std::string> launchArguments;
    std::optional<game::TutorialPolicy> tutorials;
};

std::vector<Option> OptionsOf(TesterOptions& options);

// The game, or what the options ask for in its place.
void OpenFirstScreen(Program& program, const TesterOptions& options);

}  // namespace program
