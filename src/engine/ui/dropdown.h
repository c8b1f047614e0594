#pragma once

#include "engine/core/listeners.h"
#include "engine/ui/selectable.h"

#include <string>
#include <vector>

namespace engine {

class TextLabel;

// Shows one of several options; a tap opens the list of them above everything else.
//
// The list is a template whose root is a button over the whole screen, with a ScrollView below it. An item is
// a template that is a button with a label.
class Dropdown final : public Selectable, public ClickListener {
public:
    static constexpr int none = -1;

    const std::vector<std::string>& Options() const { return options; }
    void SetOptions(std::vector<std::string> newOptions);
    int Chosen() const { return chosen; }
    // Listeners hear of real changes only.
    void Choose(int index);
    void ChooseSilently(int index);

    [[nodiscard]] Subscription OnChange(Listeners<int>::Listener action) {
        return changed.Add(std::move(action));
    }

    void WhenDisabled() override;
    void OnPointerClick(const PointerEvent&) override;
    void Describe(Fields& fields) override;

private:
    void AddItem(SceneObject& content, int index);
    void Close();

    TextLabel* label = nullptr;
    std::string listTemplate, itemTemplate;
    std::vector<std::string> options;
    int chosen = none;
    Handle<SceneObject> list;
    Listeners<int> changed;
};

}  // namespace engine
