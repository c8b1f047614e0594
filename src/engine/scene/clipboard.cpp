/*
 * Copies and pastes through SDL while its video subsystem is running, and otherwise through a
 * string kept in the process, so that both calls also work without a window.
 */
#include "engine/scene/clipboard.h"

#include <memory>

#include <SDL.h>

namespace engine {
namespace {

bool HasSystemClipboard() {
    return SDL_WasInit(SDL_INIT_VIDEO) != 0;
}

std::string& WindowlessClipboard() {
    static std::string text;
    return text;
}

}  // namespace

std::string Clipboard::Text() {
    if (!HasSystemClipboard()) return WindowlessClipboard();
    // SDL allocates the text that it returns, so the pointer releases it with SDL_free.
    const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

bool Clipboard::SetText(const std::string& text) {
    if (HasSystemClipboard()) return SDL_SetClipboardText(text.c_str()) == 0;
    WindowlessClipboard() = text;
    return true;
}

}  // namespace engine
