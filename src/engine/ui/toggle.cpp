/*
 * Keeps on/off controls and, within a group, at most one of them on as they are switched. A click
 * goes through SetOn, which finds the rival, changes both silently and then tells both; Turn alone
 * sets the flag and the mark.
 */
#include "engine/ui/toggle.h"

#include "engine/scene/fields.h"

#include <algorithm>

namespace engine {

Toggle* ToggleGroup::Chosen() const {
    const auto found =
        std::ranges::find_if(members, [](const auto& member) { return member && member->IsOn(); });
    return found == members.end() ? nullptr : found->Get();
}

void ToggleGroup::Describe(Fields& fields) {
    fields.Add("allowsNone", allowsNone);
}

void Toggle::WhenCreated() {
    Selectable::WhenCreated();
    if (firstGroup) SetGroup(firstGroup);
    Turn(isOn);
}

void Toggle::SetOn(bool on) {
    if (on == isOn) return;
    // Found before the change, since afterwards the group no longer shows who was on. Both are
    // told once both have their new values.
    Toggle* const rival = on ? Rival() : nullptr;
    SetOnSilently(on);
    if (rival) rival->Tell();
    Tell();
}

void Toggle::SetOnSilently(bool on) {
    if (Toggle* rival = on ? Rival() : nullptr) rival->Turn(false);
    Turn(on);
}

void Toggle::SetMark(SceneObject* shownWhileOn) {
    mark = shownWhileOn;
    Turn(isOn);
}

void Toggle::SetGroup(ToggleGroup* newGroup) {
    if (group)
        std::erase_if(group->members, [this](const auto& member) { return !member || member.Get() == this; });
    group = newGroup;
    if (!group) return;
    if (Toggle* rival = isOn ? Rival() : nullptr) rival->SetOn(false);
    // Joins after the rival is off, so Chosen couldn't mistake the newcomer for it.
    group->members.emplace_back(this);
}

void Toggle::OnPointerClick(const PointerEvent&) {
    // Without allowsNone, a click can't switch off the group's chosen toggle; SetOn still can.
    const bool mustStayOn = isOn && group && !group->AllowsNone();
    if (IsInteractable() && !mustStayOn) SetOn(!isOn);
}

Toggle* Toggle::Rival() const {
    Toggle* const chosen = group ? group->Chosen() : nullptr;
    return chosen == this ? nullptr : chosen;
}

void Toggle::Turn(bool on) {
    isOn = on;
    if (mark) mark->SetActive(on);
}

void Toggle::Tell() {
    changed.Call(isOn);
    CallUpwards(operation, isOn ? "true" : "false");
}

void Toggle::Describe(Fields& fields) {
    Selectable::Describe(fields);
    fields.Add("on", isOn).Add("mark", mark).Add("group", firstGroup).Add("onChange", operation);
}

}  // namespace engine
