#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace engine {

enum class ConsoleEntry { Log, Warning, Error };

// The engine's console: entries go to standard error, and to whoever listens.
class Console {
public:
    using Listener = std::function<void(ConsoleEntry, std::string_view)>;

    static void Write(ConsoleEntry kind, std::string_view text);
    // Replaces the listener (none: an empty one) and returns the one before.
    static Listener SetListener(Listener listener);
};

}  // namespace engine
