/*
 * Ties a tab's toggle to the view it stands for. Init gives a pooled tab its title, view and
 * group, and from then on a change of the toggle passes through ToggleActivator to the view's
 * active state. LeaveGroup undoes the tie to the group before the tab is reused.
 */
#include "tools/panel/tinkerdeck_tab_view.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/toggle.h"

namespace tools {

void ToggleActivator::OnValueChanged(bool isOn) {
    if (activationObject) activationObject->SetActive(isOn);
}

void ToggleActivator::WhenCreated() {
    engine::Toggle& toggle = *Object().Get<engine::Toggle>();
    following = toggle.OnChange([this](bool isOn) { OnValueChanged(isOn); });
    // Applies the present state by hand, since the subscription reports just later changes.
    OnValueChanged(toggle.IsOn());
}

void TinkerdeckTabView::Init(const std::string& title, engine::SceneObject& activatorTarget,
                             engine::ToggleGroup& toggleGroup, bool isOn) {
    Object().SetName(title);
    titleText->SetText(title);
    // Set before the toggle, so that a change made by SetOn reaches the new view and not the one
    // from the last use.
    toggleActivator->activationObject = activatorTarget;
    toggle->SetGroup(&toggleGroup);
    toggle->SetOn(isOn);
    Object().SetLocalScale(1);
}

void TinkerdeckTabView::Select() {
    toggle->SetOn(true);
}

void TinkerdeckTabView::LeaveGroup() {
    // Turned off first, while the activator still points to the view, so that the view is hidden
    // too.
    toggle->SetOn(false);
    toggle->SetGroup(nullptr);
}

void TinkerdeckTabView::Describe(engine::Fields& fields) {
    fields.Add("titleText", titleText).Add("toggleActivator", toggleActivator).Add("toggle", toggle);
}

}  // namespace tools
