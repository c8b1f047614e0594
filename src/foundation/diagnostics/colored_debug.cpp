#include "foundation/diagnostics/colored_debug.h"

#include "engine/core/console.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"

#include <array>
#include <charconv>

#include <fmt/color.h>
#include <unistd.h>

namespace foundation {
namespace {

constexpr const char* enablePrefixKey = "ColoredDebug_EnablePrefix";
constexpr const char* prefixKey = "ColoredDebug_Prefix";
constexpr const char* defaultPrefix = "#####################";

struct LogFixes : Singleton<LogFixes> {
    std::string prefix, postfix;
};

std::string Paint(std::string_view message, std::string_view colorCode) {
    static const bool isTerminal = isatty(STDERR_FILENO) != 0;
    uint32_t color = 0;
    const auto read = std::from_chars(colorCode.data(), colorCode.data() + colorCode.size(), color, 16);
    if (!isTerminal || read.ec != std::errc()) return std::string(message);
    return fmt::format(fmt::fg(fmt::rgb(color)), "{}", message);
}

}  // namespace

void ColoredDebug::Log(std::string_view message, DebugColor color) {
    Log(message, GetHtmlColorCode(color));
}

void ColoredDebug::Log(std::string_view message, std::string_view colorCode) {
    using engine::Console, engine::ConsoleEntry;
    if (engine::Preferences::HasCurrent() && EnablePrefix()) Console::Write(ConsoleEntry::Log, Prefix());
    Console::Write(ConsoleEntry::Log, Paint(message, colorCode));
}

std::string_view ColoredDebug::GetHtmlColorCode(DebugColor color) {
    static constexpr std::array codes{"00FFFF", "00FF22", "FFFF00", "FFFFFF", "FAD656", "C99BFF", "D77265"};
    if (static_cast<size_t>(color) < codes.size()) return codes[static_cast<size_t>(color)];
    Debugger::Warning(fmt::format("GetHtmlColorCode: color {} is out of range", static_cast<int>(color)));
    return "";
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

const std::string& GlobalLogWrapper::Prefix() {
    return LogFixes::Instance().prefix;
}

void GlobalLogWrapper::SetPrefix(std::string prefix) {
    LogFixes::Instance().prefix = std::move(prefix);
}

const std::string& GlobalLogWrapper::Postfix() {
    return LogFixes::Instance().postfix;
}

void GlobalLogWrapper::SetPostfix(std::string postfix) {
    LogFixes::Instance().postfix = std::move(postfix);
}

void GlobalLogWrapper::Reset() {
    SetPrefix("");
    SetPostfix("");
}

}  // namespace foundation
