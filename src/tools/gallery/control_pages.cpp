/*
 * Builds two pages of interface controls: one with toggles, a button whose listeners are lent out,
 * shapes and nested scroll views, the other with rows, grids and a bubble that size themselves.
 * The helpers add objects below the page they are given and return the component that the caller
 * still has to set up. Positions are design units around the page's middle. State that must last
 * after a helper has returned lives in the components or in a shared string held by the handlers.
 */
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/clip_area.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/drop_shadow.h"
#include "engine/ui/image.h"
#include "engine/ui/inverted_mask.h"
#include "engine/ui/layout_element.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/mesh_drawer.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/toggle.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"

#include <array>
#include <memory>

#include <fmt/format.h>

namespace tools {

using namespace engine;

namespace {

// The tick and the caption are children of the box, so their positions are relative to it and they
// move along with it.
Toggle& AddToggle(SceneObject& page, std::string text, Vec2 position, std::string_view sprite) {
    SceneObject& box = AddImage(page, sprite, Rect::Around(position, {72, 72})).Object();
    auto& toggle = box.Add<Toggle>();
    toggle.SetMark(&AddImage(box, "tick", Rect::Around({0, 4}, {50, 50})).Object());
    AddCaption(box, std::move(text), {0, -52});
    return toggle;
}

void AddToggles(SceneObject& page) {
    AddToggle(page, "by itself", {-250, 460}, "button_round_yellow").SetOn(true);
    auto& group = page.Add<ToggleGroup>();
    float x = -10;
    for (const char* name : {"one", "of", "three"}) {
        Toggle& toggle = AddToggle(page, name, {x, 460}, "button_round_blue");
        toggle.SetGroup(&group);
        // The first toggle finds nothing chosen in the group and turns on; the later ones find it
        // chosen and stay off. The group has to be set before this, or it would not learn of the
        // first choice.
        toggle.SetOn(!group.Chosen());
        x += 130;
    }
}

void AddBorrowedButton(SceneObject& page) {
    // The text is shared by the listeners and the readout, which all run after this function has
    // returned, so each holds a share of it.
    const auto said = std::make_shared<std::string>("borrow the button, then tap it twice");
    Button& button = AddButton(page, "Tap", {-320, 280, 300, 90}, "green");
    button.AddListener([said] { *said = "its own listener heard it"; });
    AddButton(page, "Borrow it", {20, 280, 300, 90}).AddListener([&button, said] {
        // The taken listeners travel inside the borrower's own listener until the next tap.
        // Borrowing twice nests: the first tap then restores the first borrower, and the second
        // tap restores the button's own listener.
        const auto taken = button.TakeListeners();
        button.AddListener([&button, said, taken] {
            *said = "the borrower heard it and gave it back";
            // The borrower is removed before the old listeners come back. In the other order, this
            // call would drop the restored listeners too.
            button.RemoveAllListeners();
            button.PutBackListeners(taken);
        });
    });
    AddReadout(page, {0, 255}, [said] { return *said; });
}

void AddShapes(SceneObject& page) {
    AddImage(page, "heart", Rect::Around({-230, 120}, {140, 140}))
        .Object()
        .Add<DropShadow>()
        .SetOffset({8, -12});
    AddCaption(page, "a drop shadow", {-230, 10});

    // The cover has the size of the coin, 180 by 180, and lies below the hole, whose size is the
    // one that is animated. The two sizes are set separately, so shrinking the hole does not set a
    // new size for the cover.
    SceneObject& stage = AddImage(page, "reward_coin", Rect::Around({0, 120}, {180, 180})).Object();
    SceneObject& hole = stage.AddChild("Hole");
    hole.Add<LayoutRect>().SetSize({170, 170});
    SceneObject& cover = hole.AddChild("Cover");
    cover.Add<LayoutRect>().SetSize({180, 180});
    auto& mask = cover.Add<InvertedMask>();
    mask.SetShape(page.GetScene().Assets().sprites.Find("star"));
    mask.SetTint({0.35f, 0.2f, 0.3f});
    // Shrinks the hole to nothing in two seconds and then runs back, over and over, so the
    // star-shaped opening keeps closing and opening.
    ResizeTo(*hole.Rect(), {0, 0}, 2).SetLoops(endlessly, LoopType::Yoyo);
    AddCaption(page, "an inverted mask", {0, 10});

    SceneObject& triangle = page.AddChild("Mesh");
    triangle.SetLocalPosition({230, 120});
    // The lists go together by index: three corners, one colour for each, and the indices 0, 1, 2
    // that join them into a single triangle.
    triangle.Add<MeshDrawer>().SetMesh({{{-90, -80}, {0, 85}, {90, -80}},
                                        {},
                                        {{1, 0.3f, 0.4f}, {1, 0.85f, 0.2f}, {0.3f, 0.6f, 1}},
                                        {0, 1, 2}});
    AddCaption(page, "a mesh", {230, 10});
}

// A scroll view whose content has that size and begins at the upper left.
ScrollView& AddScrollView(SceneObject& window, Vec2 size) {
    window.Add<ClipArea>();
    auto& content = window.AddChild("Content").Add<LayoutRect>();
    // With anchor and pivot both at the upper left, a zero position lays that corner of the
    // content on the same corner of the window. Any size beyond the window then extends to the
    // right and downwards, where scrolling can reach it.
    content.SetAnchors({0, 1});
    content.SetPivot({0, 1});
    content.SetSize(size);
    content.SetAnchoredPosition({});
    auto& view = window.Add<ScrollView>();
    view.SetContent(&content);
    return view;
}

void AddListsInAStrip(SceneObject& page) {
    // Four lists of 265 with three gaps of 20 take 1120 units, which fits the content's 1160. The
    // window shows 660 of them, so there is something to scroll sideways.
    ScrollView& strip = AddScrollView(AddTray(page, {-330, -440, 660, 400}), {1160, 400});
    strip.SetDirections(true, false);
    strip.Content()->Object().Add<RowLayout>().SetSpacing({20, 0});
    for (const char* color : {"green", "yellow", "pink", "blue"}) {
        // Nine rows of 80 with eight gaps of 8 take 784 units of the 800, while the window shows
        // 370. Rows added here must be matched by a taller content, since its height is fixed.
        ScrollView& list = AddScrollView(AddTray(strip.Content()->Object(), {0, 0, 265, 370}), {265, 800});
        list.SetCrossDrags(CrossDrags::ToParents);
        list.Content()->Object().Add<ColumnLayout>().SetSpacing({0, 8});
        for (int i = 1; i <= 9; ++i)
            AddButton(list.Content()->Object(), fmt::format("Row {}", i), {0, 0, 230, 80}, color);
    }
    AddCaption(page, "lists hand a sideways drag to the strip around them", {0, -465});
}

void AddGrowingBubble(SceneObject& page) {
    SceneObject& bubble = AddImage(page, "panel", {-330, 0, 660, 100}).Object();
    // The pivot is at the middle of the top edge, so that edge stays at -130 and the bubble grows
    // downwards, away from the grids above it.
    bubble.Rect()->SetPivot({0.5f, 1});
    bubble.SetLocalPosition({0, -130});
    auto& column = bubble.Add<ColumnLayout>();
    column.SetPadding({36, 30, 36, 34});
    column.SetSpacing({0, 10});
    // Texts get the full width of the column but keep the height they ask for. The fitter below
    // then takes the bubble's height from the column and leaves its width at 660.
    column.SetChildSizes(ChildSize::Fill, ChildSize::Preferred);
    bubble.Add<SizeFitter>().SetFit(SizeFitter::Fit::Height);
    AddText(bubble, "A column that fits its texts", {}, 34).SetFontMaterial("Display SDF - Outline-873700");
    TextLabel& story = AddBodyText(bubble, "", {});
    // A sentence has 41 characters with its space. Six of them make 246, which is not above 250,
    // so a seventh is added; at 287 the text starts again with one sentence. This shows the bubble
    // shrinking as well as growing.
    Repeat(bubble, 1, [&story] {
        story.SetText((story.Text().size() > 250 ? "" : story.Text()) +
                      "It grows with every sentence that comes. ");
    });
}

}  // namespace

void ShowControls(SceneObject& page) {
    AddToggles(page);
    AddBorrowedButton(page);
    AddShapes(page);
    AddListsInAStrip(page);
}

void ShowSizing(SceneObject& page) {
    // Rows differ in how they set their children's width. Their height is always filled: a tray of
    // 100 less the padding of 10 above and below leaves 80.
    const auto addRow = [&](float y, ChildSize width) -> SceneObject& {
        SceneObject& tray = AddTray(page, {-330, y, 660, 100});
        auto& row = tray.Add<RowLayout>();
        row.SetPadding({10, 10, 10, 10});
        row.SetSpacing({10, 0});
        row.SetChildSizes(width, ChildSize::Fill);
        return tray;
    };
    SceneObject& even = addRow(410, ChildSize::Fill);
    for (const char* text : {"They", "fill", "the row"})
        AddButton(even, text, {0, 0, 200, 80});
    // Padding and the gap leave 630 of the row's 660 units for the two buttons. Only the green one
    // has a flexible share, so it takes what the yellow one leaves.
    SceneObject& uneven = addRow(295, ChildSize::Preferred);
    AddButton(uneven, "Own", {0, 0, 140, 80}, "yellow");
    AddButton(uneven, "Takes the rest", {0, 0, 300, 80}, "green")
        .Object()
        .Add<LayoutElement>()
        .SetFlexible(1);
    AddCaption(page, "rows that size their children", {0, 272});

    // Seven cells do not fill a grid of three by three, so the last line stays short and shows
    // which corner and direction the filling follows. Three cells of 84 with two gaps of 10 take
    // 272 units, and a fourth would need 366, more than the tray has.
    const std::array starts{std::pair(GridCorner::LowerRight, GridAxis::RowByRow),
                            std::pair(GridCorner::UpperLeft, GridAxis::ColumnByColumn)};
    float x = -330;
    for (const auto& [corner, axis] : starts) {
        SceneObject& tray = AddTray(page, {x, -70, 320, 310});
        auto& grid = tray.Add<GridLayout>();
        grid.SetCellSize({84, 84});
        grid.SetSpacing({10, 10});
        grid.SetStart(corner, axis);
        for (int i = 1; i <= 7; ++i) {
            SceneObject& cell = AddImage(tray, "button_round_pink", {}).Object();
            AddText(cell, fmt::format("{}", i), Rect::Around({0, 4}, {60, 60}), 40)
                .SetFontMaterial("Display SDF - Outline-9d0002");
        }
        x += 340;
    }
    AddCaption(page, "grids from the lower right, and column by column", {0, -93});
    AddGrowingBubble(page);
}

}  // namespace tools
