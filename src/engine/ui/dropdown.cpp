/*
 * Keeps a chosen index and shows its text on the label. A tap creates the list from a template,
 * fills it with one button per option and places it on the screen. Tapping an item closes the list
 * and chooses; tapping the button at the list's root only closes it. The handle to the list tells
 * whether one is open.
 */
#include "engine/ui/dropdown.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/scroll_view.h"

#include <algorithm>

namespace engine {

void Dropdown::SetOptions(std::vector<std::string> newOptions) {
    options = std::move(newOptions);
    // Checks the old index against the new options: index 4 among three becomes none. The label is
    // renewed, but listeners hear nothing of it.
    ChooseSilently(chosen);
}

void Dropdown::Choose(int index) {
    const int before = chosen;
    ChooseSilently(index);
    if (chosen != before) changed.Call(chosen);
}

void Dropdown::ChooseSilently(int index) {
    chosen = index >= 0 && index < std::ssize(options) ? index : none;
    if (label) label->SetText(chosen == none ? "" : options[static_cast<size_t>(chosen)]);
}

void Dropdown::WhenDisabled() {
    Close();
    Selectable::WhenDisabled();
}

void Dropdown::OnPointerClick(const PointerEvent&) {
    if (!IsInteractable() || list) return;
    Scene& scene = GetScene();
    list = scene.Assets().templates.Create(listTemplate, scene.Root());
    if (!list) return;
    list->Get<Button>()->AddListener([this] { Close(); });
    ScrollView& window = *list->GetBelow<ScrollView>();
    for (int index = 0; index < std::ssize(options); ++index)
        AddItem(window.Content()->Object(), index);
    // The items have to be laid out first, for the height below is read from the content.
    scene.Settle();

    // Below the control, as far as the screen lets it.
    LayoutRect& frame = window.Viewport();
    const Rect own = Object().Rect()->WorldArea(), screen = scene.Screen().Safe();
    const float height = std::min(window.Content()->Size().y, frame.Size().y);
    frame.SetSize({own.width, height});
    // With the control's lower edge at 100, a height of 300 and a screen that begins at 0, the
    // centre lands at 150: the list moves up over the control rather than off the screen.
    frame.Object().SetWorldPosition({own.Centre().x, std::max(own.y - height, screen.y) + height / 2, 0});
    window.SetFraction({0, 1 - static_cast<float>(std::max(chosen, 0)) / static_cast<float>(options.size())});
}

void Dropdown::AddItem(SceneObject& content, int index) {
    SceneObject* const item = GetScene().Assets().templates.Create(itemTemplate, content);
    if (!item) return;
    item->GetBelow<TextLabel>()->SetText(options[static_cast<size_t>(index)]);
    // The index dates from when the list was opened; Choose checks it against the options of the
    // moment.
    item->Get<Button>()->AddListener([this, index] {
        Close();
        Choose(index);
    });
}

void Dropdown::Close() {
    if (list) list->Destroy();
}

void Dropdown::Describe(Fields& fields) {
    Selectable::Describe(fields);
    fields.Add("label", label).Add("list", listTemplate).Add("item", itemTemplate);
}

}  // namespace engine
