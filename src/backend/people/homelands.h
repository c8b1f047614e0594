#pragma once

#include <span>
#include <string_view>
#include <vector>

namespace backend {

// A country of the made-up people, and what they and their teams are called there.
struct Homeland {
    std::string_view country;
    std::vector<std::string_view> names;
    // A team's name is one of each.
    std::vector<std::string_view> teamBeginnings;
    std::vector<std::string_view> teamEndings;
    std::vector<std::string_view> mottoes;
};

std::span<const Homeland> Homelands();

}  // namespace backend
