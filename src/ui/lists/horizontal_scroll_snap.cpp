/*
 * Turns a scroll view into a pager. Refresh collects the children of the strip, pads the row so
 * that the first and the last can stand in the middle too, and goes back to the current item.
 * Drags, the wheel and calls of Move end in SetTargetItem, which records the choice and tells
 * whoever listens; EachFrame then moves the strip until it is there. The dots are taken from a
 * pool and follow the order of the items.
 */
#include "ui/lists/horizontal_scroll_snap.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/image.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/scroll_view.h"

#include <algorithm>
#include <cmath>

namespace ui {

using namespace engine;

ScrollView* HorizontalScrollSnap::View() const {
    return Object().Get<ScrollView>();
}

LayoutRect* HorizontalScrollSnap::Strip() const {
    return View() ? View()->Content() : nullptr;
}

IScrollSnap* HorizontalScrollSnap::Listener() const {
    return settings.eventListener ? settings.eventListener->Get<IScrollSnap>() : nullptr;
}

void HorizontalScrollSnap::WhenStarted() {
    StartRoutine(RefreshAfterFirstFrame());
}

Task<> HorizontalScrollSnap::RefreshAfterFirstFrame() {
    co_await NextFrame();
    Refresh();
}

// The remembered index is cut to what is left: with 4 current and three items remaining, 2 becomes
// current. Without items it is -1, which Move ignores.
void HorizontalScrollSnap::Refresh() {
    LayoutRect* const strip = Strip();
    if (!strip) return;
    // Held by its left end, the strip stands at 0 for the first item and goes below zero for later
    // ones. RestOf and the two ends in EachFrame count on this.
    strip->SetAnchors({0, 0}, {0, 1});
    strip->SetPivot({0, 0.5f});
    strip->SetOffsets({}, {});
    // EachFrame brings the strip back from beyond its ends and to rest; limits or inertia of the
    // view would move it as well.
    View()->SetLimits(ScrollLimits::None);
    View()->SetInertia(false);
    CollectItems();
    ArrangeItems();
    RefreshIndicator();
    // The current item stays in the middle, or its dot would be that of another.
    Move(std::min(lastIndex, static_cast<int>(items.size()) - 1), Arrival::Immediately);
}

void HorizontalScrollSnap::CollectItems() {
    items.clear();
    for (SceneObject* child : Strip()->Object().Children()) {
        if (!child->IsSwitchedOn() || !child->Rect()) continue;
        if (IScrollSnap* listener = Listener())
            listener->OnUpdateItem(static_cast<int>(items.size()), *child->Rect());
        // The listener may have destroyed the child, and then the next one is offered the same
        // index.
        if (child->Exists()) items.emplace_back(child->Rect());
    }
    // A later call may have destroyed an item that was already collected, and ArrangeItems uses
    // the first and the last unasked.
    std::erase_if(items, [](const Handle<LayoutRect>& item) { return !item; });
}

void HorizontalScrollSnap::ArrangeItems() {
    auto& row = Strip()->Object().GetOrAdd<RowLayout>();
    row.SetAlignment({0, 0.5f});
    row.SetChildSizes(ChildSize::Own, ChildSize::Own);
    row.SetFitting(true);
    if (items.empty()) return;
    // An item 300 wide in a viewport of 800 needs 250 on either side to stand in the middle.
    const auto beside = [this](const LayoutRect& item) {
        return std::trunc((View()->Viewport().Size().x - item.Size().x) / 2);
    };
    Borders padding = row.Padding();
    padding.left = beside(*items.front());
    padding.right = beside(*items.back());
    row.SetPadding(padding);
    // With the same numbers the second item begins at 250 + 300 + 250 = 800, just out of view
    // while the first is at rest.
    if (settings.useScreenSpacing) row.SetSpacing({padding.left, 0});
    // Done at once, because the next line reads where the first item has come to lie.
    row.Arrange();
    firstItemX = items.front()->Object().LocalPosition().x;
}

// Null gives -1, whatever the search finds.
int HorizontalScrollSnap::IndexOf(const LayoutRect* item) const {
    const auto found = std::ranges::find(items, item, &Handle<LayoutRect>::Get);
    return !item || found == items.end() ? -1 : static_cast<int>(found - items.begin());
}

// The first item rests at 0. If it lies at 400 and another at 1200, the strip has to stand at 400
// - 1200 = -800 for that one.
float HorizontalScrollSnap::RestOf(const LayoutRect& item) const {
    return firstItemX - item.Object().LocalPosition().x;
}

LayoutRect* HorizontalScrollSnap::GetClosestItem() const {
    const auto distance = [this](const LayoutRect& item) {
        return std::abs(View()->Position().x - RestOf(item));
    };
    LayoutRect* closest = nullptr;
    // Between two items equally far away the earlier one wins, and destroyed ones are passed over.
    for (const Handle<LayoutRect>& item : items) {
        if (item && (!closest || distance(*item) < distance(*closest))) closest = item.Get();
    }
    return closest;
}

// Counts from the target while one is being glided to, so two quick steps go two items on;
// otherwise from the closest item. Beyond either end there is no wrapping round: the reference
// becomes the target again and the strip returns to it.
void HorizontalScrollSnap::Step(int by, Arrival arrival) {
    LayoutRect* const reference = targetItem ? targetItem.Get() : GetClosestItem();
    const int index = IndexOf(reference);
    if (index < 0 || index + by < 0 || index + by >= std::ssize(items)) return SetTargetItem(reference);
    Move(index + by, arrival);
}

void HorizontalScrollSnap::Move(int index, Arrival arrival) {
    if (index < 0 || index >= std::ssize(items) || !items[index]) return;
    if (arrival == Arrival::Immediately) return MoveImmediately(*items[index]);
    SetTargetItem(items[index].Get());
}

// The position comes first, so that the next EachFrame finds the strip at its goal and only drops
// the target.
void HorizontalScrollSnap::MoveImmediately(LayoutRect& item) {
    if (View()) View()->SetPosition({RestOf(item), 0});
    SetTargetItem(&item);
}

// Choosing the current item again still sets the target, so the strip glides back to it, but
// nobody is told. Null ends the glide and leaves the current index as it was.
void HorizontalScrollSnap::SetTargetItem(LayoutRect* item) {
    targetItem = item;
    const int index = IndexOf(item);
    if (!item || index == lastIndex) return;
    // Before anyone hears of it, who may choose another.
    lastIndex = index;
    UpdateIndicator();
    onChangeItem.Call(index, *item);
    if (IScrollSnap* listener = Listener()) listener->OnChangeItem(index, *item);
}

void HorizontalScrollSnap::EachFrame() {
    if (!targetItem || items.empty() || !Strip()) return;
    ScrollView& view = *View();
    const float now = view.Position().x, rest = RestOf(*targetItem);
    // Each step covers only a part of the way left, so the last unit is jumped; the steps would
    // otherwise get smaller and smaller without an arrival.
    if (std::abs(now - rest) < 1) {
        targetItem = nullptr;
        return view.SetPosition({rest, 0});
    }
    // What was pulled beyond an end comes back first. It only ever nears that end, so within a unit will do.
    const float rightEnd = view.Viewport().Size().x - Strip()->Size().x;
    // A viewport of 800 and a strip of 2000 put the right end at -1200. Pulled to 90, at a speed
    // of 0.5, the strip goes to 45, then 22.5, and heads for the item once it is within 1 of the
    // end.
    const float goal = now > 1 ? 0 : now < rightEnd - 1 ? rightEnd : rest;
    view.SetPosition({now + (goal - now) * std::clamp(settings.snapSpeed, 0.0f, 1.0f), 0});
}

void HorizontalScrollSnap::OnBeginDrag(const PointerEvent& event) {
    // Without a target EachFrame leaves the strip to the finger.
    targetItem = nullptr;
    beginTime = FrameLoop::Current().Time();
    beginPosX = event.position.x;
}

void HorizontalScrollSnap::OnEndDrag(const PointerEvent& event) {
    const double seconds = FrameLoop::Current().Time() - beginTime;
    const float leftwards = beginPosX - event.position.x;
    const float leastSpeed = Object().Rect()->Size().x * settings.swipeSensitivity;
    // A width of 800 and a sensitivity of 0.3 ask for 240 units a second, so a swipe of 0.1
    // seconds must cover 24. Multiplying instead of dividing allows for a drag of no duration, and
    // one without movement is ruled out by itself.
    const bool isFlick = settings.useSwipeBySpeed && seconds <= settings.swipeThresholdTime &&
                         leftwards != 0 && std::abs(leftwards) >= leastSpeed * seconds;
    // The drag has cleared the target, so the step counts from the item closest at release.
    if (isFlick) return Step(leftwards > 0 ? 1 : -1, Arrival::Glide);
    SetTargetItem(GetClosestItem());
}

void HorizontalScrollSnap::SetItemIndicatorAlign(ITEM_INDICATOR_ALIGN edge) {
    // The new value is stored before the comparison, as RefreshIndicator reads it from the member.
    if (std::exchange(itemIndicatorAlign, edge) != edge) RefreshIndicator();
}

void HorizontalScrollSnap::SetIndicatorInterval(float gap) {
    if (std::exchange(indicatorInterval, gap) != gap) RefreshIndicator();
}

void HorizontalScrollSnap::SetIndicatorOffset(float outwards) {
    if (std::exchange(indicatorOffset, outwards) != outwards) RefreshIndicator();
}

LayoutRect& HorizontalScrollSnap::IndicatorParent() {
    if (!indicatorParent) {
        indicatorParent = &Object().AddChild("Indicator").Add<LayoutRect>();
        // With no size, all anchors of a dot fall on the same point, from which its position
        // counts.
        indicatorParent->SetSize({0, 0});
    }
    return *indicatorParent;
}

void HorizontalScrollSnap::RefreshIndicator() {
    LayoutRect& row = IndicatorParent();
    // Hiding an icon gives it back to GetIcon, which takes the first hidden one. That is how the
    // same icons serve again, and those not needed stay hidden.
    for (const Image* icon : icons)
        icon->Object().SetActive(false);
    row.Object().SetActive(itemIndicatorAlign != ITEM_INDICATOR_ALIGN::DISABLE);
    if (!row.Object().IsSwitchedOn()) return;

    const Vec2 iconSize = settings.deactiveIcon ? settings.deactiveIcon->size : Vec2();
    // Icons 20 high have their middle 10 inside the edge and so touch it; an offset of 15 moves
    // the middle to 5 outside.
    const float inwards = iconSize.y / 2 - indicatorOffset;
    const bool isAtTop = itemIndicatorAlign == ITEM_INDICATOR_ALIGN::TOP;
    row.SetAnchors({0.5f, isAtTop ? 1.0f : 0.0f});
    row.SetAnchoredPosition({0, isAtTop ? -inwards : inwards});
    // Four icons 20 wide with an interval of 10 have their middle at 1.5 and stand at -45, -15, 15
    // and 45.
    const float middle = static_cast<float>(std::ssize(items) - 1) / 2;
    // GetIcon switches on what it returns, so each round gets the next one in the order of the
    // pool. Icon i thus belongs to item i, which UpdateIndicator relies on.
    for (size_t i = 0; i < items.size(); ++i) {
        const float x = (iconSize.x + indicatorInterval) * (static_cast<float>(i) - middle);
        GetIcon().Object().Rect()->SetAnchoredPosition({x, 0});
    }
    UpdateIndicator();
}

void HorizontalScrollSnap::UpdateIndicator() {
    for (int i = 0; i < std::ssize(icons); ++i)
        icons[i]->SetSprite(i == lastIndex ? settings.activeIcon : settings.deactiveIcon);
}

Image& HorizontalScrollSnap::GetIcon() {
    auto hidden =
        std::ranges::find_if(icons, [](const Image* icon) { return !icon->Object().IsSwitchedOn(); });
    if (hidden == icons.end()) {
        SceneObject& object = IndicatorParent().Object().AddChild("Icon");
        object.Add<LayoutRect>();
        hidden = icons.insert(icons.end(), &object.Add<Image>());
        (*hidden)->SetKeepAspect(true);
    }
    Image& icon = **hidden;
    icon.SetSprite(settings.deactiveIcon);
    // The size is that of the inactive sprite, also for the current dot, since UpdateIndicator
    // changes the sprite alone.
    icon.UseSpriteSize();
    icon.Object().SetActive(true);
    return icon;
}

// The operations pass no arrival, so both of them glide.
void HorizontalScrollSnap::Describe(Fields& fields) {
    using enum ITEM_INDICATOR_ALIGN;
    fields.Add("eventListener", settings.eventListener)
        .Choice("itemIndicatorAlign", itemIndicatorAlign,
                {{"disable", DISABLE}, {"top", TOP}, {"bottom", BOTTOM}})
        .Add("activeIcon", settings.activeIcon)
        .Add("deactiveIcon", settings.deactiveIcon)
        .Add("indicatorInterval", indicatorInterval)
        .Add("indicatorOffset", indicatorOffset)
        .Add("useScreenSpacing", settings.useScreenSpacing)
        .Add("snapSpeed", settings.snapSpeed)
        .Add("useSwipeBySpeed", settings.useSwipeBySpeed)
        .Add("swipeThresholdTime", settings.swipeThresholdTime)
        .Add("swipeSensitivity", settings.swipeSensitivity)
        .Operation("Prev", [this] { Prev(); })
        .Operation("Next", [this] { Next(); });
}

}  // namespace ui
