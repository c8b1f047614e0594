#include "engine/scene/typing.h"

#include <utility>

namespace engine::typing {

std::string ByKey(std::string_view key) {
    static constexpr std::pair<std::string_view, char> keys[]{{"Backspace", backspace},
                                                              {"Return", enter},
                                                              {"Keypad Enter", enter},
                                                              {"Delete", erase},
                                                              {"Left", left},
                                                              {"Right", right},
                                                              {"Up", up},
                                                              {"Down", down},
                                                              {"Home", home},
                                                              {"End", end}};
    for (const auto& [name, typed] : keys) {
        if (name == key) return {typed};
    }
    return {};
}

std::string ByPasting(std::string_view text) {
    std::string typed;
    for (const char byte : text) {
        if (byte == '\n') typed += lineBreak;
        if (byte == '\t') typed += ' ';
        if (static_cast<unsigned char>(byte) >= ' ' && byte != erase) typed += byte;
    }
    return typed;
}

}  // namespace engine::typing
