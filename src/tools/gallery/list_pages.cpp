/*
 * Builds three pages: tabs to swipe between, long tables and lists of 10,000 numbered cells, and
 * pagers. The long lists don't hold a cell per number. They ask their supplier for a cell when
 * they want to show an index and hand it back afterwards, and CellStock keeps returned cells for
 * the next request. AddWindow makes the clipped tray and its content, to which AddTable and
 * AddLongList then add the scrolling parts. LabelCell gives a cell its colour and number, for
 * tables, lists and the level map alike.
 */
#include "engine/scene/drawing/clip_area.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"
#include "ui/lists/center_grid_layout.h"
#include "ui/lists/horizontal_scroll_snap.h"
#include "ui/lists/scroll_level.h"
#include "ui/lists/table_view.h"
#include "ui/lists/vertical_auto_content.h"
#include "ui/tabs/swipe_conflict_handler.h"
#include "ui/tabs/tab_swiper.h"

#include <array>

#include <fmt/format.h>

namespace tools {

using namespace engine;

namespace {

constexpr int longListCount = 10'000;

// Expects an index from 0 up and a cell with an Image on it and a TextLabel below it. The five
// colours repeat: index 7 gives 7 % 5 = 2, so yellow, and the text 8.
void LabelCell(SceneObject& cell, int index) {
    constexpr std::array colors{"blue", "green", "yellow", "pink", "red"};
    cell.Get<Image>()->SetSprite(fmt::format("button_long_{}", colors[index % colors.size()]));
    cell.GetBelow<TextLabel>()->SetText(std::to_string(index + 1));
}

// Makes no more cells than are in view at once.
class CellStock : public Component {
protected:
    // Takes the cell returned last, and creates one when none is spare. A reused cell still has
    // its old size and label, so the caller must set both.
    SceneObject& TakeCell() {
        if (spare.empty()) return *GetScene().Assets().templates.Create("GalleryCell", Object());
        SceneObject& cell = *spare.back();
        spare.pop_back();
        cell.SetActive(true);
        return cell;
    }
    // The cell is switched off, not destroyed. It must not be put back twice, or two indexes would
    // share it.
    void PutBack(SceneObject& cell) {
        cell.SetActive(false);
        spare.push_back(&cell);
    }

private:
    std::vector<SceneObject*> spare;
};

class NumberTable final : public CellStock {
public:
    explicit NumberTable(std::function<Vec2(int)> sizeOf) : sizeOf(std::move(sizeOf)) {}

    // Needs the TableView on the same object already. The four answers are hooked up before
    // RefreshAll, because the table asks them for count, sizes and cells.
    void WhenCreated() override {
        ui::TableView& table = *Object().Get<ui::TableView>();
        answers = {table.OnGetTotalCellItemCount([] { return longListCount; }),
                   table.OnGetCellItemSize(sizeOf),
                   table.OnGetCellItem([this](int index) { return &CellFor(index); }),
                   table.OnReleaseCellItem([this](SceneObject& cell) { PutBack(cell); })};
        table.RefreshAll();
    }

private:
    SceneObject& CellFor(int index) {
        SceneObject& cell = TakeCell();
        // The same function answers the table's question about sizes, so the cell fits the space
        // laid out for it.
        cell.Rect()->SetSize(sizeOf(index));
        LabelCell(cell, index);
        return cell;
    }

