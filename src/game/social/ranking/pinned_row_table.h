#pragma once

#include "engine/core/listeners.h"
#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"

#include <optional>
#include <vector>

namespace engine {
class LayoutRect;
}
namespace ui {
class TableView;
}

namespace game {

// A ranking of which only the rows in view exist. While the player's own row lies below the view, a copy of
// it stands at the lower edge. All rows are as large as that copy. A derived class holds the data and makes
// the rows; its template builds on "RankingTable".
class PinnedRowTable : public engine::Component {
public:
    // When the copy comes.
    enum class Pins { AsRowLeaves, WhenRowHasLeft };

    const std::string& Name() const;
    void SetActiveObject(bool isActive);

    // Lays the rows out anew and shows the first at the top.
    void RefreshAll();
    // Glides until that row, counted from 0, is at the top.
    void ScrollToItem(int idx);
    void FocusOnTop();
    // Without rows or a rank it changes nothing.
    void CheckAndActiveMyItem();
    // The view is measured anew at the next check, as it is after RefreshAll.
    void Release() { viewportCorners.reset(); }

    void WhenEnabled() override;
    void WhenDisabled() override { answers.clear(); }
    void Describe(engine::Fields& fields) override;

protected:
    explicit PinnedRowTable(Pins pins) : pins(pins) {}

    virtual int RowCount() const = 0;
    // The player's, from 1.
    virtual std::optional<int> MyRank() const = 0;
    virtual engine::SceneObject& CreateRow(int index, engine::SceneObject& parent) = 0;
    virtual void DestroyRow(engine::SceneObject& row) = 0;
    // The copy; made below MyItemsRoot and given to Pin when it is first asked for.
    virtual engine::SceneObject& PinnedRow() = 0;

    engine::SceneObject& MyItemsRoot() const { return *myItemsRoot; }
    // Stands a row that far above the lower edge of MyItemsRoot.
    static void Pin(engine::SceneObject& row, float margin = 0);
    // Gives every row in view to DestroyRow.
    void ClearAllCells();

private:
    bool IsBelowView(int rank);

    const Pins pins;
    ui::TableView* tableView = nullptr;
    engine::SceneObject* myItemsRoot = nullptr;
    std::optional<engine::Rect> viewportCorners;  // in the view's own space
    std::vector<engine::Subscription> answers;
};

}  // namespace game
