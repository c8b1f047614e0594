/*
 * Times one scroll step of TableView and of VerticalAutoContent, each over 100 and over 10,000
 * rows. Rows supplies the scene, the scroll positions and a pool: a released row goes to the spare
 * ones, and the next request takes it from there. The table reaches the pool through callbacks,
 * the other list through the generator interface. Both report how many objects lie under the
 * content at the end.
 */
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "ui/lists/table_view.h"
#include "ui/lists/vertical_auto_content.h"

#include <benchmark/benchmark.h>

namespace ui {
namespace {

using namespace engine;

// A window on rows that are used again. Each step brings one row into view, so its time should not depend on
// how many there are.
class Rows final : public IAutoContentGenerator {
public:
    static constexpr Vec2 rowSize{600, 100};

    explicit Rows(int count) : count(count) {
        window.Add<LayoutRect>().SetSize({600, 1000});
        content.SetAnchors({0.5f, 1});
        content.SetPivot({0.5f, 1});
    }

    void OnRelease(LayoutRect& item) override { spare.push_back(&item); }
    LayoutRect* OnInstantiate() override {
        // A row is made only when none is spare, which also makes sure that back() has something
        // to give.
        if (spare.empty()) spare.push_back(&content.Object().AddChild("Row").Add<LayoutRect>());
        LayoutRect* const row = spare.back();
        spare.pop_back();
        return row;
    }
    // Rows are left blank, so that the lists' own work is what is timed.
    void OnUpdateItemInfo(int, LayoutRect&) override {}
    float GetTotalSize() override { return rowSize.y * static_cast<float>(count); }
    float GetSize(int) override { return rowSize.y; }

    // To and fro in the middle of the list.
    Vec2 NextPosition() {
        // The step runs from 0 to 59, and its distance from 30 falls to 0 and rises again. With
        // 100 rows, y goes from 7900 down to 5000 and back up to 8000, one row of 100 at a time.
        step = (step + 1) % 60;
        return {0, GetTotalSize() / 2 + rowSize.y * static_cast<float>(std::abs(step - 30))};
    }

    const int count;
    // The order of these members matters: the scene takes the assets, the window hangs under the
    // scene's root and the content under the window.
    FrameLoop loop{MakeVirtualClock()};
    SceneAssets assets;
    Scene scene{assets};
    SceneObject& window = scene.Root().AddChild("Window");
    LayoutRect& content = window.AddChild("Content").Add<LayoutRect>();

private:
    std::vector<LayoutRect*> spare;
    int step = 0;
};

void TableScrollStep(benchmark::State& state) {
    Rows rows(static_cast<int>(state.range()));
    auto& table = rows.window.Add<TableView>();
    table.SetContent(&rows.content);
    // The callbacks refer to rows, so this array stands below it and is destroyed first.
    const Subscription answers[]{
        table.OnGetTotalCellItemCount([&] { return rows.count; }),
        table.OnGetCellItemSize([](int) { return Rows::rowSize; }),
        table.OnGetCellItem([&](int) { return &rows.OnInstantiate()->Object(); }),
        table.OnReleaseCellItem([&](SceneObject& row) { rows.OnRelease(*row.Rect()); })};
    table.RefreshAll();
    for (auto _ : state)
        table.SetPosition(rows.NextPosition());
    // Releasing leaves a row under the content, so spare rows are counted too.
    state.counters["objects"] = rows.content.Object().ChildCount();
}
BENCHMARK(TableScrollStep)->Arg(100)->Arg(10'000);

void AutoContentScrollStep(benchmark::State& state) {
    Rows rows(static_cast<int>(state.range()));
    auto& list = rows.content.Object().Add<VerticalAutoContent>();
    list.SetGenerator(&rows);
    for (auto _ : state) {
        rows.content.SetAnchoredPosition(rows.NextPosition());
        list.UpdateItems();
    }
    state.counters["objects"] = rows.content.Object().ChildCount();
}
BENCHMARK(AutoContentScrollStep)->Arg(100)->Arg(10'000);

}  // namespace
}  // namespace ui
