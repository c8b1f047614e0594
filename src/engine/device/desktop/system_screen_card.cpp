#include "engine/device/desktop/system_screen_card.h"

#include "engine/graphics/texture.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

constexpr Color paper{0.96f, 0.97f, 0.99f, 1}, ink{0.1f, 0.11f, 0.13f, 1}, softInk{0.28f, 0.3f, 0.34f, 1};
constexpr Color accent{0.13f, 0.36f, 0.72f, 1}, softAccent{0.85f, 0.9f, 0.99f, 1};
constexpr Color keyGrey{0.89f, 0.91f, 0.94f, 1}, dimming{0, 0, 0, 0.55f};
constexpr float margin = 44, gap = 14, buttonHeight = 76, tallestText = 480, appBarHeight = 130;

// White, to be tinted and stretched.
SpriteRef RoundedSprite(int radius) {
    const int side = 2 * radius + 4;
    const auto beyond = [&](int pixel) {
        return std::max(0.f, std::abs(static_cast<float>(2 * pixel + 1 - side)) / 2 - 2);
    };
    const auto corner = static_cast<float>(radius);
    std::vector<std::uint8_t> alpha;
    for (int y = 0; y < side; ++y) {
        for (int x = 0; x < side; ++x) {
            const float inside = corner + 0.5f - std::hypot(beyond(x), beyond(y));
            alpha.push_back(static_cast<std::uint8_t>(255 * std::clamp(inside, 0.f, 1.f)));
        }
    }
    const auto size = static_cast<float>(side);
    return std::make_shared<Sprite>(Sprite{
        "rounded", Texture::FromAlpha(side, side, alpha), {size, size}, {corner, corner, corner, corner}});
}

// The area counts from the parent's upper left corner, downwards.
SceneObject& AddPart(SceneObject& parent, std::string name, const Rect& area) {
    SceneObject& part = parent.AddChild(std::move(name));
    auto& rect = part.Add<LayoutRect>();
    rect.SetAnchors({0, 1});
    rect.SetSize(area.Size());
    rect.SetAnchoredPosition({area.Centre().x, -area.Centre().y});
    return part;
}

Image& Paint(SceneObject& part, Color color, int radius) {
    auto& image = part.Add<Image>();
    if (radius > 0) image.SetSprite(RoundedSprite(radius));
    image.SetTint(color);
    return image;
}

TextStyle SystemStyle(const char* font, float size, float alignment) {
    return {.font = font, .size = size, .alignment = {alignment, 0.5f}, .wrap = true, .smallestSize = 16};
}

void Write(SceneObject& part, const std::string& text, const TextStyle& style, Color color, float inset = 0) {
    SceneObject& object = part.AddChild("Text");
    object.Add<LayoutRect>().Fill({inset, 0, inset, 0});
    auto& label = object.Add<TextLabel>();
    label.SetStyle(style);
    label.SetText(text);
    label.SetTint(color);
}

class SystemKey final : public Button {
public:
    explicit SystemKey(std::function<void()> action) : clicking(OnClick(std::move(action))) { SetSound({}); }

private:
    Subscription clicking;
};

// Fills a card from the top down.
class CardWriter {
public:
    CardWriter(SceneObject& card, float width, std::function<void(const std::string&)> press)
        : card(card), width(width - 2 * margin), press(std::move(press)) {}

    float Height() const { return top + margin - gap; }

    void AddText(std::string name, const std::string& text, float size, Color color) {
        AddLine(std::move(name), text, size, color);
        if (!text.empty()) top += 2 * gap;
    }

    // With no room below it.
    void AddLine(std::string name, const std::string& text, float size, Color color) {
        if (text.empty()) return;
        const TextStyle style = SystemStyle("System", size, 0);
        const float height = HeightOf(text, style);
        Write(AddPart(card, std::move(name), {margin, top, width, height}), text, style, color);
        top += height;
    }

    void AddRow(const std::vector<SystemItem>& row) {
        if (row.empty()) return;
        const float each = (width + gap) / static_cast<float>(row.size()) - gap;
        const float height = HeightOf(row.front(), each);
        float left = margin;
        for (const SystemItem& item : row) {
            SceneObject& part = AddPart(card, item.Name(), {left, top, each, height});
            Fill(part, item);
            if (item.action) MakePressable(part);
            left += each + gap;
        }
        top += height + gap;
    }

    // From the right; those that don't fit go on the next line.
    void AddButtons(const std::vector<SystemButton>& buttons) {
        if (buttons.empty()) return;
        const TextStyle style = SystemStyle("Body", 27, 0.5f);
        top += gap;
        float room = width;
        for (auto button = buttons.rbegin(); button != buttons.rend(); ++button) {
            const float wanted = std::clamp(SizeOf(button->text, style).x + 64, 130.f, width);
            if (wanted > room) {
                top += buttonHeight + gap;
                room = width;
            }
            SceneObject& part =
                AddPart(card, button->text, {margin + room - wanted, top, wanted, buttonHeight});
            const bool isLit = button == buttons.rbegin() && button->action;
            Paint(part, isLit ? accent : button->action ? paper : keyGrey, 36);
            Write(part, button->text, style, isLit ? white : button->action ? accent : softInk, 20);
            if (button->action) MakePressable(part);
            room -= wanted + gap;
        }
        top += buttonHeight + gap;
    }

private:
    Vec2 SizeOf(const std::string& text, TextStyle style, float inset = 0) const {
        style.smallestSize = 0;
        return LayOutText(card.GetScene().Assets().fonts, text, style, {0, 0, width - 2 * inset, tallestText})
            .size;
    }
    float HeightOf(const std::string& text, const TextStyle& style, float inset = 0) const {
        return std::min(SizeOf(text, style, inset).y + 2, tallestText);
    }
    float HeightOf(const SystemItem& item, float itemWidth) const {
        switch (item.look) {
            case SystemItemLook::Text:
                return HeightOf(item.text, SystemStyle("System", 26, 0), 24) + margin;
            case SystemItemLook::Link:
                return HeightOf(item.text, SystemStyle("Body", 28, 0)) + gap;
            case SystemItemLook::Picture:
                return std::min(itemWidth, 300.f);
            default:
                return item.look == SystemItemLook::Value ? 96 : 84;
        }
    }

