#include "engine/core/console.h"

#include <cstdio>
#include <utility>

namespace engine {
namespace {
Console::Listener current;
}

void Console::Write(ConsoleEntry kind, std::string_view text) {
    static constexpr const char* markers[] = {"", "warning: ", "error: "};
    std::fprintf(stderr, "%s%.*s\n", markers[static_cast<int>(kind)], static_cast<int>(text.size()),
                 text.data());
    if (current) current(kind, text);
}

Console::Listener Console::SetListener(Listener listener) {
    return std::exchange(current, std::move(listener));
}

}  // namespace engine
