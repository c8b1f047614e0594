/*
 * Loads levels and plays them for a few moves with no screen. An edited level goes from JSON text
 * to a board, through the layout check and on as a binary record, so both kinds of input end in
 * PlayLevelRecord. Whatever fails to load or breaks the layout rules is simply left, since
 * refusing it is a proper answer.
 */
#include "support/levels.h"

#include "board/level/binary/record_serialization_manager.h"
#include "board/level/convert/still_board.h"
#include "board/level/json/json_serialization_manager.h"
#include "board/model/controller/headless_play.h"
#include "board/model/controller/instant_view.h"
#include "engine/core/files.h"
#include "engine/core/frame_loop.h"
#include "game/board/setup/custom_game_initializer.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "support/edits.h"
#include "support/folders.h"
#include "tools/play/finished_level.h"

#include <fmt/format.h>

namespace fuzz {
namespace {

std::shared_ptr<const game::CustomGameInitializer> Rules() {
    static const auto rules = std::make_shared<const game::CustomGameInitializer>();
    return rules;
}

// From 1 on, for as long as there are any.
std::vector<std::string> NumberedFiles(const std::filesystem::path& folder, std::string_view extension) {
    std::vector<std::string> files;
    // The first gap ends it: with 1, 2 and 4 there, only two files are read.
    while (auto file = engine::ReadFile(folder / fmt::format("{}{}", files.size() + 1, extension)))
        files.push_back(std::move(*file));
    return files;
}

}  // namespace

engine::JsonValue LevelTexts() {
    engine::JsonValue levels;
    // They are stored as texts, and an edit's path leads on into the JSON they hold.
    for (int number = 0; std::string & text : NumberedFiles(SourceFolder() / "assets" / "levels", ".txt"))
        levels.Set(fmt::format("level {}", ++number), std::move(text));
    return levels;
}

void PlayEditedLevel(std::string_view input) {
    static const engine::JsonValue levels = LevelTexts();
    Edits edits = Edits::Parse(input);
    // Parse lets no edit through without a place, so at[0] exists.
    const std::string place = edits.list.empty() ? "level 1" : edits.list[0].at[0];
    // What fits one level mostly fits another.
    for (Edit& edit : edits.list)
        edit.at[0] = place;

    board::StillBoard level(Rules());
    if (board::JsonSerializationManager::Load(level, AsText(edits.Apply(place, levels[place]))).HasError())
        return;
    // Saving takes the edited level through the record writer as well as the reader.
    if (tools::CheckLayout(level).errorMessages.empty())
        PlayLevelRecord(board::RecordSerializationManager::Save(level));
}

std::vector<std::string> LevelRecords() {
    return NumberedFiles(BuildFolder() / "assets" / "levels", ".bytes");
}

void PlayLevelRecord(std::string_view bytes) {
    constexpr int moves = 6;
    engine::FrameLoop loop{engine::MakeVirtualClock()};
    board::InstantView view;
    game::CustomPlayGameController controller(Rules(), {.view = &view, .seed = 1}, 0);
    if (board::RecordSerializationManager::Load(controller, bytes).HasError()) return;
    board::HeadlessPlay play(controller);
    if (!play.Start()) return;
    for (int move = 0; move < moves && !play.HasEnded(); ++move) {
        // With no move to suggest, or a tap refused, the play ends early. Only the first tile of
        // the hint is tapped.
        const board::InteractionPtr hint = controller.GetBestInteraction();
        if (!hint || !play.Tap(*hint->InputTiles()[0])) return;
    }
}

}  // namespace fuzz
