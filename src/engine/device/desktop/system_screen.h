#pragma once

#include "engine/graphics/sprite.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {

class SceneObject;

// A dialog floats in the middle, a sheet stands on the lower edge, another app takes the whole screen.
enum class SystemLook { Dialog, Sheet, App };

enum class SystemItemLook { Text, Value, Link, Key, Choice, Picture };

// One thing in a row of a system screen. With an action it can be pressed.
struct SystemItem {
    SystemItemLook look = SystemItemLook::Text;
    std::string text;
    std::function<void()> action{};
    std::string name{};  // to press it by, where the text doesn't tell it from others
    SpriteRef picture{};

    const std::string& Name() const { return name.empty() ? text : name; }
    // Links and keys leave their screen open.
    bool Closes() const { return look != SystemItemLook::Link && look != SystemItemLook::Key; }
};

struct SystemButton {
    std::string text;
    std::function<void()> action = [] {};  // none: it is greyed out
};

// What a screen of the phone's system says and offers. How it looks is up to whoever draws it.
struct SystemScreen {
    std::string name;  // "Alert"
    SystemLook look = SystemLook::Dialog;
    std::string title{};
    std::string message{};
    std::vector<std::vector<SystemItem>> rows{};
    std::vector<SystemButton> buttons{};  // each closes the screen; the main one last
    std::function<void()> onBack{};       // none: the back key doesn't close it
    // For one that has a look of its own: builds it below the object, and reports presses by name.
    std::function<void(SceneObject&, const std::function<void(const std::string&)>&)> build{};
};

}  // namespace engine
