#include "program/drive/sight.h"

#include "engine/core/color_tags.h"
#include "engine/device/desktop/desktop_phone.h"
#include "engine/scene/drawing/draw_order.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/scene.h"
#include "engine/scene/touch_events.h"
#include "engine/ui/button.h"
#include "program/program.h"
#include "ui/lock/screen_lock.h"
#include "ui/page/page_manager.h"
#include "ui/popup/popup_manager.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <ranges>

namespace program {
namespace {

using namespace engine;

Rect Common(const Rect& a, const Rect& b) {
    const float left = std::max(a.x, b.x), bottom = std::max(a.y, b.y);
    return {left, bottom, std::min(a.x + a.width, b.x + b.width) - left,
            std::min(a.y + a.height, b.y + b.height) - bottom};
}

// The part of the screen that it takes; none when it lies outside, is cut away or has shrunk to nothing.
std::optional<Rect> PlaceOf(const DrawOrder::Item& item, const DrawOrder& order) {
    const SceneObject& object = item.drawable->Object();
    Rect place = Common(object.ToWorld().Bounds(item.drawable->Bounds()), object.GetScene().Screen().World());
    if (item.clip >= 0) place = Common(place, order.Clip(item.clip));
    return place.width > 0 && place.height > 0 ? std::optional(place) : std::nullopt;
}

std::vector<const TextLabel*> VisibleLabels(const DrawOrder& order) {
    std::vector<const TextLabel*> labels;
    for (const DrawOrder::Item& item : order.Items()) {
        const auto* const label = dynamic_cast<const TextLabel*>(item.drawable);
        if (label && !label->Text().empty() && item.opacity * label->Opacity() > 0 && PlaceOf(item, order))
            labels.push_back(label);
    }
    return labels;
}

std::string TextOf(const TextLabel* label) {
    if (!label->Style().tags) return label->Text();
    return WithoutColorTags(label->Text());
}

// The object that a tap on this one would click.
SceneObject* ClickedThrough(const Drawable* touched) {
    return touched ? ClickedBy(touched->Object()) : nullptr;
}

// Its middle, unless something lies over that.
std::optional<Vec2> ReachablePoint(const SceneObject& button, const Rect& place, const DrawOrder& order) {
    constexpr float shares[] = {0.5f, 0.25f, 0.75f, 0.05f, 0.95f};
    for (const float up : shares) {
        for (const float across : shares) {
            const Vec2 point{std::round(place.x + across * place.width),
                             std::round(place.y + up * place.height)};
            if (ClickedThrough(order.TouchableAt(point)) == &button) return point;
        }
    }
    return std::nullopt;
}

std::string CaptionOf(const SceneObject& button, const std::vector<const TextLabel*>& labels) {
    std::string caption;
    for (const TextLabel* label : labels) {
        if (ClickedThrough(label) == &button) caption += (caption.empty() ? "" : " ") + TextOf(label);
    }
    return caption;
}

std::vector<Sight::Button> ReachableButtons(const DrawOrder& order,
                                            const std::vector<const TextLabel*>& labels) {
    std::vector<Sight::Button> buttons;
    std::vector<const SceneObject*> found;
    for (const DrawOrder::Item& item : order.Items()) {
        SceneObject* const object = item.drawable->IsTouchable() ? ClickedThrough(item.drawable) : nullptr;
        if (!object || std::ranges::count(found, object) > 0) continue;
        const auto* const button = object->Get<Button>();
        if (button && !button->IsInteractable()) continue;
        const auto place = PlaceOf(item, order);
        const auto point = place ? ReachablePoint(*object, *place, order) : std::nullopt;
        if (!point) continue;
        found.push_back(object);
        buttons.push_back(
            {object->Name(), CaptionOf(*object, labels), *point, button && button->IsDeliberate(), object});
    }
    return buttons;
}

}  // namespace

Sight Sight::Of(Program& program) {
    Scene& scene = program.Scene();
    const DrawOrder& order = scene.BuildDrawOrder();
    const std::vector<const TextLabel*> labels = VisibleLabels(order);
    Sight sight;
    if (const ui::IPageHandler* const page = ui::PageManager::CurrentPage()) sight.page = page->GetName();
    for (const ui::IPopupHandler* popup : ui::PopupManager::GetOpenedPopups())
        sight.popups.push_back(popup->GetName());
    // The phone's screens lie above the game's popups.
    std::ranges::copy(program.Phone().screens.Names(), std::back_inserter(sight.popups));
    sight.locked = ui::ScreenLock::IsLock() || ui::ScreenMultiLock::IsLock();
    std::ranges::transform(labels, std::back_inserter(sight.texts), TextOf);
    sight.buttons = ReachableButtons(order, labels);
    sight.warnings = program.WarningCount();
    return sight;
}

bool Sight::Shows(std::string_view text) const {
    return std::ranges::count(texts, text) > 0;
}

const Sight::Button* Sight::FindButton(std::string_view label) const {
    for (const auto member : {&Button::text, &Button::name}) {
        const auto found = std::ranges::find(buttons.rbegin(), buttons.rend(), label, member);
        if (found != buttons.rend()) return &*found;
    }
    return nullptr;
}

}  // namespace program
