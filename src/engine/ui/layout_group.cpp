#include "engine/ui/layout_group.h"

#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/layout_element.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace engine {
namespace {

const LayoutElement* ElementOf(const SceneObject& object) {
    const auto* element = object.Get<LayoutElement>();
    return element && element->IsEnabled() ? element : nullptr;
}

int LinesFor(int count, int perLine) {
    return (count + perLine - 1) / perLine;
}

}  // namespace

void LayoutGroup::SetPadding(Borders distances) {
    padding = distances;
    WhenChildrenChanged();
}

void LayoutGroup::SetSpacing(Vec2 gaps) {
    spacing = gaps;
    WhenChildrenChanged();
}

void LayoutGroup::SetAlignment(Vec2 fraction) {
    alignment = fraction;
    AskToSettle();
}

void LayoutGroup::SetFitting(bool fits) {
    fitting = fits;
    AskToSettle();
}

void LayoutGroup::WhenChildrenChanged() {
    if (isArranging) return;
    AskToSettle();
    TellContentSizeChanged(Object());
}

LayoutGroup::Children LayoutGroup::ArrangedChildren() const {
    Children children;
    for (int i = 0; i < Object().ChildCount(); ++i) {
        const SceneObject& child = Object().Child(i);
        if (!child.IsSwitchedOn() || !child.Rect()) continue;
        const LayoutElement* element = ElementOf(child);
        if (!element || !element->IsIgnored()) children.push_back(child.Rect());
    }
    return children;
}

float LayoutGroup::PreferredWidth() const {
    return MeasureWidth(ArrangedChildren()) + padding.Width();
}

float LayoutGroup::PreferredHeight(float width) const {
    return MeasureHeight(ArrangedChildren(), width - padding.Width()) + padding.Height();
}

void LayoutGroup::Arrange() {
    LayoutRect* own = Object().Rect();
    if (!own || isArranging || !Exists()) return;
    isArranging = true;
    if (fitting) {
        const Vec2 size = own->Size();
        own->SetSize(GrowsSideways() ? Vec2{PreferredWidth(), size.y}
                                     : Vec2{size.x, PreferredHeight(size.x)});
    }
    const Rect area = own->Area();
    Place(ArrangedChildren(), {area.x + padding.left, area.y + padding.bottom, area.width - padding.Width(),
                               area.height - padding.Height()});
    isArranging = false;
}

void LayoutGroup::PlaceChild(LayoutRect& child, const Rect& place) {
    if (child.Size() != place.Size()) child.SetSize(place.Size());
    child.Object().SetLocalPosition({place.At(child.Pivot()), child.Object().LocalPosition().z});
}

void LayoutGroup::Describe(Fields& fields) {
    fields.Add("padding", padding).Add("spacing", spacing).Add("alignment", alignment).Add("fit", fitting);
}

struct LineLayout::Extent {
    struct Wish {
        float size;
        float share;  // of the room to spare
        bool yields;  // when there is too little
    };

    bool isLine;  // the children follow each other along it
    ChildSize sizing;
    float spacing;
    std::vector<Wish> wishes{};

    void Add(const SceneObject& child, float own, std::optional<float> preferred) {
        if (sizing == ChildSize::Own) return wishes.push_back({own, 0, false});
        const LayoutElement* element = ElementOf(child);
        float share = element && isLine ? element->Flexible() : 0;
        if (sizing == ChildSize::Fill) share = std::max(share, 1.0f);
        // What is stretched must not take its last size for its wish: it could only grow.
        wishes.push_back({preferred.value_or(share > 0 ? 0 : own), share, preferred.has_value()});
    }

    float Needed() const {
        float needed = isLine && !wishes.empty() ? -spacing : 0;
        for (const Wish& wish : wishes)
            needed = isLine ? needed + wish.size + spacing : std::max(needed, wish.size);
        return needed;
    }

    std::vector<float> SizesIn(float room) const {
        const float spare = room - Needed();
        float shares = 0, yielding = 0;
        for (const Wish& wish : wishes) {
            shares += wish.share;
            if (wish.yields) yielding += wish.size;
        }
        std::vector<float> sizes;
        for (const Wish& wish : wishes) {
            float size = wish.size;
            if (!isLine && (wish.share > 0 || (wish.yields && size > room))) size = room;
            if (isLine && spare > 0 && wish.share > 0) size += spare * wish.share / shares;
            if (isLine && spare < 0 && wish.yields && yielding > 0) size += spare * wish.size / yielding;
            sizes.push_back(sizing == ChildSize::Own ? size : std::max(size, 0.0f));
        }
        return sizes;
    }

    // How far each child begins from the side where the axis begins.
    std::vector<float> Offsets(const std::vector<float>& sizes, float room, float alignment) const {
        float taken = -spacing;
        for (const float size : sizes)
            taken += size + spacing;
        std::vector<float> offsets;
        float next = (room - taken) * alignment;
        for (const float size : sizes) {
            offsets.push_back(isLine ? next : (room - size) * alignment);
            next += size + spacing;
        }
        return offsets;
    }
};

void LineLayout::SetChildSizes(ChildSize width, ChildSize height) {
    childWidth = width;
    childHeight = height;
    WhenChildrenChanged();
}

void LineLayout::WhenContentSizeChanged() {
    if (childWidth != ChildSize::Own || childHeight != ChildSize::Own) AskToArrange();
}

LineLayout::Extent LineLayout::Across(const Children& children) const {
    Extent extent{GrowsSideways(), childWidth, Spacing().x};
    for (const LayoutRect* child : children) {
        extent.Add(child->Object(), child->Size().x,
                   childWidth == ChildSize::Own ? std::nullopt : PreferredWidthOf(child->Object()));
    }
    return extent;
}

