/*
 * Turns a click on a tab's button into a move of the swiper, and lays the button out by the
 * swiper's size. A click is told to the shared listeners, then the swiper is looked up by type and
 * starts its move, which comes back through ToggleTabButton when the tab changes. Initialize has
 * to come first, since width and position rest on the index and swiper it stores.
 */
#include "ui/tabs/tab_button.h"

#include "engine/core/console.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/button.h"
#include "foundation/diagnostics/singleton.h"
#include "ui/tabs/tab_swiper.h"

#include <fmt/format.h>

namespace ui {

using namespace engine;

namespace {

struct TabClickListeners : foundation::Singleton<TabClickListeners>, Listeners<TabType> {};

}  // namespace

Subscription TabButton::OnClickTabButton(std::function<void(ui::TabType)> listener) {
    return TabClickListeners::Instance().Add(std::move(listener));
}

void TabButton::OnClickTab() {
    TabClickListeners::Instance().Call(TabType());
    if (TabSwiper* swiper = TabSwiper::GetTabSwiper(TabSwiperType())) return swiper->StartGoToTab(TabType());
    Console::Write(ConsoleEntry::Error,
                   fmt::format("Tab swiper of type {} does not exist", TabSwiperType().ToString()));
}

void TabButton::Initialize(int tabIndex, TabSwiper& swiper) {
    index = tabIndex;
    parentTabSwiper = swiper;
}

void TabButton::ToggleTabButton(int activeButtonIndex, PlayAnim playAnim) {
    UpdateButtonPosition(activeButtonIndex, playAnim);
    UpdateButtonWidth(activeButtonIndex, playAnim);
    auto* button = Object().Get<Button>();
    // Unless the derived class allows it, the active tab's button takes no clicks, while the
    // others take them again.
    if (button && !WillInteractWhenFocus()) button->SetInteractable(activeButtonIndex != index);
}

void TabButton::UpdateButtonWidth(int activeButtonIndex, PlayAnim) {
    auto& rect = Object().GetOrAdd<LayoutRect>();
    rect.SetSize({GetButtonWidth(activeButtonIndex), rect.Size().y});
}

void TabButton::UpdateButtonPosition(int activeButtonIndex, PlayAnim) {
    Object().GetOrAdd<LayoutRect>().SetAnchoredPosition({GetButtonPositionX(activeButtonIndex), 0});
}

float TabButton::GetButtonWidth(int) const {
    const int count = parentTabSwiper ? parentTabSwiper->ActiveTabCount() : 0;
    // Without a swiper or tabs the width is 0, so nothing is divided by zero.
    return count > 0 ? parentTabSwiper->TabSize().x / static_cast<float>(count) : 0;
}

float TabButton::GetButtonPositionX(int activeButtonIndex) const {
    // With a swiper 1000 wide and 4 tabs, index 2 starts at 2 * 250 = 500.
    return GetButtonWidth(activeButtonIndex) * static_cast<float>(index);
}

void TabButton::Describe(Fields& fields) {
    fields.Operation("OnClickTab", [this] { OnClickTab(); });
}

}  // namespace ui
