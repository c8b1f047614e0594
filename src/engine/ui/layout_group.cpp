#include "engine/ui/layout_group.h"

#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"

#include <algorithm>
#include <cmath>

namespace engine {

void LayoutGroup::SetPadding(Borders distances) {
    padding = distances;
    AskToSettle();
}

void LayoutGroup::SetSpacing(Vec2 gaps) {
    spacing = gaps;
    AskToSettle();
}

void LayoutGroup::SetAlignment(Vec2 fraction) {
    alignment = fraction;
    AskToSettle();
}

void LayoutGroup::SetFitting(bool fits) {
    fitting = fits;
    AskToSettle();
}

void LayoutGroup::Arrange() {
    LayoutRect* own = Object().Rect();
    if (!own || isArranging || !Exists()) return;
    isArranging = true;
    std::vector<LayoutRect*> children;
    for (int i = 0; i < Object().ChildCount(); ++i) {
        const SceneObject& child = Object().Child(i);
        if (child.IsSwitchedOn() && child.Rect()) children.push_back(child.Rect());
    }
    if (fitting) {
        const Vec2 needed = Measure(children) + Vec2{padding.Width(), padding.Height()};
        const Vec2 axes = FittedAxes();
        own->SetSize({axes.x > 0 ? needed.x : own->Size().x, axes.y > 0 ? needed.y : own->Size().y});
    }
    const Rect area = own->Area();
    Place(children, {area.x + padding.left, area.y + padding.bottom, area.width - padding.Width(),
                     area.height - padding.Height()});
    isArranging = false;
}

void LayoutGroup::PlaceChild(LayoutRect& child, Vec2 lowerLeft) {
    const Vec3 position = child.Object().LocalPosition();
    child.Object().SetLocalPosition({lowerLeft + child.Pivot() * child.Size(), position.z});
}

void LayoutGroup::Describe(Fields& fields) {
    fields.Add("padding", padding).Add("spacing", spacing).Add("alignment", alignment).Add("fit", fitting);
}

Vec2 RowLayout::Measure(const std::vector<LayoutRect*>& children) const {
    Vec2 size{children.empty() ? 0 : -Spacing().x, 0};
    for (const LayoutRect* child : children)
        size = {size.x + child->Size().x + Spacing().x, std::max(size.y, child->Size().y)};
    return size;
}

void RowLayout::Place(const std::vector<LayoutRect*>& children, const Rect& area) const {
    float x = area.x + (area.width - Measure(children).x) * Alignment().x;
    for (LayoutRect* child : children) {
        PlaceChild(*child, {x, area.y + (area.height - child->Size().y) * Alignment().y});
        x += child->Size().x + Spacing().x;
    }
}

Vec2 ColumnLayout::Measure(const std::vector<LayoutRect*>& children) const {
    Vec2 size{0, children.empty() ? 0 : -Spacing().y};
    for (const LayoutRect* child : children)
        size = {std::max(size.x, child->Size().x), size.y + child->Size().y + Spacing().y};
    return size;
}

void ColumnLayout::Place(const std::vector<LayoutRect*>& children, const Rect& area) const {
    const float height = Measure(children).y;
    float top = area.y + (area.height - height) * Alignment().y + height;
    for (LayoutRect* child : children) {
        top -= child->Size().y;
        PlaceChild(*child, {area.x + (area.width - child->Size().x) * Alignment().x, top});
        top -= Spacing().y;
    }
}

void GridLayout::SetCellSize(Vec2 size) {
    cellSize = size;
    AskToSettle();
}

void GridLayout::SetColumns(int count) {
    columns = count;
    AskToSettle();
}

int GridLayout::ColumnsIn(float width) const {
    if (columns > 0) return columns;
    const float step = cellSize.x + Spacing().x;
    return step > 0 ? std::max(1, static_cast<int>(std::floor((width + Spacing().x + 0.001f) / step))) : 1;
}

Vec2 GridLayout::SizeOf(int usedColumns, int count) const {
    const int rows = (count + usedColumns - 1) / usedColumns;
    const Vec2 cells{static_cast<float>(std::min(usedColumns, count)), static_cast<float>(rows)};
    return count == 0 ? Vec2() : cells * (cellSize + Spacing()) - Spacing();
}

Vec2 GridLayout::Measure(const std::vector<LayoutRect*>& children) const {
    const float width = Object().Rect()->Size().x - Padding().Width();
    return SizeOf(ColumnsIn(width), static_cast<int>(children.size()));
}

void GridLayout::Place(const std::vector<LayoutRect*>& children, const Rect& area) const {
    const int across = ColumnsIn(area.width);
    const Vec2 size = SizeOf(across, static_cast<int>(children.size()));
    const Vec2 upperLeft{area.x + (area.width - size.x) * Alignment().x,
                         area.y + (area.height - size.y) * Alignment().y + size.y};
    const Vec2 step = cellSize + Spacing();
    for (size_t i = 0; i < children.size(); ++i) {
        const auto column = static_cast<float>(i % across), row = static_cast<float>(i / across);
        children[i]->SetSize(cellSize);
        PlaceChild(*children[i], {upperLeft.x + column * step.x, upperLeft.y - row * step.y - cellSize.y});
    }
}

void GridLayout::Describe(Fields& fields) {
    LayoutGroup::Describe(fields);
    fields.Add("cellSize", cellSize).Add("columns", columns);
}

}  // namespace engine
