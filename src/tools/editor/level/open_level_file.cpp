/*
 * Saves a level to its file and remembers the text last read or written there, so that a save
 * notices when the file has changed on disk.
 */
#include "tools/editor/level/open_level_file.h"

#include "engine/core/files.h"
#include "tools/editor/level/edit_game_controller.h"
#include "tools/editor/level/level_file.h"

#include <stdexcept>
#include <utility>

#include <fmt/format.h>

namespace tools {

OpenLevelFile::OpenLevelFile(std::filesystem::path file)
    : path(std::move(file)), lastSeen(engine::ReadFile(path)) {}

std::string OpenLevelFile::Name() const {
    std::error_code unreachable;
    const std::filesystem::path real = std::filesystem::weakly_canonical(path, unreachable);
    return (unreachable ? path : real).string();
}

std::string OpenLevelFile::ShortName() const {
    const std::filesystem::path whole = Name();
    // For a file .../set/12.txt this gives set/12.txt.
    return (whole.parent_path().filename() / whole.filename()).string();
}

void OpenLevelFile::Save(EditGameController& level) {
    std::optional<std::string> present = engine::ReadFile(path);
    // The present text is remembered before the comparison, so the first save throws and the next
    // one passes unless the file has changed again. A file that is gone raises no objection.
    if (present && std::exchange(lastSeen, present) != present)
        throw std::runtime_error(
            fmt::format("{}\nhas changed since the level was opened. Save again to replace it.", Name()));
    std::string text = level.ToText();
    LevelFile::SaveLevelData(text, path);
    // Reached only after the write has succeeded.
    lastSeen = std::move(text);
}

}  // namespace tools
