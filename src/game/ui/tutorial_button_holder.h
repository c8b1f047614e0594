#pragma once

#include <functional>
#include <string>

namespace engine {
class LayoutRect;
}

namespace game {

// A button that a page's tutorial may light and press, once it is registered with MainPageTutorialHelper.
class ITutorialButtonHolder {
public:
    enum class T_Page { NONE, MAIN };

    virtual ~ITutorialButtonHolder() = default;

    virtual T_Page PageType() const = 0;
    // What tutorials know it by.
    virtual std::string TypeName() const = 0;
    // The id of its own tweens.
    virtual long InstanceID() const = 0;
    virtual engine::LayoutRect& ButtonTransform() const = 0;
    // Presses it. May be empty.
    virtual std::function<void()> OnClickTutorialButton() = 0;
};

}  // namespace game
