/*
 * Adds the testers' options to the common ones and decides what they open. OptionsOf returns a
 * table whose functions write straight into the given options while the command line is read.
 * OpenFirstScreen then reads the result once: it starts the tools, sets tutorials and progress,
 * and opens the first thing asked for, in a fixed order of preference.
 */
#include "program/dev/tester_options.h"

#include "engine/core/enum_names.h"
#include "engine/core/parse_number.h"
#include "game/board/progress/player_info.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "program/dev/launch_arguments.h"
#include "program/dev/tester_tools.h"
#include "program/program.h"
#include "tools/automation/automation_bridge.h"
#include "tools/develop/cheat_parameters_manager.h"
#include "tools/editor/page/edit_page.h"
#include "tools/editor/page/game_editor_host.h"
#include "tools/gallery/gallery.h"

namespace program {

// The functions in the table hold a reference to the options, which must outlive it. Each returns
// whether it accepts its value.
std::vector<Option> OptionsOf(TesterOptions& options) {
    // The cast picks the overload for the common options; without it the function would call
    // itself without end.
    std::vector<Option> known = OptionsOf(static_cast<Options&>(options));
    known.insert(
        known.end(),
        {
            {"--dev", "", "the testers' program, with player data of its own; so do all options below",
             [](std::string_view) { return true; }},
            {"--gallery", "[PAGE]", "the developers' pages: what the engine can show",
             [&](std::string_view page) {
                 options.galleryPage = page;
                 return true;
             }},
            {"--editor", "[FOLDER]", "the level editor, in a wide window unless a size follows",
             [&](std::string_view folder) {
                 // An empty folder is kept as an empty string, which still counts as set and so
                 // opens the editor. A relative path is made absolute here, against the folder of
                 // the moment.
                 options.editedFolder = folder.empty() ? "" : std::filesystem::absolute(folder);
                 options.UseEditorWindow();
                 return true;
             }},
            {"--edit-page", "", "the game's own editor page",
             [&](std::string_view) { return options.opensEditPage = true; }},
            {"--cleared", "NUMBER", "the player has cleared that many levels, and begins at home",
             [&](std::string_view number) {
                 options.cleared = engine::ParseNumber(number);
                 // An empty optional compares as less than 1, so it is refused just as 0 is.
                 return options.cleared >= 1;
             }},
            {"--road", "Player|StandAlone|Direct", "with all of the splash, with only its bar, or without it",
             [&](std::string_view name) {
                 return (options.road = engine::ParseEnum<game::StartRoad>(name)).has_value();
             }},
            {"--tutorials", "Once|Always|Never", "in levels; Never with --level or --cleared",
             [&](std::string_view name) {
                 return (options.tutorials = engine::ParseEnum<game::TutorialPolicy>(name)).has_value();
             }},
            {"--level", "NUMBER", "begin with that level in place of the next one",
             [&](std::string_view number) {
                 options.level = engine::ParseNumber(number);
                 return options.level >= 1;
             }},
            {"--keep-log", "", "the log tab of a driven game has the plain lines too",
             [&](std::string_view) { return options.keepsLog = true; }},
            {"--automation", "", "--drive, and the script may call the hooks for tests of the cloud save",
             [&](std::string_view) {
                 options.bridge = tools::CallEntryPoint;
                 return options.isDriven = true;
             }},
            {plainArguments, "", "RunGroup=night Levels=1-3: the solver plays unattended (docs/testing.md)",
             [&](std::string_view argument) { return ReadLaunchArgument(argument, options); }},
        });
    return known;
}

// A road that was named wins. Otherwise a plain start takes the player's road, while --level or
// --cleared shortens it: StandAlone for a person, Direct for a script.
static game::StartRoad RoadOf(const TesterOptions& options) {
    if (options.road) return *options.road;
    if (!options.level && !options.cleared) return game::StartRoad::Player;
    return options.isDriven ? game::StartRoad::Direct : game::StartRoad::StandAlone;
}

static game::TutorialPolicy TutorialsOf(const TesterOptions& options) {
    // The switch among the cheat parameters beats even --tutorials, but counts only in a testers'
    // build.
    if (options.kind == engine::BuildKind::Tester &&
        tools::CheatParametersManager::Instance().alwaysShowTutorial)
        return game::TutorialPolicy::Always;
    if (options.tutorials) return *options.tutorials;
    // The editor's page has a switch for them.
    if (options.opensEditPage) return game::TutorialPolicy::Always;
    // With --level 5 and nothing else this gives Never, and without any options Once.
    return options.level || options.cleared ? game::TutorialPolicy::Never : game::TutorialPolicy::Once;
}

void OpenFirstScreen(Program& program, const TesterOptions& options) {
    // Comes first, because TutorialsOf asks CheatParametersManager right after, and StartTools
    // creates the CheatParameters object.
    if (options.kind == engine::BuildKind::Tester) StartTools();
    game::TutorialManager::SetPolicy(TutorialsOf(options));
    // Progress is written before anything opens, so that the first screen already finds it. The
    // star count is updated after the level index, not before.
    if (options.cleared) {
        game::PlayerInfo::SetHighestClearedLevelIndex(*options.cleared);
        game::MetaManager::Instance().UpdateStarCount();
        game::MetaManager::Instance().SetHasShownMetaIconTutorial(true);
    }
    // Launch arguments go before the other choices, then gallery, editor, edit page and game.
    // After an unattended run this returns with the run already over.
    if (FollowLaunchArguments(program, options)) return;
    if (options.galleryPage)
        return program.OpenTool(
            [&program, page = *options.galleryPage] { tools::OpenGallery(program.Scene(), page); });
    if (options.editedFolder)
        return program.OpenTool([folder = *options.editedFolder] { tools::GameEditorHost::Open(folder); });
    if (options.opensEditPage)
        return program.OpenGame(game::StartRoad::Direct, tools::PlaySceneLoadHelper::OpenEditPage);
    if (!options.level) return program.OpenGame(RoadOf(options));
    // Levels count from 1 on the command line and from 0 here: --level 5 opens index 4. Without a
    // seed, -1 is passed. Index and seed are copied into the function, so it does not depend on
    // the options later.
    program.OpenGame(RoadOf(options), [&program, index = *options.level - 1,
                                       seed = options.seed.value_or(-1)] { program.OpenLevel(index, seed); });
}

}  // namespace program
