#include "game/board/storage/serialize_helper.h"

#include "engine/core/console.h"
#include "engine/core/stack_trace.h"

#include <fmt/format.h>

namespace game {

void SerializeHelper::ReportUnwritten(const std::exception& error, const std::type_info& type) {
    engine::Console::Write(engine::ConsoleEntry::Error,
                           fmt::format("Json Serialize Error!!: {}, {}", error.what(), engine::NameOf(type)));
}

void SerializeHelper::ReportUnread(const std::exception& error, std::string_view text) {
    engine::Console::Write(engine::ConsoleEntry::Error,
                           fmt::format("Json Deserialize Error!!: {}, {}", error.what(), text));
}

}  // namespace game
