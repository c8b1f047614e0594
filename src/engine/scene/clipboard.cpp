#include "engine/scene/clipboard.h"

#include <SDL.h>

#include <memory>

namespace engine {

std::string Clipboard::Text() {
    const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

bool Clipboard::SetText(const std::string& text) {
    return SDL_SetClipboardText(text.c_str()) == 0;
}

}  // namespace engine
