#include "game/social/ranking/pinned_row_table.h"

#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "ui/lists/table_view.h"

namespace game {

using namespace engine;

const std::string& PinnedRowTable::Name() const {
    return Object().Name();
}

void PinnedRowTable::SetActiveObject(bool isActive) {
    Object().SetActive(isActive);
}

void PinnedRowTable::RefreshAll() {
    // The copy of a row beyond the list never goes, and would hide the last one for good.
    const bool staysPinned = RowCount() > 0 && MyRank() > RowCount();
    tableView->Object().Rect()->Fill({.bottom = staysPinned ? PinnedRow().Rect()->Size().y : 0});
    Release();
    tableView->RefreshAll(ui::ResetPos::Yes);
}

void PinnedRowTable::ScrollToItem(int idx) {
    tableView->FocusItem(idx, 0, 0.5f);
}

void PinnedRowTable::FocusOnTop() {
    if (RowCount() > 0) tableView->FocusItem(0, 0, 0);
}

void PinnedRowTable::ClearAllCells() {
    tableView->ClearAllCells();
}

void PinnedRowTable::Pin(SceneObject& row, float margin) {
    LayoutRect& rect = *row.Rect();
    rect.SetAnchors({0.5f, 0});
    rect.SetPivot({0.5f, 0.5f});
    rect.SetAnchoredPosition({0, rect.Size().y / 2 + margin});
}

void PinnedRowTable::CheckAndActiveMyItem() {
    const std::optional<int> rank = MyRank();
    if (rank && RowCount() > 0) PinnedRow().SetActive(IsBelowView(*rank));
}

bool PinnedRowTable::IsBelowView(int rank) {
    // Not by way of the world, in which a popup that opens has no size yet.
    if (!viewportCorners) viewportCorners = tableView->Viewport().Area();
    const float viewBottom = viewportCorners->y - tableView->Content()->Object().LocalPosition().y;
    // The player's own index is rank - 1, and a group's y is its upper edge.
    if (pins == Pins::WhenRowHasLeft)
        return RowCount() < rank || tableView->GetGroupRect(rank - 1).y <= viewBottom;
    // At the end of the list, the last row stands in.
    return tableView->GetGroupRect(rank + 1).y < viewBottom - PinnedRow().Rect()->Size().y;
}

void PinnedRowTable::WhenEnabled() {
    answers = {
        tableView->OnGetTotalCellItemCount([this] { return RowCount(); }),
        tableView->OnGetCellItemSize([this](int) { return PinnedRow().Rect()->Size(); }),
        tableView->OnGetCellItem(
            [this](int index) { return &CreateRow(index, tableView->Content()->Object()); }),
        tableView->OnReleaseCellItem([this](SceneObject& row) { DestroyRow(row); }),
        tableView->OnScrolling([this](Vec2) { CheckAndActiveMyItem(); }),
    };
}

void PinnedRowTable::Describe(Fields& fields) {
    fields.Add("tableView", tableView).Add("myItemsRoot", myItemsRoot);
}

}  // namespace game
