#pragma once

#include <string>
#include <string_view>

// The keys that edit a text stand in Input::TypedText as these characters, each at its place among the rest.

namespace engine::typing {

inline constexpr char backspace = '\b', enter = '\n';
inline constexpr char lineBreak = '\v';  // in a pasted text: it ends no input
inline constexpr char erase = '\x7f';
inline constexpr char left = '\x11', right = '\x12', up = '\x13', down = '\x14', home = '\x15', end = '\x16';

// What a key types beside the text that the system reports; mostly nothing.
std::string ByKey(std::string_view key);
// Whatever the clipboard holds, it presses no keys.
std::string ByPasting(std::string_view text);

}  // namespace engine::typing
