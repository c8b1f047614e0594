#pragma once

#include <string_view>

namespace ui {

// What a tap sounds like. Every button sounds by itself ("sound" in its template): this is for what takes
// taps and is no button, and for keys that stand in for one. Of two in one moment only one is heard.
void PlayClick(std::string_view sound = "button_click");

}  // namespace ui
