#pragma once

#include <functional>
#include <string>
#include <vector>

namespace tools {

enum class HotKeyRepeat { OncePerPress, Continuous };

// Keys have the names of engine::Input.
struct HotKeyBinding {
    // Its line in the list of hot keys.
    std::string ToString() const;

    std::string comment;
    std::string keyCode;
    std::vector<std::string> subKeyCodes;  // all held when the key goes down
    std::function<void()> method;
    HotKeyRepeat repeat = HotKeyRepeat::OncePerPress;
};

using HotKeyBindings = std::vector<HotKeyBinding>;

// A page or popup that derives from this has its hot keys for as long as it is shown.
class IHotKeyOwner {
public:
    virtual ~IHotKeyOwner() = default;
    virtual HotKeyBindings HotKeys() = 0;
};

}  // namespace tools
