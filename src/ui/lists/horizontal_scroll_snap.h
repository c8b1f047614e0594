#pragma once

#include "engine/core/listeners.h"
#include "engine/graphics/sprite.h"
#include "engine/scene/component.h"
#include "engine/scene/touch_events.h"

#include <vector>

namespace engine {
class Image;
class LayoutRect;
class ScrollView;
}  // namespace engine

namespace ui {

class IScrollSnap {
public:
    virtual ~IScrollSnap() = default;
    virtual void OnChangeItem(int index, engine::LayoutRect& item) = 0;
    // Refresh is about to count it among the items.
    virtual void OnUpdateItem(int index, engine::LayoutRect& item) = 0;
};

enum class ITEM_INDICATOR_ALIGN { DISABLE, TOP, BOTTOM };
enum class Arrival { Glide, Immediately };

// Beside a horizontal ScrollView: makes a pager of it, which comes to rest with one item in the middle, and
// can show a dot for each. The items are the children of the content that are switched on; it collects them
// in its first frame and at Refresh.
class HorizontalScrollSnap final : public engine::Component,
                                   public engine::DragListener,
                                   public engine::WheelListener {
public:
    using ChangeItemEvent = engine::Listeners<int, engine::LayoutRect&>;

    // What takes effect when it is next used.
    struct Settings {
        // Has the IScrollSnap, if there is one.
        engine::SceneObject* eventListener = nullptr;
        engine::SpriteRef activeIcon, deactiveIcon;
        // Only one item is in view at a time.
        bool useScreenSpacing = false;
        // The part of the way that is left which a frame covers.
        float snapSpeed = 0.5f;
        bool useSwipeBySpeed = true;
        // A flick lasts at most so many seconds, and covers at least so many own widths a second.
        float swipeThresholdTime = 0.2f;
        float swipeSensitivity = 0.3f;
    } settings;

    ITEM_INDICATOR_ALIGN ItemIndicatorAlign() const { return itemIndicatorAlign; }
    void SetItemIndicatorAlign(ITEM_INDICATOR_ALIGN edge);
    float IndicatorInterval() const { return indicatorInterval; }
    void SetIndicatorInterval(float gap);
    float IndicatorOffset() const { return indicatorOffset; }
    void SetIndicatorOffset(float outwards);

    void Refresh();
    void Prev(Arrival arrival = Arrival::Glide) { Step(-1, arrival); }
    void Next(Arrival arrival = Arrival::Glide) { Step(1, arrival); }
    // An index that there is not moves nothing.
    void Move(int index, Arrival arrival = Arrival::Glide);
    void MoveImmediately(engine::LayoutRect& item);
    // To the middle. None without items.
    engine::LayoutRect* GetClosestItem() const;

    // What it glides to; none at rest and under the finger.
    engine::LayoutRect* TargetItem() const { return targetItem.Get(); }
    void SetTargetItem(engine::LayoutRect* item);
    // Raised when another item is chosen, not when it has arrived.
    ChangeItemEvent& OnChangeItem() { return onChangeItem; }
    IScrollSnap* Listener() const;
    // The row of the dots.
    engine::LayoutRect& IndicatorParent();

    void EachFrame() override;
    void OnBeginDrag(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent&) override { targetItem = nullptr; }
    void OnEndDrag(const engine::PointerEvent& event) override;
    void OnWheel(const engine::PointerEvent& event) override {
        Step(event.wheel < 0 ? 1 : -1, Arrival::Glide);
    }
    void WhenStarted() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::ScrollView* View() const;
    engine::LayoutRect* Strip() const;
    engine::Task<> RefreshAfterFirstFrame();
    void CollectItems();
    void ArrangeItems();
    int IndexOf(const engine::LayoutRect* item) const;
    // Where the strip stands when the item is in the middle.
    float RestOf(const engine::LayoutRect& item) const;
    void Step(int by, Arrival arrival);

    void RefreshIndicator();
    void UpdateIndicator();
    engine::Image& GetIcon();

    ITEM_INDICATOR_ALIGN itemIndicatorAlign = ITEM_INDICATOR_ALIGN::DISABLE;
    float indicatorInterval = 0, indicatorOffset = 0;

    std::vector<engine::Handle<engine::LayoutRect>> items;
    float firstItemX = 0;
    std::vector<engine::Image*> icons;
    engine::LayoutRect* indicatorParent = nullptr;
    engine::Handle<engine::LayoutRect> targetItem;
    int lastIndex = 0;
    double beginTime = 0;
    float beginPosX = 0;
    ChangeItemEvent onChangeItem;
};

}  // namespace ui
