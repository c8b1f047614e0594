#pragma once

#include <string>
#include <string_view>

namespace foundation {

enum class DebugColor { Cyan, Lime, Yellow, White, Orange, Purple, Red };

// Lines for developers: they go to the console whatever the loggers' levels, coloured where it is a terminal.
class ColoredDebug {
public:
    static void Log(std::string_view message, DebugColor color);

    // A line that sets each entry apart from the rest of the console. Both settings are kept on the device.
    static bool EnablePrefix();
    static void SetEnablePrefix(bool enabled);
    static std::string Prefix();
    static void SetPrefix(const std::string& line);
};

}  // namespace foundation
