#include "game/ui/widgets/scene/extensions.h"

#include "engine/scene/drawing/sorting.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/image.h"

namespace game {

using namespace engine;

Canvas* Extensions::GetParentCanvas(const SceneObject& object) {
    return object.GetAbove<Canvas>();
}

Vec3 Extensions::GetLocalPositionInCanvas(const LayoutRect& rect) {
    const Canvas* const canvas = GetParentCanvas(rect.Object());
    return canvas ? canvas->Object().PointFromWorld(rect.Object().PointToWorld(rect.Pivot())) : Vec3();
}

void Extensions::HideAllChildren(SceneObject& parent) {
    for (SceneObject* child : parent.Children())
        child->SetActive(false);
}

SceneObject* Extensions::ActivateChild(SceneObject& parent, std::string_view childName) {
    SceneObject* const child = childName.empty() ? nullptr : parent.Find(childName);
    if (child) child->SetActive(true);
    return child;
}

void Extensions::SetLeft(LayoutRect& rect, float left) {
    rect.SetOffsets({left, rect.OffsetMin().y}, rect.OffsetMax());
}

void Extensions::SetRight(LayoutRect& rect, float right) {
    rect.SetOffsets(rect.OffsetMin(), {-right, rect.OffsetMax().y});
}

void Extensions::SetTop(LayoutRect& rect, float top) {
    rect.SetOffsets(rect.OffsetMin(), {rect.OffsetMax().x, -top});
}

void Extensions::SetBottom(LayoutRect& rect, float bottom) {
    rect.SetOffsets({rect.OffsetMin().x, bottom}, rect.OffsetMax());
}

void Extensions::SetNativeSize(Image& image, float scale) {
    LayoutRect* const rect = image.Object().Rect();
    if (!image.Shown() || !rect) return;
    rect->SetAnchors(rect->AnchorMin());
    image.UseSpriteSize(scale);
}

void RectTransformExtensions::SetDefaultScale(LayoutRect& rect) {
    rect.Object().SetLocalScale(1);
}

float RectTransformExtensions::GetWidth(const LayoutRect& rect) {
    return rect.Size().x;
}

float RectTransformExtensions::GetHeight(const LayoutRect& rect) {
    return rect.Size().y;
}

void RectTransformExtensions::SetPivotAndAnchors(LayoutRect& rect, Vec2 point) {
    rect.SetPivot(point);
    rect.SetAnchors(point);
}

void RectTransformExtensions::SetWidth(LayoutRect& rect, float width) {
    rect.SetSize({width, GetHeight(rect)});
}

void RectTransformExtensions::SetHeight(LayoutRect& rect, float height) {
    rect.SetSize({GetWidth(rect), height});
}

}  // namespace game
