/*
 * Checks a table that creates cells only for what its window shows, scrolling along any of four
 * directions. The table asks the test for the count, sizes and cells through callbacks, moves the
 * cells it gets below its content, and hands them back for release. Tests change count, sizeOf or
 * onCell, refresh or scroll, and then look at which cells are held and where.
 */
#include "ui/lists/table_view.h"

#include "lists/lists_fixture.h"

namespace ui {
namespace {

using namespace engine;

class TableViewTest : public ListsTest {
protected:
    // 300 x 400, with its cells beginning at that side.
    TableView& AddTable(Vec2 side) {
        SceneObject& object = root.AddChild("Table");
        object.Add<LayoutRect>().SetSize({300, 400});
        auto& content = object.AddChild("Content").Add<LayoutRect>();
        content.SetAnchors(side);
        content.SetPivot(side);
        auto& table = object.Add<TableView>();
        table.SetContent(&content);
        // A side with x 0.5 is the top or bottom edge and scrolls vertically; one with y 0.5 is
        // the left or right edge and scrolls horizontally.
        table.SetDirections(side.y == 0.5f, side.x == 0.5f);
        table.SetAlign(side.x == 0 || side.y == 1 ? ItemAlign::LeftOrTop : ItemAlign::RightOrBottom);
        table.SetSpacing({10, 5});
        answers = {table.OnGetTotalCellItemCount([this] { return count; }),
                   table.OnGetCellItemSize([this](int index) { return sizeOf(index); }),
                   table.OnGetCellItem([this](int index) { return &MakeCell(index); }),
                   table.OnReleaseCellItem([](SceneObject& cell) { cell.Destroy(); })};
        // Refreshing asks for count, sizes and cells, so the callbacks must be in place before it.
        table.RefreshAll();
        return table;
    }
    SceneObject& MakeCell(int index) {
        // Fails if the table asks for a cell beyond the current count, also when the count shrinks
        // during a refresh.
        EXPECT_LT(index, count);
        SceneObject& cell = root.AddChild(std::to_string(index));
        cell.Add<LayoutRect>().SetSize(sizeOf(index));
        // The new cell still hangs below the root here, so a refresh from onCell meets it before
        // the table has taken it over.
        if (onCell) onCell(index);
        return cell;
    }
    static int Held(const TableView& table) { return table.Content()->Object().ChildCount(); }

