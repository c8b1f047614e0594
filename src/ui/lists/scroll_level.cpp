/*
 * Builds pages of rows, columns and buttons from templates and keeps them in a pool. Rebuild hides
 * the pages in the pool, takes from it as many as are asked for, making new ones where it runs
 * out, and tells the listener of them. Only then does the HorizontalScrollSnap refresh; it passes
 * over hidden children, so spare pages do not count as items.
 */
#include "ui/lists/scroll_level.h"

#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/scroll_view.h"
#include "ui/lists/horizontal_scroll_snap.h"

#include <fmt/format.h>

namespace ui {

using namespace engine;

namespace {

// Gives the parent at least that many children, names them all, and shows so many.
void ProvideChildren(SceneObject& parent, int count, std::string_view kind) {
    // Surplus children are hidden, not destroyed: going from 5 to 3 hides numbers 3 and 4, and a
    // later 5 shows them again.
    while (parent.ChildCount() < count)
        parent.AddChild(std::string(kind)).Add<LayoutRect>();
    for (int i = 0; i < parent.ChildCount(); ++i) {
        parent.Child(i).SetName(fmt::format("{} {}", kind, i));
        parent.Child(i).SetActive(i < count);
    }
}

}  // namespace

void ScrollLevel::SetPageTemplate(std::string name) {
    pageTemplate = std::move(name);
    // The size was measured on the former template.
    templateSize.reset();
}

// The size of a template is found by making a sample and destroying it, once for each name set.
// The own size is read anew at each call.
Vec2 ScrollLevel::PageSize() {
    if (pageTemplate.empty()) return Object().GetOrAdd<LayoutRect>().Size();
    if (!templateSize) {
        SceneObject& sample = Instantiate(pageTemplate, Object());
        templateSize = sample.Rect()->Size();
        sample.Destroy();
    }
    return *templateSize;
}

LayoutRect* ScrollLevel::Strip() const {
    const auto* view = Object().Get<ScrollView>();
    return view ? view->Content() : nullptr;
}

// A bare rectangle where there is no template.
SceneObject& ScrollLevel::Instantiate(const std::string& name, SceneObject& parent) const {
    SceneObject* made = name.empty() ? nullptr : GetScene().Assets().templates.Create(name, parent);
    if (!made) made = &parent.AddChild(name);
    // Callers use Rect() unasked, so a template without a rectangle gets one here.
    made->GetOrAdd<LayoutRect>();
    made->SetLocalScale(1);
    return *made;
}

void ScrollLevel::Rebuild(int newPageCount, int colCount, int rowCount) {
    SetPageCount(newPageCount);
    SetWidth(colCount);
    SetHeight(rowCount);
    Rebuild();
}

void ScrollLevel::Rebuild() {
    Invalidate();
    // Pages are hidden by now, so a build with nothing to show leaves an empty strip.
    if (levelTemplate.empty() || !Strip() || width == 0 || height == 0) return;
    for (int i = 0; i < pageCount; ++i)
        pages.emplace_back(GetPage(width, height));
    // Before the snap refreshes, so that it arranges the pages as the listener has left them.
    UpdateLevels();
    if (auto* snap = Object().Get<HorizontalScrollSnap>()) snap->Refresh();
}

void ScrollLevel::Invalidate() {
    // Destroyed pages go first, as the loop below uses each one that remains.
    std::erase_if(pagePool, [](const Handle<SceneObject>& page) { return !page; });
    for (const Handle<SceneObject>& page : pagePool)
        page->SetActive(false);
    pages.clear();
}

// A hidden page counts as free, and switching it on takes it. Pages are found in the order in
// which they were added to the strip, so those used again keep their places.
SceneObject& ScrollLevel::GetPage(int colCount, int rowCount) {
    auto hidden =
        std::ranges::find_if(pagePool, [](const auto& page) { return page && !page->IsSwitchedOn(); });
    if (hidden == pagePool.end()) {
        SceneObject& made = Instantiate(pageTemplate, Strip()->Object());
        made.GetOrAdd<ColumnLayout>().SetChildSizes(ChildSize::Fill, ChildSize::Fill);
        made.SetName(fmt::format("Page {0}", pagePool.size()));
        hidden = pagePool.emplace(pagePool.end(), made);
    }
    SceneObject& page = **hidden;
    // Also for a page used again, since the size may have changed in the meantime.
    page.Rect()->SetSize(PageSize());
    page.SetActive(true);
    UpdateRow(page, rowCount, colCount);
    return page;
}

void ScrollLevel::UpdateRow(SceneObject& page, int rowCount, int colCount) const {
    ProvideChildren(page, rowCount, "Row");
    for (SceneObject* row : page.Children()) {
        // A layout that the page template has brought along stays as it is.
        if (!row->Get<LayoutGroup>()) row->Add<RowLayout>().SetChildSizes(ChildSize::Fill, ChildSize::Fill);
        UpdateCol(*row, colCount);
    }
}

void ScrollLevel::UpdateCol(SceneObject& row, int colCount) const {
    ProvideChildren(row, colCount, "Col");
    for (SceneObject* cell : row.Children()) {
        // A cell keeps the button it has; only new or emptied cells get one.
        if (cell->ChildCount() > 0) continue;
        SceneObject& button = Instantiate(levelTemplate, *cell);
        button.SetName("Level");
        button.Rect()->SetAnchors({0.5f, 0.5f});
        button.Rect()->SetPivot({0.5f, 0.5f});
        button.Rect()->SetAnchoredPosition({0, 0});
    }
}

void ScrollLevel::UpdateLevels() {
    IScrollLevel* const listener = eventListener ? eventListener->Get<IScrollLevel>() : nullptr;
    for (int p = 0; listener && p < std::ssize(pages); ++p) {
        // A copy of the handle, because the listener may rebuild and so change the list, or
        // destroy the page.
        const Handle<SceneObject> page = pages[p];
        if (page) listener->OnUpdatePage(p, *page->Rect());
        for (int r = 0; page && r < page->ChildCount(); ++r) {
            const SceneObject& row = page->Child(r);
            // Indices run row by row: at a width of 4, column 1 of row 2 is 1 + 2 * 4 = 9.
            for (int k = 0; k < row.ChildCount(); ++k) {
                const SceneObject& cell = row.Child(k);
                if (cell.ChildCount() > 0)
                    listener->OnUpdateLevel(p, k + r * width, cell.Child(0).GetOrAdd<LayoutRect>());
            }
        }
    }
}

// The counts go through the setters, so that a negative one becomes 0.
void ScrollLevel::Describe(Fields& fields) {
    fields.Add("eventListener", eventListener)
        .Add("pageTemplate", pageTemplate)
        .Add("levelTemplate", levelTemplate)
        .Set<int>("pageCount", [this](int count) { SetPageCount(count); })
        .Set<int>("width", [this](int count) { SetWidth(count); })
        .Set<int>("height", [this](int count) { SetHeight(count); });
}

}  // namespace ui
