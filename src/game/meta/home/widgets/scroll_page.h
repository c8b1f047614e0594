#pragma once

#include "engine/core/listeners.h"
#include "engine/scene/component.h"
#include "engine/scene/touch_events.h"

#include <functional>
#include <vector>

namespace engine {
class LayoutRect;
class ScrollView;
class Toggle;
}  // namespace engine

namespace game {

// Beside a horizontal ScrollView: the children that its content has at the start become pages as large as the
// window. A drag ends on the nearest page, and a flick turns one.
class ScrollPage final : public engine::Component, public engine::DragListener {
public:
    using PageCallback = std::function<void(int index, engine::LayoutRect& page)>;

    // The page nearest to the window; -1 without any.
    int CurrentIndex() const;
    // At once. A page that there is not changes nothing.
    void SetCurrentIndex(int index);
    // Glides there. A page that there is not is reported.
    void MoveTo(int index);

    void OnBeginDrag(const engine::PointerEvent&) override;
    void OnDrag(const engine::PointerEvent&) override {}
    void OnEndDrag(const engine::PointerEvent&) override;

    void WhenCreated() override;
    void WhenStarted() override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    void EachFrame() override;
    void Describe(engine::Fields& fields) override;

    PageCallback onAppearPage, onDisappearPage;
    std::function<void(int index)> onMoveTo;

private:
    int PageCount() const { return static_cast<int>(pages.size()); }
    float ContentX() const;
    // Where the content stands while that page is shown.
    engine::Vec2 PlaceFor(int index) const;
    void ArrangePages();
    void Flick(double elapsed);
    void CheckVisiblePages();

    float transferSpeed = 10;         // the part of the way that it glides in a second
    float swipeMoveThreshold = 5;     // the way of a flick in one frame
    float swipeTimeThreshold = 0.3f;  // a longer drag is no flick
    std::vector<engine::Toggle*> indicators;

    engine::ScrollView* scrollRect = nullptr;
    engine::LayoutRect* content = nullptr;
    std::vector<engine::LayoutRect*> pages;
    std::vector<int> visiblePages;
    engine::Vec2 destination;
    engine::Subscription scrolling;

    bool dragging = false;
    int beginDragIndex = 0;
    float downValue = 0;
    double pressTime = 0;
};

}  // namespace game
