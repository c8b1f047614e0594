#pragma once

#include <span>
#include <string_view>

// What the made-up teammates say.

namespace backend {

std::span<const std::string_view> Greetings();
// To whatever a player has written.
std::span<const std::string_view> Replies();
std::span<const std::string_view> SmallTalk();

}  // namespace backend
