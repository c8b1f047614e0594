#pragma once

#include "engine/core/listeners.h"
#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"
#include "engine/scene/touch_events.h"

namespace engine {

class LayoutRect;

enum class ScrollLimits { Elastic, Clamped, None };
// Who gets a drag that goes across the direction of scrolling: the scroll view, or what lies above it, such
// as the tabs around a list.
enum class CrossDrags { Keep, ToParents };

// A window on a larger content that the finger moves. The content is an object below; a ClipArea on the
// window hides the rest of it.
class ScrollView : public Component, public DragListener, public WheelListener {
public:
    LayoutRect* Content() const { return content; }
    void SetContent(LayoutRect* newContent) { content = newContent; }
    // The window; the own rectangle when there is none.
    LayoutRect& Viewport() const;

    bool IsHorizontal() const { return horizontal; }
    bool IsVertical() const { return vertical; }
    void SetDirections(bool alongX, bool alongY) {
        horizontal = alongX;
        vertical = alongY;
    }
    void SetLimits(ScrollLimits newLimits) { limits = newLimits; }
    void SetCrossDrags(CrossDrags taker) { crossDrags = taker; }
    void SetInertia(bool glides) { inertia = glides; }

    // The content's anchored position.
    Vec2 Position() const;
    void SetPosition(Vec2 position);
    // (0, 1) shows the upper left end of the content, (1, 0) the lower right one.
    Vec2 Fraction() const;
    void SetFraction(Vec2 fraction);
    void StopMovement() { velocity = {}; }
    bool IsDragged() const { return dragged; }
    // Too fast for a hand to hit what it has read there, whatever moves it.
    bool IsPassingBy() const;

    // With the content's anchored position, whenever it moved.
    [[nodiscard]] Subscription OnScroll(std::function<void(Vec2)> action) {
        return scrolled.Add(std::move(action));
    }

    void OnPotentialDrag(const PointerEvent&) override;
    void OnBeginDrag(const PointerEvent&) override;
    void OnDrag(const PointerEvent&) override;
    void OnEndDrag(const PointerEvent&) override;
    void OnWheel(const PointerEvent&) override;
    void LateEachFrame() override;
    void WhenDisabled() override;
    void Describe(Fields& fields) override;

private:
    // In the window's coordinates.
    Rect ContentArea() const;
    // How far the content would have to move to leave no gap at the window's edges.
    Vec2 Overshoot() const;
    void MoveTo(Vec2 position);
    bool GoesAcross(Vec2 way) const;
    // Takes the speed of the finger over.
    void FollowFinger(float seconds);
    void Glide(float seconds);

    LayoutRect* viewport = nullptr;
    LayoutRect* content = nullptr;
    bool horizontal = false, vertical = true;
    ScrollLimits limits = ScrollLimits::Elastic;
    bool inertia = true;
    CrossDrags crossDrags = CrossDrags::Keep;

    bool dragged = false;
    bool routeToParent = false;    // the drag is the parents'
    int finger = 0;                // the one that drags; others are passed over
    Vec2 dragStart, contentStart;  // of the finger and the content
    Vec2 velocity, lastPosition, toldPosition;
    // As the player last saw it, and how fast it had moved there.
    Vec2 shownPosition, shownVelocity;
    Listeners<Vec2> scrolled;
};

}  // namespace engine
