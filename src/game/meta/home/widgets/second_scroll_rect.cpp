/*
 * Hands a drag that begins across the inner scroll view's direction to the outer one. OnBeginDrag
 * decides once for the whole drag and disables the inner view, OnDrag passes the movement on, and
 * OnEndDrag enables the inner view again. Two flags keep the order: scrollOther marks a drag that
 * was taken over, and isOnBegin one whose beginning the outer view has received, so that it gets
 * no movement or end without a beginning.
 */
#include "game/meta/home/widgets/second_scroll_rect.h"

#include "engine/core/console.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/scroll_view.h"
#include "game/meta/home/widgets/scroll_page.h"

#include <cmath>
#include <utility>

namespace game {

using namespace engine;

void SecondScrollRect::WhenCreated() {
    myScrollRect = Object().Get<ScrollView>();
    if (!otherScrollRect) otherScrollRect = Object().Parent()->GetAbove<ScrollView>();
    if (!myScrollRect || !otherScrollRect) {
        Console::Write(ConsoleEntry::Error,
                       Object().FullName() + ": a SecondScrollRect needs two scroll views");
        return SetEnabled(false);
    }
    otherScrollPage = otherScrollRect->Object().Get<ScrollPage>();
    CheckDirections();
}

void SecondScrollRect::CheckDirections() const {
    const auto logIf = [](bool isOdd, std::string_view message) {
        if (isOdd) Console::Write(ConsoleEntry::Log, message);
    };
    if (!myScrollRect->IsVertical())
        return logIf(!otherScrollRect->IsVertical(),
                     "The other scroll rect doesnt support scrolling vertically");
    logIf(myScrollRect->IsHorizontal(),
          "You have added the SecondScrollRect to a scroll view that already has both directions selected");
    logIf(!otherScrollRect->IsHorizontal(), "The other scroll rect doesnt support scrolling horizontally");
}

bool SecondScrollRect::ScrollOtherHorizontally() const {
    return myScrollRect->IsVertical();
}

void SecondScrollRect::OnBeginDrag(const PointerEvent& event) {
    const float dx = std::abs(event.position.x - event.start.x);
    const float dy = std::abs(event.position.y - event.start.y);
    // In a vertical list, a drag of 8 sideways and 3 up goes to the outer view. Equal ways stay
    // with the inner one.
    if (ScrollOtherHorizontally() ? dx <= dy : dy <= dx) return;
    scrollOther = true;
    beginPos = event.position;
    myScrollRect->SetEnabled(false);
    // An upward or downward drag has to begin here, since the threshold in OnDrag measures only
    // the sideways way.
    if (!ScrollOtherHorizontally()) BeginOther(event);
}

void SecondScrollRect::BeginOther(const PointerEvent& event) {
    isOnBegin = true;
    otherScrollRect->OnBeginDrag(event);
    if (otherScrollPage) otherScrollPage->OnBeginDrag(event);
}

void SecondScrollRect::OnDrag(const PointerEvent& event) {
    if (!scrollOther) return;
    // Measured from where the drag was taken over, not from where the finger came down. With a
    // threshold of 5, exactly 5 is not yet enough.
    if (!isOnBegin && std::abs(event.position.x - beginPos.x) > static_cast<float>(orderScrollDragThreshold))
        BeginOther(event);
    if (isOnBegin) otherScrollRect->OnDrag(event);
}

void SecondScrollRect::OnEndDrag(const PointerEvent& event) {
    if (!std::exchange(scrollOther, false)) return;
    myScrollRect->SetEnabled(true);
    // A drag that stayed within the threshold ends here, for the outer view never heard of it.
    if (!std::exchange(isOnBegin, false)) return;
    otherScrollRect->OnEndDrag(event);
    if (otherScrollPage) otherScrollPage->OnEndDrag(event);
}

void SecondScrollRect::Describe(Fields& fields) {
    fields.Add("otherScrollRect", otherScrollRect).Add("orderScrollDragThreshold", orderScrollDragThreshold);
}

}  // namespace game
