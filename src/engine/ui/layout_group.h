#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/component.h"
#include "engine/scene/content_size.h"

#include <vector>

namespace engine {

class LayoutRect;

// Arranges the rectangles of its object's active children when something about them has changed: before the
// next picture, or at once by Arrange.
class LayoutGroup : public Component, public SizedContent, public ContentSizeListener {
public:
    void SetPadding(Borders distances);
    void SetSpacing(Vec2 gaps);
    // Where the children stand when there is room to spare: (0, 0) lower left, (0.5, 0.5) in the middle.
    void SetAlignment(Vec2 fraction);
    // Makes the own rectangle as large as its content, along the axis that the content stretches.
    void SetFitting(bool fits);

    Borders Padding() const { return padding; }
    Vec2 Spacing() const { return spacing; }
    Vec2 Alignment() const { return alignment; }

    void Arrange();

    // With the padding.
    float PreferredWidth() const override;
    float PreferredHeight(float width) const override;

    void WhenCreated() override { AskToSettle(); }
    void WhenResized() override { AskToArrange(); }
    void WhenChildrenChanged() override;
    void WhenContentSizeChanged() override {}
    void Settle() override { Arrange(); }
    void Describe(Fields& fields) override;

protected:
    using Children = std::vector<LayoutRect*>;

    // What the children need. Here and below, sizes and areas leave the padding out.
    virtual float MeasureWidth(const Children& children) const = 0;
    virtual float MeasureHeight(const Children& children, float width) const = 0;
    virtual void Place(const Children& children, const Rect& area) const = 0;
    // Whether more children make it wider rather than higher.
    virtual bool GrowsSideways() const = 0;

    // Puts the child's rectangle there, in the coordinates of the own one.
    static void PlaceChild(LayoutRect& child, const Rect& place);
    // Placing the children changes them, which must not call for arranging them again.
    void AskToArrange() {
        if (!isArranging) AskToSettle();
    }

private:
    Children ArrangedChildren() const;

    Borders padding;
    Vec2 spacing, alignment{0.5f, 0.5f};
    bool fitting = false;
    bool isArranging = false;
};

// How a row or a column sizes its children along one axis.
enum class ChildSize {
    Own,        // not at all
    Preferred,  // as they would like to be, as far as there is room; flexible ones share what is left
    Fill,       // so that together they fill the layout
};

// What rows and columns share.
class LineLayout : public LayoutGroup {
public:
    void SetChildSizes(ChildSize width, ChildSize height);

    void WhenContentSizeChanged() override;
    void Describe(Fields& fields) override;

protected:
    float MeasureWidth(const Children& children) const override;
    float MeasureHeight(const Children& children, float width) const override;
    void Place(const Children& children, const Rect& area) const override;

private:
    // One axis of the layout, with what the children would like to measure along it.
    struct Extent;

    Extent Across(const Children& children) const;
    Extent Upwards(const Children& children, const std::vector<float>& widths) const;

    ChildSize childWidth = ChildSize::Own, childHeight = ChildSize::Own;
};

// From the left to the right.
class RowLayout final : public LineLayout {
protected:
    bool GrowsSideways() const override { return true; }
};

// From the top down.
class ColumnLayout final : public LineLayout {
protected:
    bool GrowsSideways() const override { return false; }
};

enum class GridCorner { UpperLeft, UpperRight, LowerLeft, LowerRight };
enum class GridAxis { RowByRow, ColumnByColumn };

// Cells of one size, filled line by line from a corner. Derive from it to arrange cells otherwise.
class GridLayout : public LayoutGroup {
public:
    void SetCellSize(Vec2 size);
    // Fixing one of them frees the other. With neither, a line has as many cells as fit.
    void SetColumns(int count);
    void SetRows(int count);
    GridAxis StartAxis() const { return axis; }
    void SetStart(GridCorner firstCell, GridAxis direction);

    void Describe(Fields& fields) override;

protected:
    // The columns and rows that are in use.
    struct Shape {
        int columns = 0, rows = 0;
    };

    Shape ShapeOf(int count, Vec2 room) const;
    Vec2 SizeOf(Shape shape) const;
    // Where a cell lies when the shape is aligned in the area.
    Rect CellOf(int index, Shape shape, const Rect& area) const;

    float MeasureWidth(const Children& children) const override;
    float MeasureHeight(const Children& children, float width) const override;
    void Place(const Children& children, const Rect& area) const override;
    bool GrowsSideways() const override {
        return rows > 0 || (columns <= 0 && axis == GridAxis::ColumnByColumn);
    }

private:
    Vec2 Room() const;

    Vec2 cellSize{100, 100};
    int columns = 0, rows = 0;
    GridCorner corner = GridCorner::UpperLeft;
    GridAxis axis = GridAxis::RowByRow;
};

}  // namespace engine
