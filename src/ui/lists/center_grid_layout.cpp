/*
 * Takes the last row or column as a grid of its own, so that it is aligned by its own length
 * instead of that of a full line.
 */
#include "ui/lists/center_grid_layout.h"

namespace ui {

using namespace engine;

void CenterGridLayout::Place(const Children& children, const Rect& area) const {
    if (children.empty()) return;
    const int count = static_cast<int>(children.size());
    const Shape shape = ShapeOf(count, area.Size());
    const bool rowByRow = StartAxis() == GridAxis::RowByRow;
    // From 1 up to a full line: in 3 columns, 7 cells leave (7 - 1) % 3 + 1 = 1 and 6 leave 3, not
    // 0.
    const int lastCount = (count - 1) % (rowByRow ? shape.columns : shape.rows) + 1;
    const Shape lastLine = rowByRow ? Shape{lastCount, 1} : Shape{1, lastCount};
    for (int i = 0; i < count; ++i) {
        Rect cell = CellOf(i, shape, area);
        if (const int inLast = i - (count - lastCount); inLast >= 0) {
            const Rect alone = CellOf(inLast, lastLine, area);
            (rowByRow ? cell.x : cell.y) = rowByRow ? alone.x : alone.y;
        }
        PlaceChild(*children[i], cell);
    }
}

}  // namespace ui
