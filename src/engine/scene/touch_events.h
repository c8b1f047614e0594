#pragma once

#include "engine/core/application.h"
#include "engine/scene/handle.h"
#include "engine/scene/input.h"

#include <limits>
#include <vector>

namespace engine {

class Drawable;
class Scene;
class SceneObject;

// A touch as the touched object sees it. Positions are in the world.
struct PointerEvent {
    int id = 0;
    Vec2 position;
    Vec2 movement;  // since the last event of this touch
    Vec2 start;
    bool wasDragged = false;
    float wheel = 0;       // for a WheelListener: upwards is positive
    bool isHasty = false;  // the touch was meant for what was there before, see TouchDispatcher
};

// A component hears of touches on its object, or on one below it that doesn't listen itself, by deriving from
// one of these as well. All such components of one object hear of them.
class PressListener {
public:
    virtual ~PressListener() = default;
    virtual void OnPointerDown(const PointerEvent&) = 0;
    virtual void OnPointerUp(const PointerEvent&) = 0;
};

// Pressed and let go on the same object.
class ClickListener {
public:
    virtual ~ClickListener() = default;
    virtual void OnPointerClick(const PointerEvent&) = 0;
};

// The pointer came onto the object or something below it, or left: a finger, or the mouse with its main or
// second button held. Every object on the way up hears of it.
class HoverListener {
public:
    virtual ~HoverListener() = default;
    virtual void OnPointerEnter(const PointerEvent&) = 0;
    virtual void OnPointerExit(const PointerEvent&) = 0;
};

// A drag begins when the finger has moved a little way. What was pressed is let go without a click then.
class DragListener {
public:
    virtual ~DragListener() = default;
    // The finger came down; a drag may follow.
    virtual void OnPotentialDrag(const PointerEvent&) {}
    virtual void OnBeginDrag(const PointerEvent&) = 0;
    virtual void OnDrag(const PointerEvent&) = 0;
    virtual void OnEndDrag(const PointerEvent&) = 0;
};

// Hands a step of a drag to the listeners of every object above this one, the nearest first:
//
//     PassToParents(Object(), &DragListener::OnDrag, event);
void PassToParents(const SceneObject& object, void (DragListener::*step)(const PointerEvent&),
                   const PointerEvent& event);

// One object at a time is selected: the one that was pressed last, until a finger comes down elsewhere.
class SelectionListener {
public:
    virtual ~SelectionListener() = default;
    virtual bool IsSelectable() const = 0;
    virtual void OnSelect() = 0;
    virtual void OnDeselect() = 0;
};

// The object that hears of a click on this one: itself, one above it, or none.
SceneObject* ClickedBy(SceneObject& touched);

// The mouse's wheel was turned over the object.
class WheelListener {
public:
    virtual ~WheelListener() = default;
    virtual void OnWheel(const PointerEvent&) = 0;
};

// How far a finger moves, in design units, before it drags.
inline constexpr float dragThreshold = 12;

// Tells the objects of a scene of the touches that reach them.
//
// A hand needs half a second to see what has come under its finger. Until then, and as long as it goes on
// tapping as quickly as before, its taps are hasty: what costs something doesn't take them. Who still taps
// two seconds later means it. The back key counts as a tap, and the return to the game as something new under
// the finger: the player has just closed an alert of the phone.
//
// The game may hang, and the hand goes on. So a change counts from the moment at which its picture is on the
// screen, and a touch from the earliest moment at which it may have been made.
class TouchDispatcher {
public:
    explicit TouchDispatcher(Scene& scene) : scene(scene) {}

    void Dispatch(const Input& input);

    // Something else lies under the finger from the next picture on, and has come to rest. Where the buttons
    // have only moved, a tap that was held back (TapGate) still means what it meant.
    enum class Buttons { Changed, Moved };
    void StartSettling(Buttons buttons = Buttons::Changed);
    // For half a second after that; of a touch, whether it came down so early.
    bool IsSettling() const { return IsSettlingAt(TimeOfLastPicture()); }
    bool IsSettling(const Touch& touch) const { return IsSettlingAt(touch.startTime); }
    // A tap or a key that was made now would be hasty.
    bool IsHasty() const { return IsHastyAt(TimeOfLastPicture()); }

    // What a touch at this place would reach first, or none.
    Drawable* TouchableAt(Vec2 position) const;

    SceneObject* Selected() const { return selected.Get(); }
    // None, or an object that can't be selected, clears the selection.
    void Select(SceneObject* object);

private:
    struct Pointer {
        int id = 0;
        std::vector<Handle<SceneObject>> hovered;
        Handle<SceneObject> pressed, clicked, dragged;
        bool isDragging = false;
        bool wasDragged = false;
    };

    // When the player's last look began: what he does in this frame, he did after that.
    static double TimeOfLastPicture();
    bool IsSettlingAt(double time) const { return time < restedAt + settling; }
    bool IsHastyAt(double time) const;
    void NoteTap(double time);
    // When the first of the taps began that follow each other quickly up to that time.
    double StartOfSeries(double time) const;
    // What only a mouse can do.
    void DispatchMouse(const Input& input);
    void Begin(Pointer& pointer, const PointerEvent& event);
    void Move(Pointer& pointer, const PointerEvent& event);
    void End(Pointer& pointer, const PointerEvent& event);
    void Hover(Pointer& pointer, SceneObject* object, const PointerEvent& event);

    static constexpr double settling = 0.5;
    // What has changed since the last picture rests at the next one.
    static constexpr double nextPicture = std::numeric_limits<double>::infinity();

    Scene& scene;
    std::vector<Pointer> pointers;
    Handle<SceneObject> selected;
    Pointer secondButton;
    double restedAt = -std::numeric_limits<double>::infinity();  // in unscaled seconds, as are the next two
    double seriesStart = 0, lastTap = 0;
    Subscription resuming = Application::OnPause([this](bool isPaused) {
        if (!isPaused) StartSettling();
    });
};

}  // namespace engine
