/*
 * Fills four gallery pages with sample widgets: buttons and images, layouts, a popup behind a
 * curtain, and input. Each Show function builds its objects under the page it is given and
 * returns; what happens later is the work of components attached there, such as a click counter or
 * a drag listener. On the input page one component writes down the last touch and key in each
 * frame, and the readouts fetch those texts through callbacks that refer to it.
 */
#include "engine/scene/drawing/clip_area.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/curtain.h"
#include "engine/ui/image.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text_field.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"

#include <array>

#include <fmt/format.h>

namespace tools {

using namespace engine;

namespace {

// Counts its button's clicks in a label.
class Counter final : public Component {
public:
    // The label is looked up below the component's own object, so the object needs its button and
    // label before this component is added. The count goes up before the text is written, so the
    // first click shows 1.
    void WhenCreated() override {
        label = Object().GetBelow<TextLabel>();
        clicking =
            Object().Get<Button>()->OnClick([this] { label->SetText(fmt::format("{} taps", ++count)); });
    }

private:
    TextLabel* label = nullptr;
    int count = 0;
    // Kept as long as the component, because the click handler works on its label and count.
    Subscription clicking;
};

// Puts its object right under the pointer while it is dragged; the distance between the pointer
// and the object's position at the start is not kept, so the object jumps to the finger. The scale
// is set outright to 1.15 and back to 1, so an object with another scale of its own would lose it.
class Draggable final : public Component, public DragListener {
public:
    void OnBeginDrag(const PointerEvent&) override { Object().SetLocalScale(1.15f); }
    void OnDrag(const PointerEvent& event) override { Object().SetWorldPosition(event.position); }
    void OnEndDrag(const PointerEvent&) override { Object().SetLocalScale(1); }
};

// Remembers what fingers and keys did last.
class InputWatcher final : public Component {
public:
    // Read by the readouts of the input page. Each text stays until a newer event replaces it.
    std::string touch = "no touch yet", key = "no key yet";

    void EachFrame() override {
        // In the order of the phase's numeric values, since the phase is cast to an index below. A
        // further phase would need its text here.
        constexpr std::array phases{"came down", "moves", "rests", "left", "was lost"};
        const Input& input = GetScene().Input();
        // With several touches in one frame, the last in the list is the one that stays in the
        // text.
        for (const Touch& now : input.Touches()) {
            touch = fmt::format("pointer {} {} at {:.0f}, {:.0f}", now.id,
                                phases[static_cast<size_t>(now.phase)], now.position.x, now.position.y);
        }
        // If two of these keys go down in the same frame, the later name wins, and Escape, asked
        // last, wins over them all.
        for (const char* name : {"Left", "Right", "Up", "Down", "Space"}) {
            if (input.WasKeyPressed(name)) key = name;
        }
        if (input.WasKeyPressed("Escape")) key = "the back key";
    }
};

// Gives the screen a notch while it exists.
class PretendedNotch final : public Component {
public:
    // In units of the scene, as the image on the input page uses it too. WhenEnabled turns it into
    // pixels: at 2 pixels per unit the notch takes 88 pixels.
    static constexpr float height = 44;

