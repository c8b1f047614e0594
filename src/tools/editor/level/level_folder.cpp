/*
 * Finds the numbered levels in a folder and rewrites their author over a range. Nothing is cached,
 * so each call asks the disk again.
 */
#include "tools/editor/level/level_folder.h"

#include "board/model/rules/editor_logger.h"
#include "engine/core/console.h"
#include "engine/core/parse_number.h"
#include "tools/editor/level/edit_game_controller.h"

#include <algorithm>

#include <fmt/format.h>

namespace tools {

std::set<int> LevelFolder::Levels() const {
    std::set<int> levels;
    std::error_code unreadable;
    // A missing folder gives an empty range through the error code, and so an empty set.
    for (const auto& entry : std::filesystem::directory_iterator(LevelFile::FolderOf(path), unreadable)) {
        const std::optional<int> level = engine::ParseNumber(entry.path().stem().string());
        // The whole name must match too: 7.json has the stem 7, but the file of level 7 is 7.txt.
        if (level && *level > 0 && entry.path().filename() == FileOf(*level).filename())
            levels.insert(*level);
    }
    return levels;
}

int LevelFolder::FindEmptyIndex(int above) const {
    int index = above + 1;
    // With files 1, 2 and 4, asking above 1 tries 2 and gives 3.
    while (Has(index))
        ++index;
    return index;
}

std::string LevelFolder::ChangeAuthors(const std::shared_ptr<const board::IGameInitializer>& game, int first,
                                       int last, const std::string& author) const {
    const std::set<int> levels = Levels();
    // The range is cut at the highest level present, so asking for 1 to 9999 in a folder that ends
    // at 120 doesn't log thousands of missing levels.
    const int end = levels.empty() ? 0 : std::min(last, *levels.rbegin());
    int changed = 0;
    std::string refused;
    for (int index = first; index <= end; ++index) {
        if (!levels.contains(index)) {
            board::EditorLogger::LogError(fmt::format("Level Not Found: {0}", index));
            continue;
        }
        try {
            // Loaded without `leftOut`, so a file with items the game doesn't know is refused;
            // saving it would drop them.
            const auto level = LevelFile::LoadLevelFromJsonFile(game, FileOf(index));
            const std::string before = level->Author();
            level->SetAuthor(author);
            LevelFile::SaveLevelToJsonFile(*level, FileOf(index));
            engine::Console::Write(
                engine::ConsoleEntry::Log,
                fmt::format("<color=lime>Author Changed: {0}, {1} to {2}</color>", index, before, author));
            ++changed;
        } catch (const std::exception& error) {
            // Each level has its own try, so one failure goes into the report and the loop carries
            // on.
            refused += fmt::format("\nLevel {} stays as it is: {}", index, error.what());
        }
    }
    return fmt::format("Levels that name \"{}\" now: {}.{}", author, changed, refused);
}

}  // namespace tools
