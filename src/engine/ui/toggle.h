#pragma once

#include "engine/core/listeners.h"
#include "engine/ui/selectable.h"

#include <string>
#include <vector>

namespace engine {

class Toggle;

// Toggles of which at most one is on.
class ToggleGroup final : public Component {
public:
    // Whether a tap may switch off the one that is on.
    bool AllowsNone() const { return allowsNone; }
    void SetAllowsNone(bool yes) { allowsNone = yes; }
    // The one that is on, or none.
    Toggle* Chosen() const;

    void Describe(Fields& fields) override;

private:
    friend class Toggle;

    std::vector<Handle<Toggle>> members;
    bool allowsNone = false;
};

// A switch that a tap turns over. Its mark is an object that is shown while it is on.
class Toggle : public Selectable, public ClickListener {
public:
    bool IsOn() const { return isOn; }
    // Listeners hear of real changes only; in a group, first those of the toggle that goes off.
    void SetOn(bool on);
    void SetOnSilently(bool on);
    void SetMark(SceneObject* shownWhileOn);
    // A toggle that is on takes over from the group's chosen one.
    void SetGroup(ToggleGroup* newGroup);

    [[nodiscard]] Subscription OnChange(Listeners<bool>::Listener action) {
        return changed.Add(std::move(action));
    }

    void WhenCreated() override;
    void OnPointerClick(const PointerEvent&) override;
    void Describe(Fields& fields) override;

private:
    // The other one of the group that is on, or none.
    Toggle* Rival() const;
    void Turn(bool on);
    void Tell();

    bool isOn = false;
    SceneObject* mark = nullptr;
    Handle<ToggleGroup> group;
    ToggleGroup* firstGroup = nullptr;  // the template's
    Listeners<bool> changed;
    // What the template binds to a change; it is called with "true" or "false".
    std::string operation;
};

}  // namespace engine
