#pragma once

#include "engine/core/listeners.h"

#include <string_view>

namespace engine {

enum class ConsoleEntry { Log, Warning, Error };

// The engine's console: entries go to standard error, and to whoever listens. Any thread may write; the
// listeners are called on it.
class Console {
public:
    using Listener = Listeners<ConsoleEntry, std::string_view>::Listener;

    static void Write(ConsoleEntry kind, std::string_view text);
    static Subscription Listen(Listener listener);

    // While it is off, entries go nowhere.
    static bool IsEnabled();
    static void SetEnabled(bool enabled);
    // Entries of such a kind get through even while it is off.
    static void SetAlwaysShown(ConsoleEntry kind, bool shown);
    // Whether entries of that kind are followed by the calls that led to them.
    static void SetStackTraceShown(ConsoleEntry kind, bool shown);
};

}  // namespace engine
