#pragma once

#include "engine/core/console.h"

#include <utility>

#include <fmt/format.h>

// Bundles are opened before the loggers are set up, so they write to the engine's console.
namespace resources::BundleLog {

template <typename... Arguments>
void Note(fmt::format_string<Arguments...> text, Arguments&&... arguments) {
    engine::Console::Write(engine::ConsoleEntry::Log,
                           fmt::format(text, std::forward<Arguments>(arguments)...));
}

template <typename... Arguments>
void Error(fmt::format_string<Arguments...> text, Arguments&&... arguments) {
    engine::Console::Write(engine::ConsoleEntry::Error,
                           fmt::format(text, std::forward<Arguments>(arguments)...));
}

}  // namespace resources::BundleLog
