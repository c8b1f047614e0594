#pragma once

#include "engine/scene/component.h"
#include "ui/screen/handler.h"

#include <string>
#include <vector>

namespace ui {

// A view that a page switches on above its content, such as the bars of coins and hearts. It is on or off:
// without a stack, an animation or a lock. All four hooks are called while its object is switched on.
class OverlayHandler : public engine::Component, public IHandler {
public:
    void OnWillEnter(const AnyValue&) override {}
    void OnDidEnter(const AnyValue&) override {}
    void OnWillLeave() override {}
    void OnDidLeave() override {}
};

// Knows the overlays by name. An unknown name is reported and changes nothing.
class OverlayManager {
public:
    // One that is on already hears nothing.
    static void Show(const std::string& name, const AnyValue& param = {});
    static void Close(const std::string& name);
    // Its own switch, whatever its parents'.
    static bool IsActive(const std::string& name);

    static void Add(const std::string& name, OverlayHandler& overlay);
    static void Remove(const std::string& name);
};

// Hides the overlays below its object, and registers them under the names of their objects for as long as it
// exists. Its scene begins without the popups of the scene before.
class OverlayParent final : public engine::Component {
public:
    void WhenCreated() override;
    void WhenDestroyed() override;

private:
    struct Entry {
        std::string name;
        const OverlayHandler* overlay;
    };

    std::vector<Entry> overlays;
};

}  // namespace ui
