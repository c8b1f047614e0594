#pragma once

#include <string>

namespace engine {

// The system's clipboard. A game without a window has one of its own.
class Clipboard {
public:
    static std::string Text();
    // False when the system has refused it.
    static bool SetText(const std::string& text);
};

}  // namespace engine
