#include "tools/editor/inspector/level_check.h"

#include "engine/core/console.h"
#include "tools/editor/level/edit_game_controller.h"
#include "tools/editor/popups/popup_utility.h"
#include "tools/play/finished_level.h"

#include <fmt/format.h>

namespace tools {

bool LevelCheck::Run(EditGameController& level) {
    try {
        // As the build will see it: an edited board doesn't keep up with where its pieces fall.
        latest = CheckFinishedLevel(*EditGameController::FromText(level.Game(), level.ToText()));
    } catch (const std::exception& error) {
        latest = {{}, {error.what()}};
    }
    if (!latest.warningMessages.empty())
        engine::Console::Write(engine::ConsoleEntry::Log,
                               fmt::format("레벨 경고: {}", fmt::join(latest.warningMessages, "\n")));
    if (latest.errorMessages.empty()) return true;
    PopupUtility::Tell("레벨 오류", fmt::format("{}", fmt::join(latest.errorMessages, "\n")));
    return false;
}

}  // namespace tools
