#pragma once

#include "support/player.h"

#include <string>
#include <string_view>
#include <vector>

namespace fuzz {

// One start of the game in the life of one player, and what he does then.
struct Chapter {
    bool IsAbout(std::string_view place) const;

    std::string name;
    std::string date;
    // The beginnings of the places that are edited. Each is met, or the chapter has fallen behind the game.
    std::vector<std::string> places;
    void (*play)(Player& player);
    void (*prepare)(backend::Backend& servers) = nullptr;
    std::vector<std::string> arguments{};
};

// In their order.
const std::vector<Chapter>& Chapters();
const Chapter& ChapterNamed(std::string_view name);

}  // namespace fuzz
