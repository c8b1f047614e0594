#include "engine/scene/scene_object.h"

#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"

#include <algorithm>
#include <cassert>
#include <cmath>

namespace engine {
namespace {

// A turn about x or y is seen from the front: it makes a flat thing narrower, and shows its back mirrored.
Affine Place(Vec3 position, Vec3 angles, Vec3 scale) {
    if (angles == Vec3()) return {scale.x, 0, 0, scale.y, position.x, position.y};
    const float cosZ = std::cos(Radians(angles.z)), sinZ = std::sin(Radians(angles.z));
    if (angles.x == 0 && angles.y == 0)
        return {cosZ * scale.x, -sinZ * scale.y, sinZ * scale.x, cosZ * scale.y, position.x, position.y};
    const float cosX = std::cos(Radians(angles.x)), sinX = std::sin(Radians(angles.x));
    const float cosY = std::cos(Radians(angles.y)), sinY = std::sin(Radians(angles.y));
    return {(cosY * cosZ + sinY * sinX * sinZ) * scale.x,
            (-cosY * sinZ + sinY * sinX * cosZ) * scale.y,
            cosX * sinZ * scale.x,
            cosX * cosZ * scale.y,
            position.x,
            position.y};
}

}  // namespace

SceneObject::SceneObject(Scene& scene, SceneObject* parent, std::string name)
    : scene(scene), id(++scene.lastId), name(std::move(name)), parent(parent) {
    if (!parent) return;
    layer = parent->layer;
    dormant = parent->dormant;
    active = parent->active;
}

SceneObject::~SceneObject() = default;

std::string SceneObject::FullName() const {
    return parent ? parent->FullName() + "/" + name : name;
}

SceneObject& SceneObject::AddChild(std::string childName) {
    children.push_back(std::unique_ptr<SceneObject>(new SceneObject(scene, this, std::move(childName))));
    SceneObject& child = *children.back();
    NotifyChildrenChanged();
    return child;
}

std::vector<SceneObject*> SceneObject::Children() const {
    std::vector<SceneObject*> copy;
    copy.reserve(children.size());
    for (const auto& child : children)
        copy.push_back(child.get());
    return copy;
}

std::unique_ptr<SceneObject> SceneObject::LeaveParent() {
    auto& siblings = parent->children;
    const auto place = siblings.begin() + SiblingIndex();
    auto self = std::move(*place);
    siblings.erase(place);
    parent->NotifyChildrenChanged();
    return self;
}

void SceneObject::SetParent(SceneObject& newParent, KeepPlace keep) {
    assert(parent && &newParent != this && !newParent.IsBelow(*this));
    if (destroyed || parent == &newParent) return;
    const Affine inWorld = ToWorld();
    const float z = worldZ;

    auto self = LeaveParent();
    parent = &newParent;
    newParent.children.push_back(std::move(self));
    MarkMoved();

    const Affine& parentPlace = newParent.ToWorld();
    if (keep == KeepPlace::World && parentPlace.Determinant() != 0) {
        const Affine local = parentPlace.Inverse() * inWorld;
        if (angles.x == 0 && angles.y == 0) {
            const float width = std::hypot(local.xx, local.yx);
            if (width > 0) {
                angles.z = std::atan2(local.yx, local.xx) / Radians(1);
                scale = {width, local.Determinant() / width, scale.z};
            }
        }
        position = {local.dx, local.dy, (z - newParent.worldZ) / newParent.worldDepth};
        if (rect) rect->FollowObject();
        MarkMoved();
    }
    if (rect) rect->Update();
    newParent.NotifyChildrenChanged();
    RefreshActive();
}

int SceneObject::SiblingIndex() const {
    if (!parent) return 0;
    const auto& siblings = parent->children;
    const auto place = std::ranges::find(siblings, this, [](const auto& child) { return child.get(); });
    return static_cast<int>(place - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
    auto& siblings = parent->children;
    const int current = SiblingIndex();
    const int wanted = std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
    if (current == wanted || destroyed) return;
    const auto from = siblings.begin() + current, to = siblings.begin() + wanted;
    if (current < wanted) {
        std::rotate(from, from + 1, to + 1);
    } else {
        std::rotate(to, from, from + 1);
    }
    parent->NotifyChildrenChanged();
}

bool SceneObject::IsBelow(const SceneObject& other) const {
    for (const SceneObject* above = parent; above; above = above->parent) {
        if (above == &other) return true;
    }
    return false;
}

SceneObject* SceneObject::Find(std::string_view path) const {
    for (const auto& child : children) {
        if (path == child->name) return child.get();
        if (path.size() > child->name.size() && path[child->name.size()] == '/' &&
            path.starts_with(child->name)) {
            if (SceneObject* found = child->Find(path.substr(child->name.size() + 1))) return found;
        }
    }
    return nullptr;
}

SceneObject* SceneObject::FindBelow(std::string_view wanted) {
    if (wanted == name) return this;
    if (SceneObject* found = Find(wanted)) return found;
    for (const auto& child : children) {
        if (SceneObject* found = child->FindBelow(wanted)) return found;
    }
    return nullptr;
}

void SceneObject::Destroy() {
    assert(parent);
    if (destroyed) return;
    destroyed = true;
    RefreshActive();
    EndTree();
    scene.Bury(LeaveParent());
}

void SceneObject::EndTree() {
    destroyed = true;
    // Copies, because hooks may change the lists; what they destroy stays until the frame ends.
    std::vector<Component*> ending;
    for (const auto& component : components)
        ending.push_back(component.get());
    for (Component* component : ending)
        component->End();
    for (SceneObject* child : Children()) {
        if (child->parent == this) child->EndTree();
    }
    EndLife();
    if (destroyCancellation) destroyCancellation->Cancel();
}

CancellationToken SceneObject::DestroyToken() {
    if (!destroyCancellation) {
        destroyCancellation = std::make_unique<CancellationSource>();
        if (destroyed) destroyCancellation->Cancel();
    }
    return destroyCancellation->Token();
}

void SceneObject::EndUse() {
    // When a hook gives the object back, others have yet to hear that it is off. They clean up while their
    // handles still hold.
    TellActive();
    CountUseBelow();
}

void SceneObject::CountUseBelow() {
    CountUse();
    for (const auto& component : components)
        component->CountUse();
    for (const auto& child : children)
        child->CountUseBelow();
}

void SceneObject::SetActive(bool on) {
    if (on == switchedOn) return;
    switchedOn = on;
    RefreshActive();
    if (parent && !destroyed) parent->NotifyChildrenChanged();
}

bool SceneObject::ShouldBeActive() const {
    return switchedOn && !destroyed && !dormant && (!parent || parent->active);
}

void SceneObject::RefreshActive() {
    if (ShouldBeActive() == active) return;
    // All of them before the first hook, which may start an effect or a routine further down.
    MarkActive();
    TellActive();
}

void SceneObject::MarkActive() {
    if (!ShouldBeActive()) return;
    active = true;
    for (const auto& child : children)
        child->MarkActive();
}

void SceneObject::TellActive() {
    active = ShouldBeActive();
    std::vector<Component*> told;
    for (const auto& component : components)
        told.push_back(component.get());
    for (Component* component : told) {
        component->Refresh();
        if (!active) component->StopRoutines();
    }
    for (SceneObject* child : Children())
        child->TellActive();
}

void SceneObject::SetLayerBelow(const std::string& newLayer) {
    layer = newLayer;
    for (const auto& child : children)
        child->SetLayerBelow(newLayer);
}

void SceneObject::Attach(std::unique_ptr<Component> added, ComponentTraits traits) {
    Component& component = *added;
    component.object = this;
    component.traits = traits;
    components.push_back(std::move(added));
    if (traits.eachFrame) scene.updated.push_back(&component);
    if (traits.lateEachFrame) scene.lateUpdated.push_back(&component);
    if (auto* added = dynamic_cast<LayoutRect*>(&component)) {
        rect = added;
        rect->FollowObject();
    }
    if (dormant) return;
    component.Create();
    component.Refresh();
}

void SceneObject::Wake() {
    std::vector<Component*> complete;
    CollectBelow(complete, Search::All);
    EndDormancy();
    for (Component* component : complete)
        component->Create();
    MarkActive();
    TellActive();
}

void SceneObject::EndDormancy() {
    dormant = false;
    for (const auto& child : children)
        child->EndDormancy();
}

void SceneObject::NotifyChildrenChanged() {
    if (destroyed || dormant) return;
    for (size_t i = 0; i < components.size(); ++i) {
        if (components[i]->created) components[i]->Notify(&Component::WhenChildrenChanged);
    }
}

void SceneObject::SetLocalPosition(Vec3 newPosition) {
    if (newPosition == position) return;
    position = newPosition;
    if (rect) rect->FollowObject();
    MarkMoved();
}

void SceneObject::SetLocalAngles(Vec3 newAngles) {
    if (newAngles == angles) return;
    angles = newAngles;
    MarkMoved();
}

void SceneObject::SetLocalScale(Vec3 newScale) {
    if (newScale == scale) return;
    scale = newScale;
    MarkMoved();
}

void SceneObject::ResetPlace() {
    SetLocalPosition({});
    SetLocalAngles({});
    SetLocalScale(1);
}

void SceneObject::MarkMoved() {
    // What is below an object that is marked is marked too.
    if (moved) return;
    moved = true;
    for (const auto& child : children)
        child->MarkMoved();
}

void SceneObject::PlaceInWorld() const {
    if (!moved) return;
    moved = false;
    toWorld = Place(position, angles, scale);
    worldZ = position.z;
    worldDepth = scale.z;
    if (!parent) return;
    parent->PlaceInWorld();
    toWorld = parent->toWorld * toWorld;
    worldZ = parent->worldZ + parent->worldDepth * position.z;
    worldDepth *= parent->worldDepth;
}

const Affine& SceneObject::ToWorld() const {
    PlaceInWorld();
    return toWorld;
}

Vec3 SceneObject::WorldPosition() const {
    PlaceInWorld();
    return {toWorld.dx, toWorld.dy, worldZ};
}

void SceneObject::SetWorldPosition(Vec3 newPosition) {
    SetLocalPosition(parent ? parent->PointFromWorld(newPosition) : newPosition);
}

float SceneObject::WorldAngle() const {
    const Affine& place = ToWorld();
    return std::atan2(place.yx, place.xx) / Radians(1);
}

void SceneObject::SetWorldAngle(float aboutZ) {
    SetLocalAngle(aboutZ - (parent ? parent->WorldAngle() : 0));
}

Vec2 SceneObject::WorldScale() const {
    const Affine& place = ToWorld();
    return {std::hypot(place.xx, place.yx), std::hypot(place.xy, place.yy)};
}

Vec3 SceneObject::PointToWorld(Vec3 local) const {
    return {ToWorld() * local.Flat(), worldZ + worldDepth * local.z};
}

Vec3 SceneObject::PointFromWorld(Vec3 world) const {
    const Vec2 flat = ToWorld().Inverse() * world.Flat();
    return {flat, worldDepth != 0 ? (world.z - worldZ) / worldDepth : 0};
}

}  // namespace engine
