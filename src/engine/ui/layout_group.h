#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/component.h"

#include <vector>

namespace engine {

class LayoutRect;

// Arranges the rectangles of its object's active children when something about them has changed: before the
// next picture, or at once by Arrange.
class LayoutGroup : public Component {
public:
    void SetPadding(Borders distances);
    void SetSpacing(Vec2 gaps);
    // Where the children stand when there is room to spare: (0, 0) lower left, (0.5, 0.5) in the middle.
    void SetAlignment(Vec2 fraction);
    // Makes the own rectangle as large as its content, along the axes that the content stretches.
    void SetFitting(bool fits);

    Borders Padding() const { return padding; }
    Vec2 Spacing() const { return spacing; }
    Vec2 Alignment() const { return alignment; }

    void Arrange();

    void WhenCreated() override { AskToSettle(); }
    void WhenResized() override { AskToArrange(); }
    void WhenChildrenChanged() override { AskToArrange(); }
    void Settle() override { Arrange(); }
    void Describe(Fields& fields) override;

protected:
    // The size that the children need, without padding.
    virtual Vec2 Measure(const std::vector<LayoutRect*>& children) const = 0;
    // Places them in the area, which leaves the padding out.
    virtual void Place(const std::vector<LayoutRect*>& children, const Rect& area) const = 0;
    // An axis of 0 keeps the own size when fitting.
    virtual Vec2 FittedAxes() const = 0;

    // Puts the child's rectangle there, in the coordinates of the own one.
    static void PlaceChild(LayoutRect& child, Vec2 lowerLeft);

private:
    // Placing the children changes them, which must not call for arranging them again.
    void AskToArrange() {
        if (!isArranging) AskToSettle();
    }

    Borders padding;
    Vec2 spacing, alignment{0.5f, 0.5f};
    bool fitting = false;
    bool isArranging = false;
};

// From the left to the right.
class RowLayout final : public LayoutGroup {
protected:
    Vec2 Measure(const std::vector<LayoutRect*>& children) const override;
    void Place(const std::vector<LayoutRect*>& children, const Rect& area) const override;
    Vec2 FittedAxes() const override { return {1, 0}; }
};

// From the top down.
class ColumnLayout final : public LayoutGroup {
protected:
    Vec2 Measure(const std::vector<LayoutRect*>& children) const override;
    void Place(const std::vector<LayoutRect*>& children, const Rect& area) const override;
    Vec2 FittedAxes() const override { return {0, 1}; }
};

// Rows of cells of one size, from the upper left. Derive from it to arrange cells otherwise.
class GridLayout : public LayoutGroup {
public:
    Vec2 CellSize() const { return cellSize; }
    void SetCellSize(Vec2 size);
    // 0: as many as fit.
    void SetColumns(int count);

    void Describe(Fields& fields) override;

protected:
    int ColumnsIn(float width) const;
    Vec2 Measure(const std::vector<LayoutRect*>& children) const override;
    void Place(const std::vector<LayoutRect*>& children, const Rect& area) const override;
    Vec2 FittedAxes() const override { return {0, 1}; }

private:
    Vec2 SizeOf(int columns, int count) const;

    Vec2 cellSize{100, 100};
    int columns = 0;
};

}  // namespace engine
