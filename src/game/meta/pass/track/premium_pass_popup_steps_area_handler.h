#pragma once

#include "engine/core/listeners.h"
#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"

#include <algorithm>
#include <limits>
#include <map>
#include <vector>

namespace ui {
class TableView;
}

namespace game {

class PremiumPassStep;

// Feeds the list of the pass with rows from the pool: the two start steps, then the track. It is told of
// steps, and knows their cells. An animation reaches the rows in view; the others are right when they come.
class PremiumPassPopupStepsAreaHandler final : public engine::Component {
public:
    static constexpr int startCells = 2;

    static int ConvertToStepIndexInScrollArea(int stepIndex);
    // 0 for the start cells.
    static int ConvertToStepIndex(int cell) { return std::max(cell - startCells, 0); }
    static const PremiumPassStep& GetStepInfo(int cell);

    ui::TableView& TableView() const { return *tableView; }
    float StepHeight() const { return stepHeight; }
    // By cell.
    const std::map<int, engine::SceneObject*>& ShownItems() const { return shownItems; }
    engine::Vec2 CalculateScrollAnchorPos(int cell) const;

    void Initialize(float canvasWidth);
    void UnInitialize();
    void InitPos(int stepIndex);
    void FocusWhenTutorial();
    void RefreshView();

    engine::Task<> AnimScrollMove(int destStepIndex);
    // The steps that were reached brighten.
    void AnimTierComplete(int startIndex, int destIndex);
    // Those that were left behind offer their rewards.
    void AnimPrevStep(int startIndex, int destIndex);
    // The new step in progress lights up.
    void AnimTierUnlock(int stepIndex);
    void AnimPremiumUnlock();

    void Describe(engine::Fields& fields) override;

private:
    static int TableViewOnOnGetTotalCellItemCount();
    engine::Vec2 TableViewOnOnGetCellItemSize(int cell) const;
    engine::SceneObject* TableViewOnOnGetCellItem(int cell);
    void TableViewOnOnReleaseCellItem(engine::SceneObject& row);
    // In the order of their cells.
    template <typename Row>
    std::vector<Row*> RowsInView(int firstCell = 0, int lastCell = std::numeric_limits<int>::max()) const;

    ui::TableView* tableView = nullptr;
    float stepHeight = 0, bonusStepHeight = 0, stepWidth = 0;
    std::map<int, engine::SceneObject*> shownItems;
    std::vector<engine::Subscription> answers;
};

}  // namespace game