    std::function<Vec2(int)> sizeOf;
    std::vector<Subscription> answers;
};

class NumberList final : public CellStock, public ui::IAutoContentGenerator {
public:
    void OnRelease(LayoutRect& item) override { PutBack(item.Object()); }
    LayoutRect* OnInstantiate() override { return TakeCell().Rect(); }
    void OnUpdateItemInfo(int index, LayoutRect& item) override {
        // The cell is 6 lower than the space GetSize reports, 80 of 86 or 114 of 120, which leaves
        // a gap between neighbours.
        item.SetSize({Object().Rect()->Size().x - 40, GetSize(index) - 6});
        LabelCell(item.Object(), index);
    }
    // Rows alternate between two heights, so half the count times one pair is exact for an even
    // count: (86 + 120) × 10,000 / 2 = 1,030,000. An odd count would need another formula.
    float GetTotalSize() override { return (GetSize(0) + GetSize(1)) * longListCount / 2; }
    float GetSize(int index) override { return index % 2 == 0 ? 86 : 120; }
};

// A tray with a rectangle in it that hangs from one of its sides.
LayoutRect& AddWindow(SceneObject& parent, const Rect& area, Vec2 side) {
    SceneObject& window = AddTray(parent, area);
    window.Add<ClipArea>();
    auto& content = window.AddChild("Content").Add<LayoutRect>();
    // With anchor and pivot on the same point the content grows away from that side: {0.5, 1} pins
    // the middle of its top edge.
    content.SetAnchors(side);
    content.SetPivot(side);
    return content;
}

ui::TableView& AddTable(SceneObject& parent, const Rect& area, Vec2 side, std::function<Vec2(int)> sizeOf) {
    LayoutRect& content = AddWindow(parent, area, side);
    auto& table = content.Object().Parent()->Add<ui::TableView>();
    table.SetContent(&content);
    // The table runs along the axis on which the side isn't in the middle: {0.5, 1} gives false,
    // true and {0, 0.5} gives true, false.
    table.SetDirections(side.y == 0.5f, side.x == 0.5f);
    table.SetAlign(side.x == 0 || side.y == 1 ? ui::ItemAlign::LeftOrTop : ui::ItemAlign::RightOrBottom);
    table.SetSpacing({6, 6});
    // Comes last, since NumberTable looks up the table and refreshes it on creation. Content,
    // directions, align and spacing have to be set by then.
    table.Object().Add<NumberTable>(std::move(sizeOf));
    return table;
}

ScrollView& AddLongList(SceneObject& parent, const Rect& area) {
    LayoutRect& content = AddWindow(parent, area, {0.5f, 1});
    // Replaces the single anchor point by the whole top edge, so the content takes its width from
    // the window. NumberList reads that width for its cells.
    content.SetAnchors({0, 1}, {1, 1});
    auto& view = content.Object().Parent()->Add<ScrollView>();
    view.SetContent(&content);
    content.Object().Add<ui::VerticalAutoContent>().SetGenerator(&content.Object().Add<NumberList>());
    return view;
}

constexpr ui::TabSwiperType gallerySwiper(-1, "Gallery");
// ShowTabs adds the tabs in this order and then reaches them by child number, so a new order here
// also changes which tab gets which contents.
constexpr std::array galleryTabs{ui::TabType(0, "Shop"), ui::TabType(1, "Table"), ui::TabType(2, "Home"),
                                 ui::TabType(3, "List"), ui::TabType(4, "Stars")};

class GalleryTab final : public ui::Tab {
public:
    explicit GalleryTab(ui::TabType type) : type(type) {}
    ui::TabType TabType() const override { return type; }

private:
    ui::TabType type;
};

class GalleryTabButton final : public ui::TabButton {
public:
    explicit GalleryTabButton(ui::TabType type) : type(type) {}
    ui::TabSwiperType TabSwiperType() const override { return gallerySwiper; }
    ui::TabType TabType() const override { return type; }
    bool WillInteractWhenFocus() const override { return false; }

private:
    ui::TabType type;
};

class GallerySwiper final : public ui::TabSwiper {
public:
    GallerySwiper(LayoutRect& strip, SceneObject& buttons) {
        tabParent = &strip;
        tabButtonParent = &buttons;
    }
    ui::TabSwiperType TabSwiperType() const override { return gallerySwiper; }
};

void AddCenteredGrid(SceneObject& parent, std::string_view sprite, int count) {
    SceneObject& object = parent.AddChild("Grid");
    object.Add<LayoutRect>().Fill();
    auto& grid = object.Add<ui::CenterGridLayout>();
    grid.SetCellSize({160, 160});
    grid.SetSpacing({24, 24});
    grid.SetColumns(3);
    for (int i = 0; i < count; ++i)
        AddImage(object, sprite, {}).SetKeepAspect(true);
}

class LevelNumbers final : public Component, public ui::IScrollLevel {
public:
    static constexpr int columns = 4, rows = 3;

