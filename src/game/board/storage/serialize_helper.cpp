/*
 * Writes what goes wrong with a stored record to the console.
 */
#include "game/board/storage/serialize_helper.h"

#include "engine/core/console.h"

namespace game {

void ReportRecordJsonError(std::string_view message) {
    engine::Console::Write(engine::ConsoleEntry::Error, message);
}

}  // namespace game
