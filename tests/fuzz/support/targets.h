#pragma once

#include "engine/core/json/json_value.h"

#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace fuzz {

// What is wrong although nothing has crashed: a loss, a screen that takes no input.
struct Finding : std::runtime_error {
    using runtime_error::runtime_error;
};

// One way by which a stranger's bytes get into the game.
struct Target {
    std::string name;
    // Whatever it throws is a finding.
    std::function<void(std::string_view input)> run;
    // Made by the real game and the real back end.
    std::function<std::vector<std::string>()> seeds;
    // With one, an input is no file but Edits of the places in it.
    std::function<engine::JsonValue()> sample{};
};

const std::vector<Target>& Targets();

}  // namespace fuzz