    void WhenEnabled() override { Cover(height * GetScene().Screen().PixelsPerUnit()); }
    void WhenDisabled() override { Cover(0); }

private:
    // The new area takes over only the width and height of the old one. Its top inset is the given
    // one, and insets set earlier are not carried along.
    void Cover(float pixels) {
        const ScreenArea& screen = GetScene().Screen();
        GetScene().SetScreen(ScreenArea(screen.PixelWidth(), screen.PixelHeight(), {.top = pixels}));
    }
};

}  // namespace

void ShowButtons(SceneObject& page) {
    AddButton(page, "Tap me", {-320, 400, 300, 90}, "green").Object().Add<Counter>();
    AddButton(page, "Not now", {20, 400, 300, 90}, "pink").SetInteractable(false);
    AddCaption(page, "a button that counts, and one that is off", {0, 370});

    AddImage(page, "panel", {-320, 180, 200, 150});
    AddImage(page, "panel", {-90, 180, 410, 150});
    AddCaption(page, "sliced images keep their borders", {0, 150});

    int row = 0;
    for (const FillFrom side : {FillFrom::Left, FillFrom::Right}) {
        // The first bar lies at 70 and the second at 0, as row is raised only after its use. The
        // fill is inset by 8 on each side of its bar: 584 is 600 less 16, and 30 is 46 less 16.
        const float y = 70 - static_cast<float>(row++) * 70;
        AddImage(page, "progress_bar", {-300, y, 600, 46});
        Image& fill = AddImage(page, "progress_fill", {-292, y + 8, 584, 30});
        fill.SetFillFrom(side);
        fill.SetFillAmount(0.65f);
    }
    AddCaption(page, "filled to 65 % from either side", {0, -25});

    // Both coins get the same box of 260 by 180, so that the difference comes from SetKeepAspect
    // alone.
    AddImage(page, "reward_coin", {-300, -260, 260, 180});
    Image& kept = AddImage(page, "reward_coin", {40, -260, 260, 180});
    kept.SetKeepAspect(true);
    AddCaption(page, "stretched, and keeping its proportions", {0, -290});

    Image& field = AddImage(page, "panel", {-260, -420, 520, 90});
    const Color brown{0.45f, 0.25f, 0.2f};
    // Both labels share one place and one text to begin with. The first letter picks the tint:
    // full brown for the label, 40 % opaque for the placeholder.
    for (const char* name : {"Label", "Placeholder"}) {
        TextLabel& label = AddText(field.Object(), "Type your name", Rect::Around({0, 0}, {460, 50}), 32);
        label.SetTint(*name == 'L' ? brown : brown.WithAlpha(0.4f));
        // The names must be set before the text field is given its labels, as Find looks for them
        // by these names and its result is used unchecked.
        label.Object().SetName(name);
    }
    auto& typing = field.Object().Add<TextField>();
    typing.SetLabels(field.Object().Find("Label")->Get<TextLabel>(),
                     field.Object().Find("Placeholder")->Get<TextLabel>());
    typing.SetLimit(16);
}

void ShowLayouts(SceneObject& page) {
    SceneObject& row = AddTray(page, {-330, 400, 660, 110});
    row.Add<RowLayout>().SetSpacing({14, 0});
    for (const char* sprite : {"block_r", "bomb_g", "coin", "heart"})
        AddImage(row, sprite, {0, 0, 76, 80});

    SceneObject& grid = AddTray(page, {-330, 40, 320, 330});
    // Three cells of 76 with two gaps of 16 take 260 of the tray's 320 units, and a fourth would
    // need 352, so the seven blocks do not fit in one or two rows.
    auto& cells = grid.Add<GridLayout>();
    cells.SetCellSize({76, 80});
    cells.SetSpacing({16, 16});
    cells.SetAlignment({0.5f, 1});
    cells.SetPadding({0, 10, 0, 0});
    for (const char* sprite : {"block_r", "block_y", "block_g", "block_b", "block_p", "block_o", "block_r"})
        AddImage(grid, sprite, {0, 0, 10, 10});

    SceneObject& column = AddTray(page, {10, 40, 320, 330});
    column.Add<ColumnLayout>().SetSpacing({0, 10});
    for (const char* color : {"blue", "yellow", "red"})
        AddButton(column, color, {0, 0, 220, 80}, color);
    AddCaption(page, "a row, a grid and a column", {0, 15});

    SceneObject& window = AddTray(page, {-330, -420, 660, 410});
    window.Add<ClipArea>();
    SceneObject& list = window.AddChild("List");
    auto& listRect = list.Add<LayoutRect>();
    // Anchor and pivot are both the middle of the top edge, so the list hangs from the top of the
    // window and grows downwards.
    listRect.SetAnchors({0.5f, 1});
    listRect.SetPivot({0.5f, 1});
    listRect.SetSize({620, 100});
    listRect.SetAnchoredPosition({0, 0});
    auto& rows = list.Add<ColumnLayout>();
    rows.SetPadding({0, 14, 0, 14});
    rows.SetSpacing({0, 12});
    // Fits the list to its entries, which makes the height of 100 above just a starting value.
    // Twelve entries of 96 with eleven gaps of 12 come to 1284 units before padding, against a
    // window of 410, which leaves something to scroll.
    rows.SetFitting(true);
    for (int i = 1; i <= 12; ++i) {
        Image& entry = AddImage(list, "panel", {0, 0, 600, 96});
        AddText(entry.Object(), fmt::format("Level {}", i), Rect::Around({-150, 0}, {200, 50}), 32)
            .SetTint({0.45f, 0.25f, 0.2f});
        AddButton(entry.Object(), "Play", {120, -28, 150, 60}, "green");
    }
    auto& scroll = window.Add<ScrollView>();
    scroll.SetContent(&listRect);
    AddCaption(page, "a list to drag", {0, -445});
}

void ShowPopup(SceneObject& page) {
    SceneAssets& assets = page.GetScene().Assets();
    // Taking 2 off the index centres the five blocks: they stand at -200, -100, 0, 100 and 200.
    for (int i = 0; i < 5; ++i)
        AddImage(page, "block_b", Rect::Around({static_cast<float>(i - 2) * 100, 450}, {76, 80}));
    // Without the template the popup is left out and the rest of the page is still built.
    if (SceneObject* popup = assets.templates.Create("GalleryPopup", page)) popup->SetLocalPosition({0, 30});

    AddImage(page, "heart", Rect::Around({-250, -400}, {76, 76}));
    SceneObject& veil = page.AddChild("Curtain");
    auto& rect = veil.Add<LayoutRect>();
    rect.SetSize({680, 1060});
    auto& curtain = veil.Add<Curtain>();
    // The holes repeat positions from above, so whoever moves the middle block or the heart must
    // move its hole too. Around the block of 76 by 80 a hole of 90 by 94 leaves 7 units on each
    // side; around the heart it is 22.
    curtain.SetHoles({{Rect::Around({0, 450}, {90, 94}), 16},
                      {Rect::Around({0, -152}, {270, 110}), 40},
                      {Rect::Around({-250, -400}, {120, 120}), 60}});
    AddText(veil, "A template, and a curtain\nwith holes to reach through",
            Rect::Around({70, -400}, {480, 100}), 30);
}

void ShowInput(SceneObject& page) {
    const float top = page.GetScene().Screen().World().Top();
    Image& notch = AddImage(page, "", {-130, top - PretendedNotch::height, 260, PretendedNotch::height});
    notch.SetTint({0.2f, 0.12f, 0.12f});
    // The component sits on the notch image itself, so the inset comes and goes with that image.
    notch.Object().Add<PretendedNotch>();
    AddCaption(page, "the title keeps to the safe area below a pretended notch", {0, 480});

    AddTray(page, {-330, -180, 660, 580});
    float x = -180;
    for (const char* sprite : {"block_r", "block_g", "block_b"}) {
        AddImage(page, sprite, Rect::Around({x, 110}, {114, 120})).Object().Add<Draggable>();
        x += 180;
    }
    AddCaption(page, "drag the cubes, each with a finger of its own", {0, -205});
    // Both readouts refer to this component instead of copying its texts, so it must live as long
    // as they do. It belongs to the same page.
    const auto& watcher = page.Add<InputWatcher>();
    AddReadout(page, {0, -250}, [&watcher] { return watcher.touch; });
    AddCaption(page, "press an arrow, the space bar, or Escape for the back key", {0, -350});
    AddReadout(page, {0, -395}, [&watcher] { return watcher.key; });
}

}  // namespace tools
