/*
 * Shows a list of cells by filling only the groups, rows or columns of cells, that lie in or next
 * to the window. The owner answers for the count, the sizes and the objects: PackGroups asks for
 * all sizes and forms the groups, and ShowVisibleRun releases those that have left the window and
 * fills those that have entered it. Distances are measured along the scroll direction from the
 * side where the cells begin. Work that calls the owner is queued by Perform, since an answer may
 * ask for more, and isOutdated cuts a run short when a newer one waits.
 */
#include "ui/lists/table_view.h"

#include "engine/core/scope_guards.h"
#include "engine/core/tasks/waits.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "foundation/diagnostics/debugger.h"

#include <algorithm>
#include <cmath>

#include <fmt/format.h>

namespace ui {

using namespace engine;

namespace {

// An owner who asks for a refresh in every answer gets no more than this in one go.
constexpr int mostStepsAtOnce = 8;

// The way is one of the axes, and its sign does not matter.
float ExtentOf(Vec2 size, Vec2 way) {
    return way.x != 0 ? size.x : size.y;
}

// A size that measures the first along the way and the second across it.
Vec2 SizeAlong(Vec2 way, float length, float breadth) {
    return way.x != 0 ? Vec2{length, breadth} : Vec2{breadth, length};
}

const char* AnchorErrorOf(Vec2 along) {
    if (along.y < 0) return "Vertical-Top must content set center-top anchored!";
    if (along.y > 0) return "Vertical-Bottom must content set center-bottom anchored!";
    if (along.x > 0) return "Horizontal-Left must content set left-center anchored!";
    return "Horizontal-Right must content set right-center anchored!";
}

// The middle of the side at which the cells begin, as a fraction of a rectangle.
Vec2 StartSideOf(Vec2 along) {
    // Cells that run downwards, along (0, -1), begin at (0.5, 1), the middle of the top.
    return Vec2{0.5f, 0.5f} - along * 0.5f;
}

}  // namespace

// Answers are kept as listeners that write into a variable of the caller. Without one the variable
// keeps its first value, here a count of 0 and so an empty table; of several, the one called last
// decides.
Subscription TableView::OnGetTotalCellItemCount(std::function<int()> answer) {
    return countAnswers.Add([answer = std::move(answer)](int& count) { count = answer(); });
}

Subscription TableView::OnGetCellItemSize(std::function<Vec2(int)> answer) {
    return sizeAnswers.Add([answer = std::move(answer)](int index, Vec2& size) { size = answer(index); });
}

Subscription TableView::OnGetCellItem(std::function<SceneObject*(int)> answer) {
    return itemAnswers.Add(
        [answer = std::move(answer)](int index, SceneObject*& item) { item = answer(index); });
}

Subscription TableView::OnReleaseCellItem(std::function<void(SceneObject&)> listener) {
    return releaseListeners.Add(std::move(listener));
}

Subscription TableView::OnScrolling(std::function<void(Vec2)> listener) {
    return OnScroll(std::move(listener));
}

Vec2 TableView::Along() const {
    // Upwards is positive, so cells that begin at the top run along -1.
    const Vec2 fromLeftOrTop = IsVertical() ? Vec2{0, -1} : Vec2{1, 0};
    return itemAlign == ItemAlign::LeftOrTop ? fromLeftOrTop : -fromLeftOrTop;
}

Vec2 TableView::Across() const {
    return IsVertical() ? Vec2{1, 0} : Vec2{0, -1};
}

// Once passed, the checks are not made again. A refusal is logged and leaves the table as it was,
// so the next call tries anew.
bool TableView::CheckInitialize() {
    if (isInitialized) return true;
    const auto refuse = [](std::string_view error) {
        foundation::Debugger::Error(error);
        return false;
    };
    if (IsHorizontal() == IsVertical()) return refuse("Table view must have only one scroll direction!");
    if (!Content() || !Object().Rect()) return refuse("Table view must have a rectangle and a content!");
    // Anchors and pivot at the side where the cells begin make the content's position the distance
    // scrolled, with 0 at the first cell.
    for (const Vec2 given : {Content()->AnchorMin(), Content()->AnchorMax(), Content()->Pivot()}) {
        if ((given - StartSideOf(Along())).Length() > 1e-5f) return refuse(AnchorErrorOf(Along()));
    }
    scrolling = OnScroll([this](Vec2) { Perform([this] { ShowVisibleRun(); }); });
    isInitialized = true;
    return true;
}

// Runs the step at once, unless another is running: then it waits its turn, so that the groups do
// not change under a loop that goes through them.
void TableView::Perform(std::function<void()> step) {
    waitingSteps.push_back(std::move(step));
    PerformWaitingSteps();
}

void TableView::PerformWaitingSteps() {
    if (isPerforming) return;
    const RaisedFlag performing(isPerforming);
    // What is left after this many steps waits for the next call, at the latest that in
    // LateEachFrame.
    for (int i = 0; i < mostStepsAtOnce && !waitingSteps.empty(); ++i) {
        // Taken off the queue before it runs, since it may add others.
        const std::function<void()> step = std::move(waitingSteps.front());
        waitingSteps.pop_front();
        step();
    }
}

void TableView::ClearAllCells() {
    if (!CheckInitialize()) return;
    // Raised before the step is queued: if an answer has called this, the loops of the running
    // step stop early, and ReleaseAll lowers it when its turn comes.
    isOutdated = true;
    Perform([this] { ReleaseAll(); });
}

void TableView::RefreshAll(ResetPos resetPos, int focusIdx, float focusPosRate, float focusDuration) {
    if (!CheckInitialize()) return;
    isOutdated = true;
    // The arguments are captured by value, because the step may run after this call has returned.
    Perform([=, this] {
        ReleaseAll();
        PackGroups();
        if (resetPos == ResetPos::Yes) Focus(focusIdx, focusPosRate, focusDuration);
        // Also before a glide, which may have no way to go.
        ShowVisibleRun();
    });
}

void TableView::FocusItem(int index, float posRate, float duration) {
    if (CheckInitialize()) Perform([=, this] { Focus(index, posRate, duration); });
}

void TableView::ReleaseAll() {
    // Lowered before the owner is told of releases, so that a refresh asked for by a listener
    // raises it again and is not lost.
    isOutdated = false;
    // A copy, as ReleaseGroup erases from the list.
    for (const int shown : std::vector(shownGroups))
        ReleaseGroup(shown);
    shownGroups.clear();
    groups.clear();
}

void TableView::PackGroups() {
    // A release listener may have destroyed the table.
    if (!Exists()) return;
    const Vec2 along = Along(), across = Across();
    const float room = ExtentOf(Object().Rect()->Size(), across);
    int count = 0;
    countAnswers.Call(count);
    // Of the last group.
    float start = 0, length = 0, breadth = 0;
    float widest = 0;
    for (int i = 0; i < count && !isOutdated; ++i) {
        Vec2 size;
        sizeAnswers.Call(i, size);
        size = {std::max(0.0f, size.x), std::max(0.0f, size.y)};
        // In a room of 300, cells 100 wide with a spacing of 10 reach 100, 210 and 320, so the
        // third begins a new group.
        breadth += ExtentOf(spacing, across) + ExtentOf(size, across);
        // The first cell always opens a group, so one wider than the room still gets a place.
        if (i == 0 || breadth > room) {
            if (i > 0) start += length + ExtentOf(spacing, along);
            length = 0;
            breadth = ExtentOf(size, across);
            groups.emplace_back().startIdx = i;
        }
        // The largest cell decides how long the group is. If that is 50, the next group starts at
        // 50 + 10 = 60.
        length = std::max(length, ExtentOf(size, along));
        widest = std::max(widest, breadth);
        const Vec2 place = along * start, groupSize = SizeAlong(along, length, breadth);
        // Written anew with each cell, so the last group is complete whenever the loop ends.
        groups.back().rect = {place.x, place.y, groupSize.x, groupSize.y};
        groups.back().endIdx = i;
    }
    Content()->SetSize(SizeAlong(along, start + length, widest));
}

TableView::Span TableView::SpanOf(const CellGroup& group) const {
    // The rectangle has a signed place but a positive size: going down, (0, -60) gives a start of
    // 60.
    const float start = Dot({group.rect.x, group.rect.y}, Along());
    return {start, start + ExtentOf(group.rect.Size(), Along())};
}

// What the table's own rectangle covers, which includes the margin around a smaller viewport.
TableView::Span TableView::GetContentStartEndPosition() const {
    // Not by way of the world, in which a popup that opens has no size yet.
    Vec2 origin;
    for (const SceneObject* object = &Content()->Object(); object && object != &Object();
         object = object->Parent())
        origin += object->LocalPosition().Flat();
    const Rect window = Object().Rect()->Area();
    // If the top of the table is at 200 and the content has been scrolled to 350, the window
    // starts at 150; with a height of 400 it ends at 550.
    const float start = Dot(window.At(StartSideOf(Along())) - origin, Along());
    return {start, start + ExtentOf(window.Size(), Along())};
}

void TableView::ShowVisibleRun() {
    if (groups.empty() || !Exists()) return;
    const Span window = GetContentStartEndPosition();
    const float gap = ExtentOf(spacing, Along());
    // A binary search, which needs the groups in order along the way, as PackGroups lays them.
    const auto countWhile = [this](const auto& holds) {
        return static_cast<int>(std::ranges::partition_point(groups, holds) - groups.begin());
    };
    // The run reaches one gap further on both sides. Groups 50 long with a gap of 10, seen from
    // 150 to 550, give a front of 2 and an end of 10, so groups 2 to 9 are shown.
    const int front =
        countWhile([&](const CellGroup& group) { return SpanOf(group).end + gap <= window.start; });
    const int end =
        countWhile([&](const CellGroup& group) { return SpanOf(group).start - gap < window.end; });

    // First, so that the owner can hand the same objects out again.
    for (const int shown : std::vector(shownGroups)) {
        if (shown < front || shown >= end) ReleaseGroup(shown);
    }
    for (int index = front; index < end; ++index) {
        if (!groups[index].isShown) FillGroup(index);
    }
}

void TableView::FillGroup(int groupIndex) {
    CellGroup& group = groups[groupIndex];
    if (group.isShown) ReleaseGroup(groupIndex);
    // Marked before the owner is asked, so that a run cut short still leaves the group where
    // ReleaseAll finds it.
    group.isShown = true;
    shownGroups.push_back(groupIndex);
    float across = 0;
    for (int index = group.startIdx; index <= group.endIdx && !isOutdated && Exists(); ++index) {
        SceneObject* object = nullptr;
        itemAnswers.Call(index, object);
        // The answer may have destroyed the table, and then there is nothing to place the item in.
        if (!Exists()) return;
        LayoutRect* const item = object ? object->Rect() : nullptr;
        // Also when there is no item, so that the place in the list stays the index less startIdx,
        // as GetListItem expects.
        group.items.emplace_back(item);
        if (!item) {
            foundation::Debugger::Error(
                fmt::format("{}: cell {} has no rectangle", Object().FullName(), index));
            // Handed back at once, since ReleaseGroup knows only of rectangles.
            if (object) releaseListeners.Call(*object);
            continue;
        }
        PlaceItem(*item, group, across);
        // Goes by the size the object really has, not by the one the owner answered while packing.
        across += ExtentOf(item->Size() + spacing, Across());
    }
}

void TableView::PlaceItem(LayoutRect& item, const CellGroup& group, float across) const {
    const Vec2 along = Along();
    const Span span = SpanOf(group);
    item.Object().SetParent(Content()->Object());
    // At the corner of the content where the first cell lies.
    item.SetAnchors({along.x < 0 ? 1.0f : 0.0f, along.y > 0 ? 0.0f : 1.0f});
    item.SetPivot(StartSideOf(Across()));
    // Along the way a cell stands in the middle of its group: a span from 60 to 110 going down
    // puts it at -85.
    item.SetAnchoredPosition(along * ((span.start + span.end) / 2) + Across() * across);
}

void TableView::ReleaseGroup(int groupIndex) {
    CellGroup& group = groups[groupIndex];
    // Unmarked and emptied before the listeners hear of it, so that no item is released twice.
    group.isShown = false;
    std::erase(shownGroups, groupIndex);
    for (const Handle<LayoutRect>& item : std::exchange(group.items, {})) {
        if (item) releaseListeners.Call(item->Object());
    }
}

// The first group that ends at or after the index: with ends at 2, 5 and 8, index 4 is in the
// second. A negative index or one beyond the end gives the last group. There must be at least one.
const CellGroup& TableView::GroupOf(int index) const {
    const auto found = std::ranges::lower_bound(groups, index, {}, &CellGroup::endIdx);
    return index < 0 || found == groups.end() ? groups.back() : *found;
}

Rect TableView::GetGroupRect(int index) const {
    return groups.empty() ? Rect() : GroupOf(index).rect;
}

// Null for a cell whose group is not shown, as its list is empty then, and for an index out of
// range.
LayoutRect* TableView::GetListItem(int index) const {
    if (groups.empty()) return nullptr;
    const CellGroup& group = GroupOf(index);
    const int place = index - group.startIdx;
    return place >= 0 && place < std::ssize(group.items) ? group.items[place].Get() : nullptr;
}

// A rate of 0 puts the group at the start of the view, 1 at its end. In a view of 400, a group
// from 600 to 650 at 0.5 gets (400 - 50) / 2 = 175 before it, so the content is scrolled by 425,
// within what there is to scroll.
void TableView::Focus(int index, float posRate, float duration) {
    if (groups.empty() || !Exists()) return;
    const Span span = SpanOf(GroupOf(index));
    const float view = ExtentOf(Viewport().Size(), Along());
    const float range = std::max(0.0f, ExtentOf(Content()->Size(), Along()) - view);
    const float before = std::clamp(posRate, 0.0f, 1.0f) * (view - (span.end - span.start));
    const Vec2 target = -Along() * std::clamp(span.start - before, 0.0f, range);

    // Movement still under way, or an earlier glide, would go on changing the position.
    StopMovement();
    StopRoutine(glide);
    if (duration > 1e-6f && Object().IsActive()) {
        glide = StartRoutine(CoMoveContent(target, duration));
    } else {
        SetPosition(target);
    }
}

Task<> TableView::CoMoveContent(Vec2 target, float duration) {
    const Vec2 source = Position();
    for (double elapsed = 0; elapsed < duration;) {
        co_await FrameAfterThis();
        elapsed += FrameLoop::Current().DeltaTime();
        // Starts and ends gently: a quarter of the time covers about 0.16 of the way. The time is
        // cut to 1, so the last step lands on the target exactly.
        const float t = std::min(static_cast<float>(elapsed) / duration, 1.0f), s = t * t * (3 - 2 * t);
        SetPosition(target * s + source * (1 - s));
    }
}

void TableView::WhenCreated() {
    // One that is put together in code gets its content later.
    if (Content()) CheckInitialize();
}

void TableView::WhenResized() {
    // The groups stay as they were packed; only which of them are in the window is found anew.
    // Before the first refresh there are none, and nothing happens.
    Perform([this] { ShowVisibleRun(); });
}

void TableView::LateEachFrame() {
    ScrollView::LateEachFrame();
    PerformWaitingSteps();
}

void TableView::OnPotentialDrag(const PointerEvent& event) {
    // The glide sets the position each frame and would pull against the finger.
    StopRoutine(glide);
    ScrollView::OnPotentialDrag(event);
}

void TableView::Describe(Fields& fields) {
    ScrollView::Describe(fields);
    fields.Add("spacing", spacing)
        .Choice("itemAlign", itemAlign,
                {{"left or top", ItemAlign::LeftOrTop}, {"right or bottom", ItemAlign::RightOrBottom}});
}

}  // namespace ui