    static void Fill(SceneObject& part, const SystemItem& item) {
        switch (item.look) {
            case SystemItemLook::Text:
                Paint(part, keyGrey, 16);
                Write(part, item.text, SystemStyle("System", 26, 0), ink);
                return part.Child(0).Rect()->Fill({24, gap, 24, gap});
            case SystemItemLook::Value:
                Paint(part, softAccent, 16);
                return Write(part, item.text, SystemStyle("System", 44, 0.5f), ink, 24);
            case SystemItemLook::Link:
                Paint(part, paper, 0);
                return Write(part, item.text, SystemStyle("Body", 28, 0), accent);
            case SystemItemLook::Key:
                Paint(part, keyGrey, 16);
                return Write(part, item.text, SystemStyle("System", item.text.size() > 1 ? 24 : 38, 0.5f),
                             ink, 8);
            case SystemItemLook::Choice:
                Paint(part, softAccent, 16);
                return Write(part, item.text, SystemStyle("Body", 28, 0.5f), ink, 16);
            case SystemItemLook::Picture:
                Paint(part, white, 0).SetSprite(item.picture);
                return part.Get<Image>()->SetKeepAspect(true);
        }
    }

    void MakePressable(SceneObject& part) const {
        part.Add<SystemKey>([press = press, name = part.Name()] { press(name); });
    }

    SceneObject& card;
    float width;
    std::function<void(const std::string&)> press;
    float top = margin;
};

float NotchHeight(const SceneObject& object) {
    const ScreenArea& area = object.GetScene().Screen();
    return area.World().Top() - area.Safe().Top();
}

// A sheet reaches beyond the lower edge, so that only its upper corners are round.
void PlaceCard(LayoutRect& card, SystemLook look, Vec2 size) {
    const float hidden = look == SystemLook::Sheet ? 60 : 0;
    const float side = look == SystemLook::Sheet ? 0 : look == SystemLook::App ? 1 : 0.5f;
    const float below = look == SystemLook::App ? appBarHeight + NotchHeight(card.Object()) : hidden;
    card.SetAnchors({0.5f, side});
    card.SetPivot({0.5f, side});
    card.SetSize({size.x, size.y + hidden});
    card.SetAnchoredPosition({0, -below});
}

void AddAppBar(SceneObject& screen, const std::string& title) {
    SceneObject& bar = screen.AddChild("Title");
    auto& rect = bar.Add<LayoutRect>();
    rect.SetAnchors({0, 1}, {1, 1});
    const float notch = NotchHeight(screen);
    rect.SetOffsets({0, -appBarHeight - notch}, {0, 0});
    Paint(bar, accent, 0);
    Write(bar, title, SystemStyle("System", 42, 0), white, margin);
    bar.Child(0).Rect()->Fill({margin, notch, margin, 0});
}

}  // namespace

void AddSystemScreenCard(SceneObject& parent, const SystemScreen& screen,
                         const std::function<void(const std::string&)>& press) {
    if (screen.build) return screen.build(parent, press);
    const bool isApp = screen.look == SystemLook::App;
    SceneObject& whole = parent.AddChild(screen.name);
    whole.Add<LayoutRect>().Fill();
    Paint(whole, isApp ? paper : dimming, 0);
    if (isApp) AddAppBar(whole, screen.title);

    SceneObject& card = whole.AddChild("Card");
    auto& rect = card.Add<LayoutRect>();
    Paint(card, paper, 44);
    const float width = screen.look == SystemLook::Dialog ? 610 : designSize.x;
    CardWriter writer(card, width, press);
    if (!isApp) writer.AddText("Title", screen.title, 40, ink);
    writer.AddText("Message", screen.message, isApp ? 32 : 28, softInk);
    for (const auto& row : screen.rows)
        writer.AddRow(row);
    writer.AddButtons(screen.buttons);
    PlaceCard(rect, screen.look, {width, writer.Height()});
}

SceneObject& AddSystemBadge(SceneObject& parent, const std::string& text) {
    SceneObject& badge = AddPart(parent, text, {8, 6, 110, 36});
    Paint(badge, {0.1f, 0.11f, 0.13f, 0.85f}, 16).SetTouchable(false);
    Write(badge, text, SystemStyle("Body", 20, 0.5f), white);
    return badge;
}

SceneObject& AddSystemBanner(SceneObject& parent, const std::string& sender, const std::string& title,
                             const std::string& message) {
    constexpr float width = 680;
    SceneObject& banner = parent.AddChild("Banner");
    auto& rect = banner.Add<LayoutRect>();
    Paint(banner, {0.15f, 0.17f, 0.21f, 1}, 36).SetTouchable(false);
    CardWriter writer(banner, width, {});
    writer.AddLine("Sender", sender, 22, softAccent);
    writer.AddLine("Title", title, 32, white);
    writer.AddLine("Message", message, 26, keyGrey);
    rect.SetAnchors({0.5f, 1});
    rect.SetPivot({0.5f, 1});
    rect.SetSize({width, writer.Height() + gap});
    rect.SetAnchoredPosition({0, -gap - NotchHeight(parent)});
    return banner;
}

}  // namespace engine
