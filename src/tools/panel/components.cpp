/*
 * Makes the panel's component classes known to the engine by name, in one call that the program
 * has to make itself.
 */
#include "tools/panel/components.h"

#include "engine/scene/template_library.h"
#include "tools/panel/cheat_view.h"
#include "tools/panel/gesture_detectors.h"
#include "tools/panel/tinkerdeck_elements.h"
#include "tools/panel/tinkerdeck_object.h"
#include "tools/panel/tinkerdeck_tab_view.h"

namespace tools {

// Each string repeats the name of its class, and the compiler doesn't check that the two agree. A
// new component needs its own line here, and a renamed class needs its string looked at too.
void RegisterPanelComponents() {
    using engine::RegisterComponent;
    RegisterComponent<CheatView>("CheatView");
    RegisterComponent<MultiTouchGestureDetector>("MultiTouchGestureDetector");
    RegisterComponent<RightClickGestureDetector>("RightClickGestureDetector");
    RegisterComponent<TinkerdeckButton>("TinkerdeckButton");
    RegisterComponent<TinkerdeckInputField>("TinkerdeckInputField");
    RegisterComponent<TinkerdeckLabel>("TinkerdeckLabel");
    RegisterComponent<TinkerdeckObject>("TinkerdeckObject");
    RegisterComponent<TinkerdeckSliderField>("TinkerdeckSliderField");
    RegisterComponent<TinkerdeckTabView>("TinkerdeckTabView");
    RegisterComponent<TinkerdeckToggle>("TinkerdeckToggle");
    RegisterComponent<ToggleActivator>("ToggleActivator");
}

}  // namespace tools
