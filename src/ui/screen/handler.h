#pragma once

#include "ui/screen/any_value.h"

namespace ui {

// What pages and popups hear when they come and go. A hook that fails is logged, and the change goes on.
class IHandler {
public:
    virtual ~IHandler() = default;

    // It is shown, and its animation is about to begin: the time to fill it.
    virtual void OnWillEnter(const AnyValue& param) = 0;
    // The animation has ended. The change still runs, so no other can be started from here.
    virtual void OnDidEnter(const AnyValue& param) = 0;
    virtual void OnWillLeave() = 0;
    // The animation has ended, and it is about to be hidden.
    virtual void OnDidLeave() = 0;
};

}  // namespace ui
