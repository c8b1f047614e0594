/*
 * Switches the parts of a tab on in two stages, canvases before it comes into view and touches and
 * scroll views once it has settled, and switches both off together. Initialize may run again: it
 * restores what the former lists had switched off, gathers new lists and leaves the tab unloaded.
 */
#include "ui/tabs/tab.h"

#include "engine/core/console.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/scroll_view.h"
#include "ui/tabs/tab_swiper.h"

namespace ui {

using namespace engine;

void Tab::Initialize(TabSwiper& swiper) {
    parentTabSwiper = swiper;
    // What was switched off with the former lists may be missing from the new ones.
    ToggleComponents(std::exchange(onWillLoadComponents, {}), Switch::On);
    ToggleComponents(std::exchange(onDidLoadComponents, {}), Switch::On);
    InitOnWillLoadComponents();
    InitOnDidLoadComponents();
    // The qualified call keeps to this class, so an override of OnDidUnload does not run for a tab
    // that was never loaded.
    Tab::OnDidUnload();
}

void Tab::InitOnWillLoadComponents() {
    Object().GetOrAdd<Canvas>();
    AddLoadComponents<Canvas>(onWillLoadComponents);
}

void Tab::InitOnDidLoadComponents() {
    // Only the tab's own GroupOpacity is listed, whereas canvases and scroll views are also taken
    // from the objects below.
    onDidLoadComponents.emplace_back(Object().GetOrAdd<GroupOpacity>());
    AddLoadComponents<ScrollView>(onDidLoadComponents);
}

void Tab::OnWillLoad() {
    ToggleComponents(onWillLoadComponents, Switch::On);
}

Task<bool> Tab::OnDidLoad() {
    ToggleComponents(onDidLoadComponents, Switch::On);
    co_return true;
}

void Tab::OnDidUnload() {
    ToggleComponents(onWillLoadComponents, Switch::Off);
    ToggleComponents(onDidLoadComponents, Switch::Off);
}

// Takes the list by value, so the loop stays valid if an override of ToggleComponent changes the
// member lists.
void Tab::ToggleComponents(LoadComponents components, Switch active) {
    for (const Handle<Component>& component : components) {
        if (component) ToggleComponent(*component, active);
    }
}

void Tab::ToggleComponent(Component& component, Switch active) {
    if (auto* group = dynamic_cast<GroupOpacity*>(&component)) {
        group->SetTouchable(active == Switch::On);
    } else if (dynamic_cast<LayoutRect*>(&component)) {
        Console::Write(ConsoleEntry::Error, "ToggleComponent: LayoutRect is not supported");
    } else {
        component.SetEnabled(active == Switch::On);
    }
}

bool Tab::IsSwitchedOnInTab(const SceneObject& object) const {
    // Climbs until it reaches the tab's object, whose own switch is not looked at. The object has
    // to be the tab's or one below it, or the climb would run past the topmost parent.
    return &object == &Object() || (object.IsSwitchedOn() && IsSwitchedOnInTab(*object.Parent()));
}

}  // namespace ui