LineLayout::Extent LineLayout::Upwards(const Children& children, const std::vector<float>& widths) const {
    Extent extent{!GrowsSideways(), childHeight, Spacing().y};
    for (size_t i = 0; i < children.size(); ++i) {
        const SceneObject& child = children[i]->Object();
        extent.Add(child, children[i]->Size().y,
                   childHeight == ChildSize::Own ? std::nullopt : PreferredHeightOf(child, widths[i]));
    }
    return extent;
}

float LineLayout::MeasureWidth(const Children& children) const {
    return Across(children).Needed();
}

float LineLayout::MeasureHeight(const Children& children, float width) const {
    return Upwards(children, Across(children).SizesIn(width)).Needed();
}

void LineLayout::Place(const Children& children, const Rect& area) const {
    const Extent across = Across(children);
    const std::vector<float> widths = across.SizesIn(area.width);
    const Extent upwards = Upwards(children, widths);
    const std::vector<float> heights = upwards.SizesIn(area.height);
    const std::vector<float> fromLeft = across.Offsets(widths, area.width, Alignment().x);
    const std::vector<float> fromTop = upwards.Offsets(heights, area.height, 1 - Alignment().y);
    for (size_t i = 0; i < children.size(); ++i)
        PlaceChild(*children[i],
                   {area.x + fromLeft[i], area.Top() - fromTop[i] - heights[i], widths[i], heights[i]});
}

void LineLayout::Describe(Fields& fields) {
    LayoutGroup::Describe(fields);
    for (const auto& [name, field] :
         {std::pair("childWidth", &childWidth), std::pair("childHeight", &childHeight)}) {
        fields.Choice(
            name, *field,
            {{"own", ChildSize::Own}, {"preferred", ChildSize::Preferred}, {"fill", ChildSize::Fill}});
    }
}

void GridLayout::SetCellSize(Vec2 size) {
    cellSize = size;
    WhenChildrenChanged();
}

void GridLayout::SetColumns(int count) {
    columns = count;
    rows = 0;
    WhenChildrenChanged();
}

void GridLayout::SetRows(int count) {
    rows = count;
    columns = 0;
    WhenChildrenChanged();
}

void GridLayout::SetStart(GridCorner firstCell, GridAxis direction) {
    corner = firstCell;
    axis = direction;
    WhenChildrenChanged();
}

GridLayout::Shape GridLayout::ShapeOf(int count, Vec2 room) const {
    if (count <= 0) return {};
    const auto fitting = [count](float length, float cell, float gap) {
        const auto all = static_cast<float>(count);
        if (cell + gap <= 0) return count;
        return static_cast<int>(std::clamp(std::floor((length + gap + 0.001f) / (cell + gap)), 1.0f, all));
    };
    Shape most{fitting(room.x, cellSize.x, Spacing().x), fitting(room.y, cellSize.y, Spacing().y)};
    if (columns > 0) most = {std::min(columns, count), LinesFor(count, std::min(columns, count))};
    if (rows > 0) most = {LinesFor(count, std::min(rows, count)), std::min(rows, count)};
    if (axis == GridAxis::RowByRow) return {most.columns, LinesFor(count, most.columns)};
    return {LinesFor(count, most.rows), most.rows};
}

Vec2 GridLayout::SizeOf(Shape shape) const {
    const Vec2 cells{static_cast<float>(shape.columns), static_cast<float>(shape.rows)};
    return shape.columns == 0 ? Vec2() : cells * (cellSize + Spacing()) - Spacing();
}

Rect GridLayout::CellOf(int index, Shape shape, const Rect& area) const {
    const bool rowByRow = axis == GridAxis::RowByRow;
    int column = rowByRow ? index % shape.columns : index / shape.rows;
    int row = rowByRow ? index / shape.columns : index % shape.rows;
    if (corner == GridCorner::UpperRight || corner == GridCorner::LowerRight)
        column = shape.columns - 1 - column;
    if (corner == GridCorner::UpperLeft || corner == GridCorner::UpperRight) row = shape.rows - 1 - row;
    const Vec2 lowerLeft = Vec2{area.x, area.y} + (area.Size() - SizeOf(shape)) * Alignment() +
                           Vec2{static_cast<float>(column), static_cast<float>(row)} * (cellSize + Spacing());
    return {lowerLeft.x, lowerLeft.y, cellSize.x, cellSize.y};
}

Vec2 GridLayout::Room() const {
    const LayoutRect* own = Object().Rect();
    return own ? own->Size() - Vec2{Padding().Width(), Padding().Height()} : Vec2();
}

float GridLayout::MeasureWidth(const Children& children) const {
    return SizeOf(ShapeOf(static_cast<int>(children.size()), Room())).x;
}

float GridLayout::MeasureHeight(const Children& children, float width) const {
    return SizeOf(ShapeOf(static_cast<int>(children.size()), {width, Room().y})).y;
}

void GridLayout::Place(const Children& children, const Rect& area) const {
    const int count = static_cast<int>(children.size());
    const Shape shape = ShapeOf(count, area.Size());
    for (int i = 0; i < count; ++i)
        PlaceChild(*children[i], CellOf(i, shape, area));
}

void GridLayout::Describe(Fields& fields) {
    LayoutGroup::Describe(fields);
    fields.Add("cellSize", cellSize)
        .Add("columns", columns)
        .Add("rows", rows)
        .Choice("startCorner", corner,
                {{"upper left", GridCorner::UpperLeft},
                 {"upper right", GridCorner::UpperRight},
                 {"lower left", GridCorner::LowerLeft},
                 {"lower right", GridCorner::LowerRight}})
        .Choice("startAxis", axis,
                {{"row by row", GridAxis::RowByRow}, {"column by column", GridAxis::ColumnByColumn}});
}

}  // namespace engine
