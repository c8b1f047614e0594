// Turns the levels that designers edit into the records that the game loads: N.txt becomes N.bytes. A level
// that does not load, or that a check finds wrong, is not built.
//
//     level_builder ASSETS OUTPUT N.txt...

#include "board/level/binary/record_serialization_manager.h"
#include "board/level/convert/still_board.h"
#include "board/level/json/json_serialization_manager.h"
#include "engine/core/files.h"
#include "engine/core/resources.h"
#include "game/board/setup/custom_game_initializer.h"
#include "tools/play/finished_level.h"

#include <algorithm>
#include <filesystem>
#include <map>

#include <fmt/format.h>

namespace {

using Path = std::filesystem::path;

// Returns false whatever the reason, so that a caller can report and give up in one statement.
// Warnings go through here too; their callers drop the result, and the build goes on.
bool Fail(const Path& file, std::string_view reason) {
    fmt::print(stderr, "{}: {}\n", file.string(), reason);
    return false;
}

// The first level with each picture.
using Pictures = std::map<std::string, Path>;

// Both pictures of a level go into the one map. try_emplace keeps the entry that is there, so a
// third level with the same picture is also reported against the first, not the second. An empty
// picture is skipped, or the levels without one would all seem alike.
void WarnOfSamePicture(const board::GameController& level, const Path& source, Pictures& pictures) {
    for (const std::string& picture : {tools::LayoutPicture(level), tools::FlowPicture(level)}) {
        if (picture.empty()) continue;
        const auto [first, isNew] = pictures.try_emplace(picture, source);
        if (!isNew) {
            Fail(source, fmt::format("warning: has the layout of {}: draw one of them anew",
                                     first->second.filename().string()));
        }
    }
}

bool Build(const std::shared_ptr<const board::IGameInitializer>& game, const Path& source, const Path& output,
           Pictures& pictures) {
    const std::optional<std::string> text = engine::ReadFile(source);
    if (!text) return Fail(source, "cannot be read");

    board::StillBoard level(game);
    const auto loaded = board::JsonSerializationManager::Load(level, *text);
    // Neither does what was left out reach the players unseen.
    if (!loaded.message.empty()) return Fail(source, loaded.message);

    // Warnings and errors are all printed before the level is refused, so that one run shows the
    // whole list.
    const board::LevelVerifyResult result = tools::CheckFinishedLevel(level);
    for (const std::string& warning : result.warningMessages)
        Fail(source, "warning: " + warning);
    for (const std::string& error : result.errorMessages)
        Fail(source, error);
    if (!result.errorMessages.empty()) return false;
    // Only a level without errors gets here, so a refused one is not named later as the first with
    // its picture.
    WarnOfSamePicture(level, source, pictures);

    // With OUTPUT "out", the source "levels/12.txt" becomes "out/12.bytes": the source's folder is
    // dropped, so two sources of the same name would share a target.
    const Path target = output / source.filename().replace_extension(".bytes");
    const std::error_code error = engine::ReplaceFile(target, board::RecordSerializationManager::Save(level));
    return error ? Fail(target, error.message()) : true;
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 4) {
        fmt::print(stderr, "usage: level_builder ASSETS OUTPUT N.txt...\n");
        return 2;
    }
    engine::Resources::SetRoot(arguments[1]);
    const auto game = std::make_shared<game::CustomGameInitializer>();

    bool isSound = true;
    Pictures pictures;
    // The &= calls Build for every argument even after a failure, so a bad level doesn't keep the
    // later ones from being built; it only turns the exit code to 1.
    for (int i = 3; i < count; ++i)
        isSound &= Build(game, arguments[i], arguments[2], pictures);
    return isSound ? 0 : 1;
}
