#include "engine/ui/layout_group.h"

#include "engine/scene/layout_rect.h"
#include "engine/ui/layout_element.h"
#include "engine/ui/safe_area.h"
#include "scene_fixture.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

using testing::ElementsAre;

class LayoutGroupTest : public SceneTest {
protected:
    LayoutGroupTest() { list.Add<LayoutRect>().SetSize({300, 200}); }
    void AddChildren(int count, Vec2 size = {50, 40}) {
        for (int i = 0; i < count; ++i)
            list.AddChild("Child").Add<LayoutRect>().SetSize(size);
    }
    std::vector<Vec2> Places() {
        scene.BuildDrawOrder();
        std::vector<Vec2> places;
        for (int i = 0; i < list.ChildCount(); ++i)
            places.push_back(list.Child(i).LocalPosition().Flat());
        return places;
    }

    SceneObject& list = root.AddChild("List");
};

TEST_F(LayoutGroupTest, ARowLeavesOutWhatIsSwitchedOff) {
    list.Add<RowLayout>().SetSpacing({10, 0});
    AddChildren(3);
    EXPECT_THAT(Places(), ElementsAre(Vec2{-60, 0}, Vec2{0, 0}, Vec2{60, 0}));
    list.Child(0).SetActive(false);
    EXPECT_THAT(Places(), ElementsAre(Vec2{-60, 0}, Vec2{-30, 0}, Vec2{30, 0}));
    list.Child(2).Rect()->SetSize({110, 40});
    EXPECT_THAT(Places(), ElementsAre(Vec2{-60, 0}, Vec2{-60, 0}, Vec2{30, 0}));
}

TEST_F(LayoutGroupTest, AColumnFitsItsContent) {
    auto& column = list.Add<ColumnLayout>();
    column.SetPadding({0, 20, 0, 10});
    column.SetFitting(true);
    AddChildren(2);
    EXPECT_THAT(Places(), ElementsAre(Vec2{0, 15}, Vec2{0, -25}));
    EXPECT_EQ(list.Rect()->Size(), (Vec2{300, 110}));
}

TEST_F(LayoutGroupTest, AGridFillsRowsFromTheUpperLeft) {
    auto& grid = list.Add<GridLayout>();
    grid.SetCellSize({80, 50});
    grid.SetSpacing({10, 10});
    AddChildren(4);
    EXPECT_THAT(Places(), ElementsAre(Vec2{-90, 30}, Vec2{0, 30}, Vec2{90, 30}, Vec2{-90, -30}));
    grid.SetColumns(2);
    EXPECT_THAT(Places(), ElementsAre(Vec2{-45, 30}, Vec2{45, 30}, Vec2{-45, -30}, Vec2{45, -30}));
}

TEST_F(LayoutGroupTest, AGridBeginsInItsCornerAndGoesAlongItsAxis) {
    auto& grid = list.Add<GridLayout>();
    AddChildren(3);
    grid.SetRows(2);
    grid.SetStart(GridCorner::LowerRight, GridAxis::ColumnByColumn);
    EXPECT_THAT(Places(), ElementsAre(Vec2{50, -50}, Vec2{50, 50}, Vec2{-50, -50}));
    grid.SetStart(GridCorner::UpperRight, GridAxis::RowByRow);
    EXPECT_THAT(Places(), ElementsAre(Vec2{50, 50}, Vec2{-50, 50}, Vec2{50, -50}));
    grid.SetRows(0);
    grid.SetCellSize({0, 0});
    EXPECT_THAT(Places(), testing::Each(Vec2{0, 0}));
}

TEST_F(LayoutGroupTest, ARowSharesOutItsRoom) {
    auto& row = list.Add<RowLayout>();
    AddChildren(3);
    const auto sizes = [&] {
        Places();
        return std::vector{list.Child(0).Rect()->Size(), list.Child(1).Rect()->Size(),
                           list.Child(2).Rect()->Size()};
    };
    row.SetChildSizes(ChildSize::Preferred, ChildSize::Own);
    list.Child(0).Add<LayoutElement>().SetPreferred({70, -1});
    list.Child(1).Add<LayoutElement>().SetFlexible(1);
    EXPECT_THAT(sizes(), ElementsAre(Vec2{70, 40}, Vec2{180, 40}, Vec2{50, 40}));
    list.Child(0).Get<LayoutElement>()->SetPreferred({400, -1});
    EXPECT_THAT(sizes(), ElementsAre(Vec2{250, 40}, Vec2{0, 40}, Vec2{50, 40}));
    list.Child(0).Get<LayoutElement>()->SetIgnored(true);
    row.SetChildSizes(ChildSize::Fill, ChildSize::Fill);
    EXPECT_THAT(sizes(), ElementsAre(Vec2{250, 40}, Vec2{150, 200}, Vec2{150, 200}));
}

TEST_F(LayoutGroupTest, AChangeDeepInsideReachesTheOutermostLayout) {
    list.Add<ColumnLayout>().SetChildSizes(ChildSize::Fill, ChildSize::Preferred);
    list.Add<SizeFitter>().SetFit(SizeFitter::Fit::Height);
    AddChildren(2);
    SceneObject& row = list.Child(0);
    row.Add<RowLayout>().SetChildSizes(ChildSize::Fill, ChildSize::Preferred);
    row.AddChild("Cell").Add<LayoutRect>();
    auto& cell = row.Child(0).Add<LayoutElement>();
    for (const float height : {10.0f, 500.0f, 20.0f}) {
        cell.SetPreferred({-1, height});
        Places();
        EXPECT_EQ(row.Child(0).Rect()->Size(), (Vec2{300, height}));
        EXPECT_EQ(list.Rect()->Size(), (Vec2{300, height + 40}));
    }
}

TEST_F(LayoutGroupTest, TheSafeAreaFollowsTheScreen) {
    SceneObject& frame = root.AddChild("Frame");
    frame.Add<LayoutRect>();
    frame.Add<SafeArea>();
    scene.SetScreen(ScreenArea(1080, 2340, {0, 90, 0, 60}));
    loop.RunFrame();
    const Rect area = frame.Rect()->WorldArea();
    EXPECT_NEAR(area.Top(), 720, 0.01);
    EXPECT_NEAR(area.y, -740, 0.01);
    EXPECT_NEAR(area.width, 720, 0.01);
}

}  // namespace
}  // namespace engine
