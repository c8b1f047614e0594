/*
 * Checks where a grid of three columns puts its last cell when the last line is not full.
 */
#include "ui/lists/center_grid_layout.h"

#include "lists/lists_fixture.h"

namespace ui {
namespace {

using namespace engine;

using CenterGridLayoutTest = ListsTest;

TEST_F(CenterGridLayoutTest, TheLastLineIsAlignedByItself) {
    // Cells are 100 apart, around the centre. Seven cells make rows of 3, 3 and 1, so the last
    // sits at x 0. Five from the lower right leave a row of two at 50 and -50, filled from the
    // right. By columns, five make 2, 2 and 1.
    const struct {
        int count;
        GridCorner corner;
        GridAxis axis;
        Vec2 last;
    } cases[]{{7, GridCorner::UpperLeft, GridAxis::RowByRow, {0, -100}},
              {6, GridCorner::UpperLeft, GridAxis::RowByRow, {100, -50}},
              {5, GridCorner::LowerRight, GridAxis::RowByRow, {-50, 50}},
              {5, GridCorner::UpperLeft, GridAxis::ColumnByColumn, {100, 0}}};
    for (const auto& [count, corner, axis, last] : cases) {
        SceneObject& object = root.AddChild("Grid");
        object.Add<LayoutRect>().SetSize({500, 500});
        auto& grid = object.Add<CenterGridLayout>();
        grid.SetColumns(3);
        grid.SetStart(corner, axis);
        // Arranging a grid that has no cells yet must do no harm.
        grid.Arrange();
        for (int i = 0; i < count; ++i)
            object.AddChild("Cell").Add<LayoutRect>();
        grid.Arrange();
        EXPECT_EQ(object.Child(count - 1).LocalPosition().Flat(), last) << count;
    }
}

}  // namespace
}  // namespace ui
