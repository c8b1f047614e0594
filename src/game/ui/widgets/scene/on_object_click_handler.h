#pragma once

#include "engine/scene/component.h"
#include "engine/scene/touch_events.h"
#include "ui/screen/interface_handle.h"

namespace game {

class IOnObjectClickListener {
public:
    virtual ~IOnObjectClickListener() = default;
    virtual void OnClickObject() = 0;
};

// Hands a click on its object to the nearest listener on or above it, mostly the popup that holds it.
class OnObjectClickHandler final : public engine::Component, public engine::ClickListener {
public:
    void OnPointerClick(const engine::PointerEvent&) override;

    void WhenStarted() override;
    void EachFrame() override;

private:
    void Tell() const;

    ui::InterfaceHandle<IOnObjectClickListener> listener;
    bool isColliderPressed = false;
};

}  // namespace game
