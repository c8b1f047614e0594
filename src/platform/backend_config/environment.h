#pragma once

#include <string>
#include <string_view>

namespace platform {

// Which set of servers a build talks to.
enum class Environment { Staging, Production, Development };

// The names in "tarnix.configuration", which also end some preference keys.
class EnvironmentsString {
public:
    // Empty for a value that is no environment.
    static std::string From(Environment environment);
    // The letters' case counts. An unknown name gives Staging.
    static Environment ToEnv(std::string_view name);
};

}  // namespace platform
