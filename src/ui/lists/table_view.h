#pragma once

#include "engine/ui/scroll_view.h"

#include <deque>
#include <functional>
#include <vector>

namespace ui {

// The side at which the cells begin.
enum class ItemAlign { LeftOrTop, RightOrBottom };
enum class ResetPos { No, Yes };

// A row of a vertical table, or a column of a horizontal one.
struct CellGroup {
    // In the content's coordinates. Its x and y are those of the edge at which the cells begin.
    engine::Rect rect;
    std::vector<engine::Handle<engine::LayoutRect>> items;
    int startIdx = 0;
    // Of its last cell.
    int endIdx = 0;
    bool isShown = false;
};

// A list that holds objects only for the cells in view. Its owner says how many cells there are and how large
// each is, hands out an object of that size for a cell that comes into view, and takes back those that leave.
// Cells that fit beside each other share a row (a column, in a horizontal table). Drags across it go to its
// parents.
//
// Anchors and pivot of the content lie in the middle of the side at which the cells begin. A refresh, clear
// or focus that the owner asks for from one of its answers takes place when that answer has been given.
class TableView : public engine::ScrollView {
public:
    TableView() { SetCrossDrags(engine::CrossDrags::ToParents); }

    // Of several who answer, the last one counts.
    engine::Subscription OnGetTotalCellItemCount(std::function<int()> answer);
    engine::Subscription OnGetCellItemSize(std::function<engine::Vec2(int index)> answer);
    // The object needs a LayoutRect.
    engine::Subscription OnGetCellItem(std::function<engine::SceneObject*(int index)> answer);
    engine::Subscription OnReleaseCellItem(std::function<void(engine::SceneObject&)> listener);
    // With the content's anchored position.
    engine::Subscription OnScrolling(std::function<void(engine::Vec2)> listener);

    // Hands all objects back and forgets the cells.
    virtual void ClearAllCells();
    // Asks for count and sizes again. It stays where it is, or goes on as FocusItem.
    virtual void RefreshAll(ResetPos resetPos = ResetPos::No, int focusIdx = 0, float focusPosRate = 0,
                            float focusDuration = 0);
    // Glides until the cell stands at that fraction of the view, 0 being the side at which the cells begin,
    // as far as the content reaches. A finger stops it.
    virtual void FocusItem(int index, float posRate = 0, float duration = 1);

    // The last group's for an index that there is not; zero without cells.
    engine::Rect GetGroupRect(int index) const;
    // None while the cell is out of view.
    engine::LayoutRect* GetListItem(int index) const;

    ItemAlign Align() const { return itemAlign; }
    void SetAlign(ItemAlign side) { itemAlign = side; }
    engine::Vec2 Spacing() const { return spacing; }
    void SetSpacing(engine::Vec2 gaps) { spacing = gaps; }

    void WhenCreated() override;
    void WhenResized() override;
    void LateEachFrame() override;
    void OnPotentialDrag(const engine::PointerEvent& event) override;
    void Describe(engine::Fields& fields) override;

protected:
    virtual void FillGroup(int groupIndex);
    virtual void ReleaseGroup(int groupIndex);

private:
    // Distances from the side at which the cells begin.
    struct Span {
        float start, end;
    };

    // False, and reported, while direction and anchors don't fit.
    bool CheckInitialize();
    // The way in which the groups follow each other, and that in which the cells of one do.
    engine::Vec2 Along() const;
    engine::Vec2 Across() const;
    Span SpanOf(const CellGroup& group) const;
    Span GetContentStartEndPosition() const;
    const CellGroup& GroupOf(int index) const;

    void Perform(std::function<void()> step);
    void PerformWaitingSteps();
    void ReleaseAll();
    void PackGroups();
    void ShowVisibleRun();
    void PlaceItem(engine::LayoutRect& item, const CellGroup& group, float across) const;
    void Focus(int index, float posRate, float duration);
    engine::Task<> CoMoveContent(engine::Vec2 target, float duration);

    ItemAlign itemAlign = ItemAlign::LeftOrTop;
    engine::Vec2 spacing;
    engine::Listeners<int&> countAnswers;
    engine::Listeners<int, engine::Vec2&> sizeAnswers;
    engine::Listeners<int, engine::SceneObject*&> itemAnswers;
    engine::Listeners<engine::SceneObject&> releaseListeners;

    bool isInitialized = false;
    engine::Subscription scrolling;
    std::vector<CellGroup> groups;
    std::vector<int> shownGroups;
    engine::RoutineId glide = 0;
    // What calls the owner runs one step at a time, so that no answer changes the groups under a loop.
    std::deque<std::function<void()>> waitingSteps;
    bool isPerforming = false;
    // A refresh or clear waits: the owner's cells are no longer those of the groups.
    bool isOutdated = false;
};

}  // namespace ui
