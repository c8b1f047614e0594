#include "foundation/diagnostics/colored_debug.h"

#include "engine/core/console.h"
#include "engine/core/preferences.h"

#include <array>

#include <fmt/color.h>
#include <unistd.h>

namespace foundation {
namespace {

constexpr const char* enablePrefixKey = "ColoredDebug_EnablePrefix";
constexpr const char* prefixKey = "ColoredDebug_Prefix";
constexpr const char* defaultPrefix = "#####################";

std::string Paint(std::string_view message, DebugColor color) {
    static constexpr std::array<uint32_t, 7> codes{0x00FFFF, 0x00FF22, 0xFFFF00, 0xFFFFFF,
                                                   0xFAD656, 0xC99BFF, 0xD77265};
    static const bool isTerminal = isatty(STDERR_FILENO) != 0;
    if (!isTerminal) return std::string(message);
    return fmt::format(fmt::fg(fmt::rgb(codes.at(static_cast<size_t>(color)))), "{}", message);
}

}  // namespace

void ColoredDebug::Log(std::string_view message, DebugColor color) {
    using engine::Console, engine::ConsoleEntry;
    if (engine::Preferences::HasCurrent() && EnablePrefix()) Console::Write(ConsoleEntry::Log, Prefix());
    Console::Write(ConsoleEntry::Log, Paint(message, color));
}

bool ColoredDebug::EnablePrefix() {
    return engine::Preferences::Current().GetInt(enablePrefixKey) == 1;
}

void ColoredDebug::SetEnablePrefix(bool enabled) {
    engine::Preferences::Current().SetInt(enablePrefixKey, enabled ? 1 : 0);
}

std::string ColoredDebug::Prefix() {
    return engine::Preferences::Current().GetString(prefixKey, defaultPrefix);
}

void ColoredDebug::SetPrefix(const std::string& line) {
    engine::Preferences::Current().SetString(prefixKey, line);
}

}  // namespace foundation
