/*
 * Tries out rich text and text fields with ordinary, foreign and damaged input. ShowTags builds
 * labels with tags, sprites, links and emoji, most of them in trays made by AddParagraph;
 * ShowFields builds fields for one line, several lines and numbers with AddField. Two small
 * components listen: LinkWatcher looks up the link under a tap, and one FieldWatcher gathers the
 * events of all fields on its page. Each keeps just its latest line, which a readout shows.
 */
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/image.h"
#include "engine/ui/text_field.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"

#include <fmt/format.h>

namespace tools {

using namespace engine;

namespace {

// Remembers the link of its label that was tapped last.
class LinkWatcher final : public Component, public ClickListener {
public:
    std::string said = "tap a link";

    // Needs a TextLabel on the same object. The answer is the name from the link tag, "terms" or
    // "privacy" here, and a tap beside the links gets the fallback.
    void OnPointerClick(const PointerEvent& event) override {
        said = Object().Get<TextLabel>()->LinkAt(event.position).value_or("no link there");
    }
};

// Remembers what its text fields told last.
class FieldWatcher final : public Component {
public:
    std::string said = "tap a field";

    // May be called for many fields; they all write the same line, so it tells what happened last
    // but not where. The subscriptions are kept because the handlers capture this and should last
    // as long as the watcher.
    void Watch(TextField& field) {
        hearing.push_back(field.OnSelected([this](const std::string&) { said = "selected"; }));
        hearing.push_back(field.OnChange([this](const std::string&) { said = "changed"; }));
        hearing.push_back(field.OnSubmit([this](const std::string&) { said = "submitted"; }));
    }

private:
    std::vector<Subscription> hearing;
};

// Puts body text into a tray, 12 from its sides and 6 from its top and bottom: an area of 660 by
// 100 leaves 636 by 88. The change comes as a plain function pointer, so only lambdas without
// captures fit. The label returned is a child of the tray, which ShowTags relies on to resize it.
TextLabel& AddParagraph(SceneObject& page, std::string text, const Rect& area, void (*change)(TextStyle&)) {
    TextLabel& label =
        AddBodyText(AddTray(page, area), std::move(text), Rect::Around({}, area.Size() - Vec2{24, 12}));
    TextStyle style = label.Style();
    change(style);
    label.SetStyle(style);
    return label;
}

TextField& AddField(SceneObject& page, std::string hint, const Rect& area, TextFieldLines lines) {
    SceneObject& box = AddImage(page, "panel", area).Object();
    // Leaves 28 free at each side and raises the text by 2: a box of 640 by 100 holds text of 584
    // by 56.
    const Rect inside = Rect::Around({0, 2}, area.Size() - Vec2{56, 44});
    TextLabel &label = AddBodyText(box, "", inside, 28),
              &placeholder = AddBodyText(box, std::move(hint), inside, 28);
    // The label and its hint share one rectangle and one alignment, so the text begins just where
    // the hint stood. A single line sits at mid-height, more lines start at the top.
    for (TextLabel* each : {&label, &placeholder})
        each->SetAlignment({0, lines == TextFieldLines::One ? 0.5f : 1});
    placeholder.SetOpacity(0.4f);
    auto& field = box.Add<TextField>();
    field.SetLabels(&label, &placeholder);
    field.SetLines(lines);
    // The first field creates the page's watcher and the later ones join it.
    page.GetOrAdd<FieldWatcher>().Watch(field);
    return field;
}

}  // namespace

void ShowTags(SceneObject& page) {
    TextLabel& price = AddText(page, "Spin! <size=32>(5/5)</size> <sprite=0> 300", {-330, 440, 660, 80}, 56);
    TextStyle style = price.Style();
    // The tag <sprite=0> in the text is an index into this list, so the coin has to come first.
    style.sprites = {page.GetScene().Assets().sprites.Find("coin")};
    price.SetStyle(style);
    price.SetFontMaterial("Display SDF - Title");

    float x = -330;
    for (const char* material : {"Outline-9d0002", "Outline-6a3802-bold", "Underlay-03547a"}) {
        // The names in the list are only endings: the first becomes "Display SDF -
        // Outline-9d0002".
        AddText(page, "<u>Best</u> Value", {x, 380, 220, 50}, 34)
            .SetFontMaterial(fmt::format("Display SDF - {}", material));
        x += 220;
    }
    AddCaption(page, "sizes, a sprite and font materials", {0, 360});

    TextLabel& terms = AddParagraph(
        page,
        "I <b>agree</b> to the <link=terms><color=#1f7be8><u>Terms of Service</u></color></link> "
        "and the <link=privacy><color=#1f7be8><u>Privacy Policy</u></color></link><alpha=#60> "
        "and to the small print.",
        {-330, 230, 660, 100}, [](TextStyle&) {});
    // Lets the label receive the taps that LinkWatcher waits for.
    terms.SetTouchable(true);
    const auto& links = terms.Object().Add<LinkWatcher>();
    AddReadout(page, {0, 208}, [&links] { return links.said; });

    // The emoji here are mostly made of several code points that must appear as one sign: a hand
    // with a skin tone, a flag of two letters, a woman and a pan joined by U+200D, and a heart
    // that U+FE0F turns into an emoji.
    AddParagraph(
        page,
        "欢迎来到甜品店！ケーキ屋さんへようこそ。어서 오세요! 🍰 👍🏽 "
        "🇧🇷 "
        "👩\u200d🍳 "
        "❤\ufe0f",
        {-330, 60, 660, 120}, [](TextStyle& look) { look.size = 32; });
    AddCaption(page, "Chinese, Japanese, Korean and emoji", {0, 38});

    AddParagraph(page, "Schwarzwälderkirschtortenbäcker", {-330, -120, 205, 130}, [](TextStyle&) {});
    AddParagraph(page, "A text that says much more than its box can hold is cut short.",
                 {-102, -120, 205, 130}, [](TextStyle& look) { look.ellipsis = true; });
    // With tags off the text is taken literally, so "<size=400>" is shown as written and enlarges
    // nothing.
    AddParagraph(page, "<size=400> I am <b>huge", {125, -120, 205, 130},
                 [](TextStyle& look) { look.tags = false; });
    AddCaption(page, "an overlong word, an ellipsis, and no tags for strangers", {0, -142});

    // The bytes e3 81 begin a character of three bytes whose last one is missing, so this isn't
    // valid UTF-8. The bold tag is never closed and the colour tag has no end.
    std::string endless = "Broken \xe3\x81 bytes, <b>an open tag, <color= half a tag";
    // Adds seven bytes at a time and stops at the first length of 10000 or more.
    while (endless.size() < 10000)
        endless += " and on";
    AddParagraph(page, endless, {-330, -290, 660, 120}, [](TextStyle& look) { look.ellipsis = true; });
    AddCaption(page, "ten thousand damaged characters", {0, -312});

    TextLabel& message = AddParagraph(
        page, "This box was made as high as its text needs to be at this width, as a chat makes its bubbles.",
        {-250, -450, 500, 100}, [](TextStyle&) {});
    // The height of 100 above is only a first guess. The label has to exist at its final width
    // before it can tell the height it needs, and then its parent, the tray, is resized with 20 to
    // spare.
    message.Object().Parent()->Rect()->SetSize({500, message.PreferredHeight() + 20});
}

void ShowFields(SceneObject& page) {
    AddField(page, "One line", {-320, 390, 640, 100}, TextFieldLines::One)
        .SetText("A line that is too long for its field scrolls with the caret");
    AddField(page, "A message of 90 at most", {-320, 200, 640, 160}, TextFieldLines::Wrapped).SetLimit(90);
    AddField(page, "Several lines", {-320, -70, 640, 240}, TextFieldLines::Several)
        .SetText("Flour\nButter\nSugar 🍬\nThree eggs\nA pinch of salt\nPatience");
    AddField(page, "Integer", {-320, -200, 305, 100}, TextFieldLines::One)
        .SetContent(TextFieldContent::Integer);
    AddField(page, "Decimal", {15, -200, 305, 100}, TextFieldLines::One)
        .SetContent(TextFieldContent::Decimal);
    AddCaption(page, "arrows, Home, End and Delete edit; Ctrl+V pastes", {0, -250});
    // Looks the watcher up at each call and uses it without a check, which holds because the
    // fields above have already added it.
    AddReadout(page, {0, -295}, [&page] { return page.Get<FieldWatcher>()->said; });
}

}  // namespace tools
