#include "engine/scene/clip_area.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/scene/sorting.h"
#include "engine/scene/text_label.h"
#include "engine/ui/button.h"
#include "engine/ui/curtain.h"
#include "engine/ui/image.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text_field.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"

#include <fmt/format.h>

namespace tools {

using namespace engine;

namespace {

// Counts its button's clicks in a label.
class Counter final : public Component {
public:
    void WhenCreated() override {
        label = Object().GetBelow<TextLabel>();
        clicking =
            Object().Get<Button>()->OnClick([this] { label->SetText(fmt::format("{} taps", ++count)); });
    }

private:
    TextLabel* label = nullptr;
    int count = 0;
    Subscription clicking;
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
        const float y = 70 - static_cast<float>(row++) * 70;
        AddImage(page, "progress_bar", {-300, y, 600, 46});
        Image& fill = AddImage(page, "progress_fill", {-292, y + 8, 584, 30});
        fill.SetFillFrom(side);
        fill.SetFillAmount(0.65f);
    }
    AddCaption(page, "filled to 65 % from either side", {0, -25});

    Image& stretched = AddImage(page, "reward_coin", {-300, -260, 260, 180});
    Image& kept = AddImage(page, "reward_coin", {40, -260, 260, 180});
    kept.SetKeepAspect(true);
    stretched.SetTint(white);
    AddCaption(page, "stretched, and keeping its proportions", {0, -290});

    Image& field = AddImage(page, "panel", {-260, -420, 520, 90});
    const Color brown{0.45f, 0.25f, 0.2f};
    for (const char* name : {"Label", "Placeholder"}) {
        TextLabel& label = AddText(field.Object(), "Type your name", Rect::Around({0, 0}, {460, 50}), 32);
        label.SetTint(*name == 'L' ? brown : brown.WithAlpha(0.4f));
        label.Object().SetName(name);
    }
    auto& typing = field.Object().Add<TextField>();
    typing.SetLabels(field.Object().Find("Label")->Get<TextLabel>(),
                     field.Object().Find("Placeholder")->Get<TextLabel>());
    typing.SetLimit(16);
}

void ShowLayouts(SceneObject& page) {
    const auto area = [&](const char* name, const Rect& where) -> SceneObject& {
        Image& back = AddImage(page, "", where);
        back.SetTint({1, 1, 1, 0.6f});
        back.Object().SetName(name);
        return back.Object();
    };
    SceneObject& row = area("Row", {-330, 400, 660, 110});
    row.Add<RowLayout>().SetSpacing({14, 0});
    for (const char* sprite : {"block_r", "bomb_g", "coin", "heart"})
        AddImage(row, sprite, {0, 0, 76, 80});

    SceneObject& grid = area("Grid", {-330, 40, 320, 330});
    auto& cells = grid.Add<GridLayout>();
    cells.SetCellSize({76, 80});
    cells.SetSpacing({16, 16});
    cells.SetAlignment({0.5f, 1});
    cells.SetPadding({0, 10, 0, 0});
    for (const char* sprite : {"block_r", "block_y", "block_g", "block_b", "block_p", "block_o", "block_r"})
        AddImage(grid, sprite, {0, 0, 10, 10});

    SceneObject& column = area("Column", {10, 40, 320, 330});
    column.Add<ColumnLayout>().SetSpacing({0, 10});
    for (const char* color : {"blue", "yellow", "red"})
        AddButton(column, color, {0, 0, 220, 80}, color);
    AddCaption(page, "a row, a grid and a column", {0, 15});

    SceneObject& window = area("Window", {-330, -420, 660, 410});
    window.Add<ClipArea>();
    SceneObject& list = window.AddChild("List");
    auto& listRect = list.Add<LayoutRect>();
    listRect.SetAnchors({0.5f, 1});
    listRect.SetPivot({0.5f, 1});
    listRect.SetSize({620, 100});
    listRect.SetAnchoredPosition({0, 0});
    auto& rows = list.Add<ColumnLayout>();
    rows.SetPadding({0, 14, 0, 14});
    rows.SetSpacing({0, 12});
    rows.SetFitting(true);
    for (int i = 1; i <= 12; ++i) {
        Image& entry = AddImage(list, "panel", {0, 0, 600, 96});
        AddText(entry.Object(), fmt::format("Level {}", i), Rect::Around({-150, 0}, {200, 50}), 32)
            .SetTint({0.45f, 0.25f, 0.2f});
        AddButton(entry.Object(), "Play", {110, -35, 160, 70}, "green");
    }
    auto& scroll = window.Add<ScrollView>();
    scroll.SetContent(&listRect);
}

void ShowPopup(SceneObject& page) {
    SceneAssets& assets = page.GetScene().Assets();
    for (int i = 0; i < 5; ++i)
        AddImage(page, "block_b", Rect::Around({static_cast<float>(i - 2) * 100, 450}, {76, 80}));
    if (SceneObject* popup = assets.templates.Create("GalleryPopup", page)) popup->SetLocalPosition({0, 30});

    SceneObject& veil = page.AddChild("Curtain");
    auto& rect = veil.Add<LayoutRect>();
    rect.SetSize({680, 1060});
    auto& curtain = veil.Add<Curtain>();
    curtain.SetHoles({{Rect::Around({0, 450}, {90, 94}), 16},
                      {Rect::Around({0, -152}, {270, 110}), 40},
                      {Rect::Around({-250, -400}, {120, 120}), 60}});
    AddText(veil, "A template, and a curtain with holes", Rect::Around({60, -400}, {480, 100}), 30);
}

}  // namespace tools