    int count = 7;
    std::function<Vec2(int)> sizeOf = [](int) { return Vec2{100, 50}; };
    std::function<void(int)> onCell;
    std::vector<Subscription> answers;
};

TEST_F(TableViewTest, PacksRowsAndRestsAtTheSideWhereTheyBegin) {
    const TableView& table = AddTable({0.5f, 1});
    // Two cells and a gap take 210 of the 300, and a third would need 320. Seven cells thus make
    // four rows: 4 * 50 + 3 * 5 = 215.
    EXPECT_EQ(table.Content()->Size(), (Vec2{210, 215}));
    EXPECT_EQ(table.GetGroupRect(3), (Rect{0, -55, 210, 50}));
    // An index past the end is answered with the last row, which holds one cell: 3 * 55 = 165 down
    // and 100 wide.
    EXPECT_EQ(table.GetGroupRect(99), (Rect{0, -165, 100, 50}));
    // The content is centred, so its left edge is at -105 and the second column at 5. The window's
    // top is at 200; less 55 and the height of 50 gives 95.
    EXPECT_EQ(table.GetListItem(3)->WorldArea(), (Rect{5, 95, 100, 50}));
    EXPECT_FALSE(table.GetListItem(7) || table.GetListItem(-1));

    const TableView& chat = AddTable({0.5f, 0});
    loop.RunFor(1);
    EXPECT_EQ(chat.GetListItem(0)->WorldArea().y, -200);
}

TEST_F(TableViewTest, HoldsOnlyTheCellsInViewAndGlidesToOneInAllFourDirections) {
    count = 10'000;
    sizeOf = [](int index) { return Vec2{80.0f + index % 3 * 60, 90.0f + index % 4 * 50}; };
    for (const Vec2 side : {Vec2{0.5f, 1}, Vec2{0.5f, 0}, Vec2{0, 0.5f}, Vec2{1, 0.5f}}) {
        TableView& table = AddTable(side);
        // Points from the starting side into the list, for example {0, -1} for a list that begins
        // at the top. The dot product then measures along the scrolling axis alone.
        const Vec2 along = Vec2{1, 1} - side * 2;
        const auto edgeOf = [&](const LayoutRect& rect, Vec2 at) {
            return Dot(rect.WorldArea().At(at), along);
        };
        table.FocusItem(5000, 0.5f, 0.5f);
        loop.RunFor(0.25);
        // On the way between the two, neither the start nor the target is in view, so neither is
        // held.
        EXPECT_FALSE(table.GetListItem(0) || table.GetListItem(5000));
        loop.RunFor(0.5);
        ASSERT_TRUE(table.GetListItem(5000));
        EXPECT_NEAR(edgeOf(*table.GetListItem(5000), {0.5f, 0.5f}), 0, 1);
        EXPECT_THAT(Held(table), testing::AllOf(testing::Ge(3), testing::Le(10)));

        // An index past the end means the last cell, and with both numbers 0 the table is there
        // without running a frame.
        table.FocusItem(count + 5, 0, 0);
        ASSERT_TRUE(table.GetListItem(count - 1));
        const Vec2 farSide = Vec2{1, 1} - side;
        // The far end of the content meets the far end of the window, so the list does not scroll
        // past its last cell.
        EXPECT_NEAR(edgeOf(*table.Content(), farSide), edgeOf(*table.Object().Rect(), farSide), 1);
        table.ClearAllCells();
        EXPECT_EQ(Held(table), 0);
    }
}

TEST_F(TableViewTest, ACellLargerThanTheWindowIsHeldAloneAndEmptyCellsDoNoHarm) {
    sizeOf = [](int) { return Vec2{500, 2000}; };
    TableView& table = AddTable({0.5f, 1});
    // Cells repeat every 2005, so cell 1 covers 2005 to 4005 and the window, 2800 to 3200, lies
    // wholly inside it.
    table.SetPosition({0, 2800});
    EXPECT_EQ(Held(table), 1);
    EXPECT_TRUE(table.GetListItem(1));

    // Cells without any extent, and then a negative count, must neither hang the table nor leave a
    // size behind.
    sizeOf = [](int) { return Vec2{0, -5}; };
    table.RefreshAll(ResetPos::Yes);
    count = -1;
    table.RefreshAll();
    EXPECT_EQ(Held(table), 0);
    EXPECT_EQ(table.Content()->Size(), Vec2());
}

TEST_F(TableViewTest, MayBeRefreshedFromItsOwnCellCallback) {
    TableView& table = AddTable({0.5f, 1});
    // The refresh from inside cell 2 leaves two cells, so the pass that was under way must stop
    // and not ask for cell 3.
    onCell = [&](int index) {
        if (index != 2) return;
        count = 2;
        table.RefreshAll();
    };
    table.RefreshAll();
    EXPECT_EQ(Held(table), 2);

    // Here each new cell asks for another refresh, which would never end if each request were
    // followed at once.
    onCell = [&](int) { table.RefreshAll(); };
    table.RefreshAll();
    onCell = nullptr;
    loop.RunFrame();
    EXPECT_EQ(Held(table), 2);
    // Only the table is left below the root: cells made in passes that were given up have been
    // released too.
    EXPECT_EQ(root.ChildCount(), 1);
}

TEST_F(TableViewTest, WrongAnchorsAreReportedAndNothingIsShown) {
    // At 0.7 the content is anchored to neither end. The fixture then aligns to the bottom, hence
    // the wording of the message.
    EXPECT_EQ(Held(AddTable({0.5f, 0.7f})), 0);
    EXPECT_EQ(Logged("Vertical-Bottom must content set center-bottom anchored!"), 1);
}

}  // namespace
}  // namespace ui
