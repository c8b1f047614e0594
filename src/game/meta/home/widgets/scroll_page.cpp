/*
 * Turns a scroll view's content into pages: the children stand side by side, and the content
 * slides until the wanted one is in the middle. WhenCreated collects and arranges them, and
 * WhenStarted gives them the viewport's size. While a finger drags, the scroll view moves the
 * content and EachFrame stands back. The end of the drag picks a page, whose place goes into
 * destination, and EachFrame glides there. What the scroll view reports as scrolling leads to a
 * new check of which pages are in view.
 */
#include "game/meta/home/widgets/scroll_page.h"

#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/toggle.h"
#include "foundation/diagnostics/debugger.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include <fmt/format.h>

namespace game {

using namespace engine;

namespace {

// Less than an eye sees.
constexpr float pageTolerance = 0.01f;

// The size is read before the anchors change and put back after them. With anchors and pivot in
// the middle, positions run from middle to middle, which PlaceFor and CurrentIndex rely on.
LayoutRect& Centred(LayoutRect& rect) {
    const Vec2 size = rect.Size();
    rect.SetAnchors({0.5f, 0.5f});
    rect.SetPivot({0.5f, 0.5f});
    rect.SetSize(size);
    return rect;
}

// Pages that only touch the window don't count: a window from 0 to 100 and a page from 100 to 200
// share 0, which is not above the tolerance.
bool ShareArea(const Rect& a, const Rect& b) {
    return std::min(a.x + a.width, b.x + b.width) - std::max(a.x, b.x) > pageTolerance &&
           std::min(a.y + a.height, b.y + b.height) - std::max(a.y, b.y) > pageTolerance;
}

}  // namespace

// -- the pages

void ScrollPage::WhenCreated() {
    scrollRect = Object().Get<ScrollView>();
    if (!scrollRect || !scrollRect->Content())
        return Console::Write(ConsoleEntry::Error, "ScrollPage.Start : Content is null.");
    // EachFrame does the gliding, and inertia would move the content against it.
    scrollRect->SetInertia(false);
    scrollRect->SetLimits(ScrollLimits::Clamped);
    content = &Centred(*scrollRect->Content());
    for (SceneObject* child : content->Object().Children())
        pages.push_back(&Centred(child->GetOrAdd<LayoutRect>()));
    ArrangePages();
}

void ScrollPage::WhenStarted() {
    if (!content) return;
    // Taken before the sizes change, because the new places could make another page the nearest.
    const int shown = CurrentIndex();
    for (LayoutRect* page : pages)
        page->SetSize(scrollRect->Viewport().Size());
    ArrangePages();
    SetCurrentIndex(shown);
    CheckVisiblePages();
}

// About the content's middle, so that any number of them lies within the scroll view's limits.
void ScrollPage::ArrangePages() {
    const Vec2 window = Object().Rect()->Size();
    if (pages.empty()) {
        // The destination goes along, or EachFrame would pull the content back to the old one.
        content->SetAnchoredPosition(destination = {});
        return content->SetSize(window);
    }
    const float width = pages.front()->Size().x;
    // Three pages of 100 stand at -100, 0 and 100, and two at -50 and 50.
    float x = -width * static_cast<float>(PageCount() - 1) / 2;
    for (LayoutRect* page : pages) {
        page->SetAnchoredPosition({x, 0});
        x += page->Size().x;
    }
    content->SetSize({width * static_cast<float>(PageCount()), window.y});
    // The pages have moved under the content, so it is set anew on the one that is now nearest.
    SetCurrentIndex(CurrentIndex());
}

float ScrollPage::ContentX() const {
    return content->AnchoredPosition().x;
}

Vec2 ScrollPage::PlaceFor(int index) const {
    // The content moves against the page: one at 100 is in the middle when the content is at -100.
    return {-pages[index]->AnchoredPosition().x, 0};
}

int ScrollPage::CurrentIndex() const {
    if (!content) Console::Write(ConsoleEntry::Error, "ScrollPage.CurrentIndex : Content is null.");
    if (pages.empty()) return -1;
    const auto distance = [this](const LayoutRect* page) {
        return std::abs(page->AnchoredPosition().x + ContentX());
    };
    // Of two pages equally far away, the earlier one wins.
    return static_cast<int>(std::ranges::min_element(pages, {}, distance) - pages.begin());
}

void ScrollPage::SetCurrentIndex(int index) {
    // Content and destination change together, which leaves EachFrame nothing to glide. The -1 of
    // an empty list is ignored.
    if (index >= 0 && index < PageCount()) content->SetAnchoredPosition(destination = PlaceFor(index));
}

void ScrollPage::MoveTo(int index) {
    if (pages.empty()) return;
    if (index < 0 || index >= PageCount())
        return foundation::Debugger::Warning(
            fmt::format("{}: there is no page {}", Object().FullName(), index));
    // Also when the finger has brought it right there, or it would glide back.
    destination = PlaceFor(index);
    if (onMoveTo && std::abs(destination.x - ContentX()) > pageTolerance) onMoveTo(index);
}

void ScrollPage::EachFrame() {
    if (!content || dragging) return;
    const Vec2 way = destination - content->AnchoredPosition();
    // At a speed of 10, a frame of 0.02 seconds covers 0.2 of the way, so 80 of 100 are left. From
    // 0.1 seconds on, the part is held at 1 and the content lands without overshooting.
    const float part =
        std::clamp(transferSpeed * static_cast<float>(FrameLoop::Current().DeltaTime()), 0.f, 1.f);
    content->SetAnchoredPosition(std::abs(way.x) < pageTolerance ? destination
                                                                 : destination - way * (1 - part));
}

// -- the finger

void ScrollPage::OnBeginDrag(const PointerEvent&) {
    if (!content) return;
    dragging = true;
    beginDragIndex = CurrentIndex();
    downValue = ContentX();
    pressTime = FrameLoop::Current().UnscaledTime();
}

void ScrollPage::OnEndDrag(const PointerEvent&) {
    // An end whose beginning was not taken, or was cancelled by WhenDisabled, does nothing.
    if (!std::exchange(dragging, false)) return;
    const double elapsed = FrameLoop::Current().UnscaledTime() - pressTime;
    // A short drag that has already reached another page needs no flick, and would otherwise turn
    // two.
    if (CurrentIndex() == beginDragIndex && elapsed < swipeTimeThreshold) return Flick(elapsed);
    MoveTo(CurrentIndex());
}

void ScrollPage::Flick(double elapsed) {
    const double frame = FrameLoop::Current().DeltaTime();
    // The way per frame: 120 in 0.2 seconds, with frames of 0.02, gives 12, which is above 5 and
    // turns the page. A negative speed means that the content went left, so the next page comes. A
    // slower drag leaves destination alone, and EachFrame glides back to it.
    const double speed = frame * (ContentX() - downValue) / std::max(elapsed, frame);
    if (std::abs(speed) > swipeMoveThreshold)
        MoveTo(std::clamp(CurrentIndex() + (speed < 0 ? 1 : -1), 0, std::max(0, PageCount() - 1)));
}

// -- what is in view

void ScrollPage::WhenEnabled() {
    if (!content) return;
    CheckVisiblePages();
    scrolling = scrollRect->OnScroll([this](Vec2) { CheckVisiblePages(); });
}

void ScrollPage::WhenDisabled() {
    scrolling = {};
    dragging = false;
}

void ScrollPage::CheckVisiblePages() {
    const Rect window = Object().Rect()->WorldArea();
    std::vector<int> visible;
    for (int index = 0; index < PageCount(); ++index) {
        if (ShareArea(pages[index]->WorldArea(), window)) visible.push_back(index);
    }
    // The new list is stored before the callbacks run, so a check that one of them sets off
    // compares with it. From {0} to {0, 1}, only page 1 is told as appearing.
    const std::vector<int> before = std::exchange(visiblePages, visible);
    const auto tell = [this](const PageCallback& callback, const std::vector<int>& these,
                             const std::vector<int>& but) {
        for (const int index : these) {
            if (callback && std::ranges::count(but, index) == 0) callback(index, *pages[index]);
        }
    };
    tell(onAppearPage, visible, before);
    tell(onDisappearPage, before, visible);

    int index = 0;
    for (Toggle* indicator : indicators)
        indicator->SetOn(index++ == CurrentIndex());
}

void ScrollPage::Describe(Fields& fields) {
    fields.Add("transferSpeed", transferSpeed)
        .Add("swipeMoveThreshold", swipeMoveThreshold)
        .Add("swipeTimeThreshold", swipeTimeThreshold)
        .Add("indicators", indicators);
}

}  // namespace game