    void OnUpdatePage(int, LayoutRect&) override {}
    void OnUpdateLevel(int pageIndex, int indexInPage, LayoutRect& button) override {
        button.SetSize({124, 104});
        // Numbers run on across pages: page 2, index 5 gives 2 × 12 + 5 = 29, shown as 30.
        LabelCell(button.Object(), pageIndex * columns * rows + indexInPage);
    }
};

SceneObject& AddPager(SceneObject& page, const Rect& area) {
    SceneObject& pager = *page.GetScene().Assets().templates.Create("Pager", AddTray(page, area));
    pager.Rect()->Fill();
    return pager;
}

}  // namespace

void ShowTabs(SceneObject& page) {
    LayoutRect& strip = AddWindow(page, {-340, -370, 680, 880}, {0.5f, 0.5f});
    SceneObject& buttons = page.AddChild("Buttons");
    buttons.SetLocalPosition({-340, -430});
    for (const ui::TabType type : galleryTabs) {
        SceneObject& tab = strip.Object().AddChild(std::string(type.ToString()));
        tab.Add<LayoutRect>();
        tab.Add<GalleryTab>(type);
        Button& button = AddButton(buttons, tab.Name(), {0, 0, 130, 90});
        button.Object().Rect()->SetPivot({0, 0.5f});
        // The tab button component is added once, while the listener is being made; a click just
        // calls it.
        button.AddListener(
            [&tabButton = button.Object().Add<GalleryTabButton>(type)] { tabButton.OnClickTab(); });
    }
    const Rect inside = Rect::Around({}, {640, 840});
    AddCenteredGrid(strip.Object().Child(0), "reward_coin", 7);
    AddTable(strip.Object().Child(1), inside, {0.5f, 1}, [](int) { return Vec2{196, 110}; });
    AddCenteredGrid(strip.Object().Child(2), "reward_heart", 5);
    AddLongList(strip.Object().Child(3), inside).Object().Add<ui::SwipeConflictHandler>();
    AddCenteredGrid(strip.Object().Child(4), "star", 11);
    strip.Object().Parent()->Add<GallerySwiper>(strip, buttons).Initialize(galleryTabs[2]);
    AddCaption(page, "drag sideways, also on the table and the list", {0, -500});
}

void ShowTables(SceneObject& page) {
    // Two small cells and the spacing of 6 match one big cell: 97 + 6 + 97 = 200 across here, and
    // 80 + 6 + 80 = 166 down in columnCell.
    const auto rowCell = [](int index) { return index % 5 == 0 ? Vec2{200, 120} : Vec2{97, 80}; };
    const auto columnCell = [](int index) { return index % 3 == 0 ? Vec2{170, 166} : Vec2{120, 80}; };
    const std::array tables{&AddTable(page, {-335, 10, 215, 500}, {0.5f, 1}, rowCell),
                            &AddTable(page, {-108, 10, 215, 500}, {0.5f, 0}, rowCell),
                            &AddTable(page, {-335, -190, 670, 185}, {0, 0.5f}, columnCell),
                            &AddTable(page, {-335, -390, 670, 185}, {1, 0.5f}, columnCell)};
    ScrollView& list = AddLongList(page, {120, 10, 215, 500});
    for (const int number : {1, longListCount / 2, longListCount}) {
        // For 1, 5,000 and 10,000 this is 0.0001, 0.5 and 1, which also spreads the buttons over x
        // from about -225 to 225.
        const float part = static_cast<float>(number) / longListCount;
        OnClick(AddButton(page, fmt::format("To {}", number),
                          Rect::Around({(part - 0.5f) * 450, -445}, {215, 80})),
                [tables, &list, number, part] {
                    for (ui::TableView* table : tables)
                        table->FocusItem(number - 1, 0.5f);
                    // The list's fraction runs the other way: 1 - part is near 1 for the first
                    // cell and 0 for the last.
                    list.SetFraction({0, 1 - part});
                });
    }
    // The three subtracted are the jump buttons above.
    AddReadout(page, {0, -508}, [&page] {
        return fmt::format("{} objects for five lists of {} cells", page.AllBelow<Button>().size() - 3,
                           longListCount);
    });
}

void ShowPagers(SceneObject& page) {
    SceneObject& treats = AddPager(page, {-330, 170, 660, 330});
    auto& snap = *treats.Get<ui::HorizontalScrollSnap>();
    for (const char* sprite :
         {"reward_coin", "reward_heart", "reward_item_scoop", "reward_booster_bomb", "star"})
        AddImage(*treats.Find("Strip"), sprite, {0, 0, 280, 210}).SetKeepAspect(true);
    OnClick(AddButton(page, "Previous", Rect::Around({-140, 110}, {250, 80})), [&snap] { snap.Prev(); });
    OnClick(AddButton(page, "Following", Rect::Around({140, 110}, {250, 80})), [&snap] { snap.Next(); });

    SceneObject& map = AddPager(page, {-330, -410, 660, 450});
    map.Add<LevelNumbers>();
    auto& levels = map.Add<ui::ScrollLevel>();
    levels.SetEventListener(&map);
    levels.SetPageTemplate("GalleryLevelPage");
    levels.SetLevelTemplate("GalleryCell");
    // Takes columns and rows from LevelNumbers, whose numbering would skip or repeat if a page
    // held another amount.
    levels.Rebuild(4, LevelNumbers::columns, LevelNumbers::rows);
    AddCaption(page, "drag or flick: one page comes to rest in the middle", {0, -440});
}

}  // namespace tools
