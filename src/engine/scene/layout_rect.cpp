/*
 * Keeps an object's position and size in step with its parent's rectangle. The setters store
 * anchors, pivot, offset and size delta, then call Update, which derives the position and the size
 * from them. A changed size runs on down the tree through UpdateBelow.
 */
#include "engine/scene/layout_rect.h"

#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"

namespace engine {

void LayoutRect::SetAnchors(Vec2 min, Vec2 max) {
    anchorMin = min;
    anchorMax = max;
    Update();
}

void LayoutRect::SetPivot(Vec2 newPivot) {
    if (newPivot == pivot) return;
    pivot = newPivot;
    Update();
    // Area starts at minus pivot times size, so a new pivot shifts it under the children although
    // the size stays and Update alone would not reach them.
    UpdateBelow();
}

void LayoutRect::SetAnchoredPosition(Vec2 position) {
    anchoredPosition = position;
    Update();
}

void LayoutRect::SetSizeDelta(Vec2 delta) {
    sizeDelta = delta;
    Update();
}

void LayoutRect::SetOffsets(Vec2 min, Vec2 max) {
    sizeDelta = max - min;
    // With pivot 0.5 and offsets 10 and -30, the delta is -40 and the position 10 - 20 = -10.
    anchoredPosition = min + sizeDelta * pivot;
    Update();
}

void LayoutRect::SetSize(Vec2 newSize) {
    // Right for the parent's present size only: with anchors 0 and 0.5 in a parent 400 wide, a
    // wanted 250 becomes a delta of 50.
    SetSizeDelta(newSize - ParentArea().Size() * (anchorMax - anchorMin));
}

void LayoutRect::Fill(Borders distances) {
    anchorMin = {0, 0};
    anchorMax = {1, 1};
    SetOffsets({distances.left, distances.bottom}, {-distances.right, -distances.top});
}

engine::Rect LayoutRect::WorldArea() const {
    return Object().ToWorld().Bounds(Area());
}

Rect LayoutRect::ParentArea() const {
    const SceneObject* parent = Object().Parent();
    return parent && parent->Rect() ? parent->Rect()->Area() : engine::Rect();
}

Vec2 LayoutRect::AnchorPoint() const {
    return ParentArea().At(anchorMin + (anchorMax - anchorMin) * pivot);
}

void LayoutRect::FollowObject() {
    // Update's sum turned round; the object already stands there, so nothing is moved.
    anchoredPosition = Object().position.Flat() - AnchorPoint();
}

void LayoutRect::Update() {
    SceneObject& object = Object();
    const Vec3 position(AnchorPoint() + anchoredPosition, object.position.z);
    if (position != object.position) {
        object.position = position;
        object.MarkMoved();
    }
    const Vec2 newSize = ParentArea().Size() * (anchorMax - anchorMin) + sizeDelta;
    // Ends the descent where nothing grew or shrank.
    if (newSize == size) return;
    size = newSize;
    UpdateBelow();
    // What arranges its children by their sizes has to do so again.
    if (object.parent) object.parent->NotifyChildrenChanged();
}

void LayoutRect::UpdateBelow() {
    SceneObject& object = Object();
    for (const auto& child : object.children) {
        if (child->rect) child->rect->Update();
    }
    // By index, since a hook may add components.
    for (size_t i = 0; i < object.components.size(); ++i) {
        if (object.components[i]->created) object.components[i]->Notify(&Component::WhenResized);
    }
}

void LayoutRect::WhenDestroyed() {
    Object().rect = nullptr;
}

void LayoutRect::Describe(Fields& fields) {
    // The anchors first: what the others mean depends on them.
    fields.Set<Vec2>("anchor", [this](Vec2 both) { SetAnchors(both); });
    fields.Set<Vec2>("anchorMin", [this](Vec2 min) { SetAnchors(min, anchorMax); });
    fields.Set<Vec2>("anchorMax", [this](Vec2 max) { SetAnchors(anchorMin, max); });
    fields.Set<Vec2>("pivot", [this](Vec2 fraction) { SetPivot(fraction); });
    fields.Set<Vec2>("size", [this](Vec2 wanted) { SetSize(wanted); });
    fields.Set<Vec2>("sizeDelta", [this](Vec2 delta) { SetSizeDelta(delta); });
    fields.Set<Vec2>("position", [this](Vec2 position) { SetAnchoredPosition(position); });
    fields.Set<Borders>("fill", [this](Borders distances) { Fill(distances); });
}

}  // namespace engine
