/*
 * Carries out what the manager asks of a popup: showing, hiding, sorting and finding its
 * animation. The canvases, sorting groups and animation are looked up on first use and kept in
 * handles, which are collected anew once they have been emptied. CanvasPopupHandler hides by
 * disabling its canvases and leaves the object itself switched on.
 */
#include "ui/popup/popup_handler.h"

#include "engine/scene/drawing/sorting.h"

#include <algorithm>

namespace ui {

using namespace engine;

PopupHandler::SortingObject::SortingObject(Canvas& canvas)
    : canvas(canvas), initialValue(canvas.SortingOrder()) {}

PopupHandler::SortingObject::SortingObject(SortingGroup& group)
    : group(group), initialValue(group.SortingOrder()) {}

int PopupHandler::SortingObject::GetSortingOrder() const {
    if (canvas) return canvas->SortingOrder();
    // A destroyed canvas or group still counts, with the order it was made with.
    return group ? group->SortingOrder() : initialValue;
}

void PopupHandler::SortingObject::AddSortingOrder(int value) const {
    // Counted from the initial order, so calls do not add up: made with 5, adding 1000 gives 1005,
    // then adding 2000 gives 2005, and 0 brings back 5.
    if (canvas) canvas->SetSortingOrder(initialValue + value);
    if (group) group->SetSortingOrder(initialValue + value);
}

const std::vector<PopupHandler::SortingObject>& PopupHandler::SortingObjects() {
    if (collected) return sortingObjects;
    // The popup's own handle serves as the mark, so a popup with nothing to sort also counts as
    // collected. When the mark is emptied, the list is cleared and built again.
    collected = this;
    sortingObjects.clear();
    for (Canvas* canvas : Object().AllBelow<Canvas>())
        sortingObjects.emplace_back(*canvas);
    for (SortingGroup* group : Object().AllBelow<SortingGroup>())
        sortingObjects.emplace_back(*group);
    return sortingObjects;
}

std::optional<int> PopupHandler::HighestSortingOrder() {
    // Starts empty instead of at 0, since an empty optional is less than any order and a negative
    // one can still win.
    std::optional<int> highest;
    for (const SortingObject& sorted : SortingObjects())
        highest = std::max(highest, std::optional(sorted.GetSortingOrder()));
    return highest;
}

int PopupHandler::GetSortingOrder() {
    // A highest order of -3999 is given as 0, and so is having none.
    return std::max(0, HighestSortingOrder().value_or(0));
}

void PopupHandler::AddSortingOrder(int value) {
    for (const SortingObject& sorted : SortingObjects())
        sorted.AddSortingOrder(value);
}

IPopupAnimation* PopupHandler::GetAnimation() {
    if (animation) return animation.Get();
    // The last one, so that a template can overrule that of the template it builds on.
    for (const auto& component : Object().Components()) {
        if (auto* found = dynamic_cast<IPopupAnimation*>(component.get())) animation = found;
    }
    return animation.Get();
}

void PopupHandler::Hide() {
    // Ended before the object is switched off, so no subscription calls into a popup that is
    // already hidden.
    EndSubscriptions();
    Object().SetActive(false);
}

void CanvasPopupHandler::WhenCreated() {
    Canvases();
}

// Asked for before WhenCreated by a parent that hides the popup, and after a pool has emptied the handles.
const std::vector<Handle<Canvas>>& CanvasPopupHandler::Canvases() const {
    if (canvasesCollected) return canvases;
    canvasesCollected = this;
    const std::vector<Canvas*> found = Object().AllBelow<Canvas>();
    canvases.assign(found.begin(), found.end());
    return canvases;
}

void CanvasPopupHandler::SwitchCanvases(bool on) {
    for (const Handle<Canvas>& canvas : Canvases()) {
        if (canvas) canvas->SetEnabled(on);
    }
}

void CanvasPopupHandler::Show() {
    // Hide leaves the object on, so this matters when something else has switched it off.
    PopupHandler::Show();
    SwitchCanvases(true);
}

void CanvasPopupHandler::Hide() {
    EndSubscriptions();
    SwitchCanvases(false);
}

bool CanvasPopupHandler::IsActivePopup() const {
    // The first canvas stands for all, since SwitchCanvases sets them alike. Without canvases the
    // popup does not count as active.
    return IsActive() && !Canvases().empty() && Canvases().front() && Canvases().front()->IsEnabled();
}

}  // namespace ui
