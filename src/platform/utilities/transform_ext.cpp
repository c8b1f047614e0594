/*
 * Changes one or two axes by reading the local vector and writing it back whole. The Add methods
 * read the current coordinate and go through the setters, and those for X and Y go through
 * SetLocalPositionXY, so each position change ends in a single SetLocalPosition call.
 */
#include "platform/utilities/transform_ext.h"

namespace platform {

using engine::SceneObject;

void TransformExt::SetLocalPositionX(SceneObject& object, float x) {
    SetLocalPositionXY(object, x, object.LocalPosition().y);
}

void TransformExt::SetLocalPositionY(SceneObject& object, float y) {
    SetLocalPositionXY(object, object.LocalPosition().x, y);
}

void TransformExt::SetLocalPositionZ(SceneObject& object, float z) {
    object.SetLocalPosition({object.LocalPosition().x, object.LocalPosition().y, z});
}

void TransformExt::SetLocalPositionXY(SceneObject& object, float x, float y) {
    object.SetLocalPosition({x, y, object.LocalPosition().z});
}

void TransformExt::AddLocalPositionX(SceneObject& object, float dx) {
    // Relative to the position at the time of the call, so repeated calls add up: from 2, two
    // steps of 3 give 8.
    SetLocalPositionX(object, object.LocalPosition().x + dx);
}

void TransformExt::AddLocalPositionY(SceneObject& object, float dy) {
    SetLocalPositionY(object, object.LocalPosition().y + dy);
}

void TransformExt::AddLocalPositionZ(SceneObject& object, float dz) {
    SetLocalPositionZ(object, object.LocalPosition().z + dz);
}

void TransformExt::SetLocalScaleXY(SceneObject& object, float x, float y) {
    object.SetLocalScale({x, y, object.LocalScale().z});
}

}  // namespace platform
