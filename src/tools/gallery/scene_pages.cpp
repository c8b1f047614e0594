/*
 * Shows on four pages how sprites are placed and moved, what decides which is in front, how masks
 * are set up and how text is styled. Each page is built once by its function, out of the helpers
 * for sprites, images, trays and captions. Afterwards only the objects with a Spinner or a Faller
 * change, frame by frame, from the time that has passed. The masks page takes its board's shape
 * from the same rows of characters as its tiles, so that the two agree.
 */
#include "engine/core/frame_loop.h"
#include "engine/graphics/texture.h"
#include "engine/scene/drawing/clip_area.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/image.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"

#include <array>
#include <cmath>

namespace tools {

using namespace engine;

namespace {

// The loops over these count to six by hand in places, and the masks page takes its index modulo
// 6, so a change in length has to be carried there.
constexpr std::array cubes{"block_r", "block_y", "block_g", "block_b", "block_p", "block_o"};

// Turns its object, and the whole gallery page with it if that is where it sits.
class Spinner final : public Component {
public:
    explicit Spinner(Vec3 speed) : speed(speed) {}
    // Scales the speed by the frame's time, so the turning doesn't depend on the frame rate: at a
    // speed of 90, a frame of 0.1 seconds adds 9 to the angle.
    void EachFrame() override {
        const auto seconds = static_cast<float>(FrameLoop::Current().DeltaTime());
        Object().SetLocalAngles(Object().LocalAngles() + speed * seconds);
    }

private:
    Vec3 speed;
};

// Lets its object fall and begin again, as a piece above the board does.
class Faller final : public Component {
public:
    Faller(float top, float bottom) : top(top), bottom(bottom) {}
    // Moves 300 units down each second, whatever the frame rate.
    void EachFrame() override {
        Vec3 position = Object().LocalPosition();
        position.y -= 300 * static_cast<float>(FrameLoop::Current().DeltaTime());
        // Adds the whole range instead of jumping to the top, which keeps the overshoot. Between
        // 320 and -320, a piece at -325 goes on at 315, so pieces that began 80 apart stay 80
        // apart.
        if (position.y < bottom) position.y += top - bottom;
        Object().SetLocalPosition(position);
    }

private:
    float top, bottom;
};

// What a level's board may look like.
constexpr std::array boardRows{".#####.", "#######", "###.###", "##...##", "###.###", "#######", ".#####."};

// Paints the board's rows into an alpha texture of 266 by 280 pixels, opaque where a row has '#'.
// A cell of 38 by 40 is half the step of 76 by 80 by which ShowMasks lays out its tiles, and the
// 0.5 given to MakeSprite goes with that; change them together. The rows read the same upside down
// and mirrored, so the picture doesn't reveal which end of the texture comes first.
SpriteRef BoardMask() {
    constexpr int cellWidth = 38, cellHeight = 40;
    const int width = cellWidth * 7, height = cellHeight * 7;
    // Widened before multiplying, so that the product is computed as a size and not as an int.
    std::vector<std::uint8_t> alpha(static_cast<size_t>(width) * height);
    for (int y = 0; y < height; ++y) {
        // Integer division finds the cell: in the top line, pixel x 10 falls into column 0, a '.',
        // and becomes 0, while x 40 falls into column 1, a '#', and becomes 255.
        for (int x = 0; x < width; ++x)
            alpha[static_cast<size_t>(y) * width + x] =
                boardRows[y / cellHeight][x / cellWidth] == '#' ? 255 : 0;
    }
    return MakeSprite("board", Texture::FromAlpha(width, height, alpha), 0.5f);
}

}  // namespace

void ShowSprites(SceneObject& page) {
    const std::array tints{white, Color{1, 0.6f, 0.6f}, Color{0.5f, 0.5f, 0.5f}, white.WithAlpha(0.4f)};
    // Six columns from -250 to 250, 100 apart, which the next rows of the page use as well.
    for (size_t i = 0; i < cubes.size(); ++i)
        AddSprite(page, cubes[i], {-250 + 100 * static_cast<float>(i), 440});
    AddCaption(page, "at their own size", {0, 375});

    // The four tints fill the first four columns, up to x 50; the two hands take those at 150 and
    // 250.
    for (size_t i = 0; i < tints.size(); ++i)
        AddSprite(page, "block_b", {-250 + 100 * static_cast<float>(i), 300}).SetTint(tints[i]);
    AddSprite(page, "hand", {150, 332}).Object().SetLocalScale(0.6f);
    SpriteDrawer& flipped = AddSprite(page, "hand", {250, 332});
    flipped.Object().SetLocalScale(0.6f);
    flipped.SetFlipX(true);
    AddCaption(page, "tinted, see-through, mirrored", {0, 235});

    // The angle goes from 0 to 75 in steps of 15 while the scale goes from 0.6 to 1.1.
    for (int i = 0; i < 6; ++i) {
        SpriteDrawer& cube = AddSprite(page, cubes[i], {-250 + 100 * static_cast<float>(i), 150});
        cube.Object().SetLocalAngle(static_cast<float>(i) * 15);
        cube.Object().SetLocalScale(0.6f + 0.1f * static_cast<float>(i));
    }
    AddCaption(page, "turned and scaled", {0, 75});

    AddSprite(page, "bomb_r", {-200, -20}).Object().Add<Spinner>(Vec3{0, 0, 90});
    AddSprite(page, "coin", {0, -20}).Object().Add<Spinner>(Vec3{0, 180, 0});
    // Only the parent turns. The piece at its origin spins on the spot, and the star, 60 to the
    // side, is carried around it in a circle.
    SceneObject& parent = page.AddChild("Orbit");
    parent.SetLocalPosition({200, -20});
    parent.Add<Spinner>(Vec3{0, 0, -120});
    AddSprite(parent, "flyaway_y", {0, 0});
    AddSprite(parent, "effect_star", {60, 0}).Object().SetLocalScale(0.6f);
    AddCaption(page, "turning about z and y, and with a parent", {0, -105});

    AddSprite(page, "board_cell", {-200, -300});
    AddCaption(page, "a tile: 76 × 80", {-200, -390});
    // Drawn from the constant itself, so the square shows the unit's true size beside the tile.
    AddTray(page, Rect::Around({0, -300}, {worldUnit, worldUnit}));
    AddCaption(page, "a world unit: 100", {0, -390});
    AddSprite(page, "block_r", {200, -300});
    AddSprite(page, "effect_star", {200, -300 + 0.7f * worldUnit});
    AddCaption(page, "0.7 world units up", {200, -390});
}

void ShowOrder(SceneObject& page) {
    // Places a sprite with a depth. AddSprite takes only the flat part of the position, so z must
    // be set afterwards; without that the comparison by depth further down would show nothing.
    const auto add = [](SceneObject& parent, const char* sprite, Vec3 position, int order) {
        SpriteDrawer& drawer = AddSprite(parent, sprite, position.Flat());
        drawer.Object().SetLocalPosition(position);
        drawer.SetSortingOrder(order);
        drawer.Object().SetLocalScale(1.6f);
    };
    // Red is added first and yet must end in front, so it is the order that decides here and not
    // the sequence of adding.
    add(page, "block_r", {-240, 380, 0}, 2);
    add(page, "block_g", {-180, 350, 0}, 1);
    add(page, "block_b", {-120, 320, 0}, 0);
    AddCaption(page, "by order: red in front", {-180, 230});

    // With equal orders the depth decides, and the smaller z is the nearer: -2 comes before -1 and
    // 0.
    add(page, "block_r", {120, 380, -2}, 0);
    add(page, "block_g", {180, 350, -1}, 0);
    add(page, "block_b", {240, 320, 0}, 0);
    AddCaption(page, "by z: red is nearest", {180, 230});

    // The left group gets order 1 and the right one order 3, at x -210 and -150. Inside each, the
    // star's 5 lifts it above its own cube only: the left star stays behind the right cube, whose
    // own order is 0, because the groups are compared first.
    for (const int side : {-1, 1}) {
        SceneObject& group = page.AddChild("Group");
        group.SetLocalPosition({static_cast<float>(side) * 30 - 180, 70});
        group.Add<SortingGroup>().SetSortingOrder(2 + side);
        add(group, side < 0 ? "block_y" : "block_p", {0, 0, 0}, 0);
        add(group, "effect_star", {0, 0, 0}, 5);
    }
    AddCaption(page, "groups sort as one", {-180, -40});

    SpriteDrawer& below = AddSprite(page, "block_o", {150, 70});
    below.SetSortingLayer("GameEffect");
    below.Object().SetLocalScale(1.6f);
    SpriteDrawer& above = AddSprite(page, "block_b", {210, 70});
    // An order of 100 gains nothing against a sprite in another layer; orders are compared only
    // within one.
    above.SetSortingLayer("Game");
    above.SetSortingOrder(100);
    above.Object().SetLocalScale(1.6f);
    AddCaption(page, "the layer counts before the order", {180, -40});

    SceneObject& faded = page.AddChild("Faded");
    faded.SetLocalPosition({0, -160});
    // Set once on the parent, for two sprites and a text alike.
    faded.Add<GroupOpacity>().SetOpacity(0.45f);
    add(faded, "block_r", {-120, 0, 0}, 0);
    add(faded, "rocket_g", {0, 0, 0}, 0);
    AddText(faded, "group", Rect::Around({160, 0}, {200, 60}), 48).SetTint({0.35f, 0.2f, 0.15f});
    AddCaption(page, "one opacity for a group", {0, -250});

    // Both canvases get order 1 and differ only in the override. Without it the order has no
    // effect and the green image, added later, covers the red one; with it the red one comes to
    // the front.
    for (const bool overrides : {false, true}) {
        const float x = overrides ? 180 : -180;
        auto& canvas =
            AddImage(page, "block_r", Rect::Around({x - 30, -370}, {122, 128})).Object().Add<Canvas>();
        canvas.SetSortingOrder(1);
        canvas.SetOverrideSorting(overrides);
        AddImage(page, "block_g", Rect::Around({x + 30, -370}, {122, 128}));
        AddCaption(page, overrides ? "red's canvas overrides that" : "on a canvas the later is in front",
                   {x, -470});
    }
}

void ShowMasks(SceneObject& page) {
    SceneObject& board = page.AddChild("Board");
    board.SetLocalPosition({0, 190});
    auto& mask = board.Add<SpriteMask>();
    mask.SetShape(BoardMask());
    // One row more than the board has, which is on its way in.
    for (int row = 0; row < 8; ++row) {
        for (int column = 0; column < 7; ++column) {
            // Centres seven columns on the board, x from -228 to 228, while the rows run from y
            // 240 down to -320. Eight rows of 80 make up exactly the 640 that a Faller wraps by,
            // so the columns go round without a gap.
            const Vec2 place{(static_cast<float>(column) - 3) * 76, (3 - static_cast<float>(row)) * 80};
            // The row is tested first, since the eighth has no entry in boardRows.
            if (row < 7 && boardRows[row][column] == '#') {
                SpriteDrawer& cell = AddSprite(board, "board_cell", place);
                cell.SetSortingLayer("Game");
                // Puts the tile behind the cubes, which share its layer.
                cell.SetSortingOrder(-1);
            }
            // Each row shifts the colours by two, so that neighbours differ: row 1, column 5 gives
            // 7 % 6, the second cube.
            SpriteDrawer& cube = AddSprite(board, cubes[(row * 2 + column) % 6], place);
            cube.SetSortingLayer("Game");
            cube.Object().Add<Faller>(320.0f, -320.0f);
        }
    }
    AddCaption(page, "cubes fall inside the board's mask only", {0, -110});

    const SpriteRef hole = page.GetScene().Assets().sprites.Find("effect_star");
    for (const Masking masking : {Masking::None, Masking::Inside, Masking::Outside}) {
        SceneObject& exhibit = page.AddChild("Exhibit");
        // Counts on the three values being numbered 0, 1 and 2, which gives x -200, 0 and 200.
        // Another numbering would misplace the exhibits.
        exhibit.SetLocalPosition({(static_cast<float>(masking) - 1) * 200, -260});
        SpriteDrawer& heart = AddSprite(exhibit, "reward_heart", {0, 0});
        heart.SetSortingLayer("GameEffect");
        heart.SetMaskedBy(masking);
        // A child of its own, so that the star can be enlarged without the heart growing too.
        SceneObject& shape = exhibit.AddChild("Mask");
        shape.SetLocalScale(1.6f);
        auto& star = shape.Add<SpriteMask>();
        star.SetShape(hole);
        // Has to name the layer that the heart was put in above.
        star.SetLayers("GameEffect", "GameEffect");
    }
    AddCaption(page, "not masked, inside and outside a star", {0, -360});
}

void ShowTexts(SceneObject& page) {
    // Hands a copy of the label's style to the caller's function and sets it back afterwards, so
    // style changes count only from that point on. The label is passed too, for what isn't part of
    // the style, such as the tint.
    const auto add = [&](std::string text, const Rect& area, float size, auto change) {
        TextLabel& label = AddText(page, std::move(text), area, size);
        TextStyle style = label.Style();
        change(style, label);
        label.SetStyle(style);
        return &label;
    };
    add("Well baked!", {-330, 410, 660, 100}, 92, [](TextStyle& style, TextLabel& label) {
        style.outlineWidth = 7;
        style.outlineColor = {0.6f, 0.15f, 0.3f};
        style.shadowOffset = {0, -6};
        label.SetTint({1, 0.85f, 0.3f});
    });
    add("Pick a <color=#e0403a>red</color> or a <color=#4aa8ff>blue</color> one", {-330, 340, 660, 50}, 34,
        [](TextStyle& style, TextLabel&) { style.outlineWidth = 3; });
    add("1 234 567", {-330, 270, 320, 60}, 56, [](TextStyle& style, TextLabel&) { style.outlineWidth = 4; });
    add("Привет, 안녕!", {10, 270, 320, 60}, 44,
        [](TextStyle& style, TextLabel&) { style.outlineWidth = 4; });

    const Color brown{0.35f, 0.2f, 0.15f};
    // The first number goes from left to right and the second from bottom to top, so {0, 1} is the
    // upper left corner.
    const std::array<std::pair<const char*, Vec2>, 3> alignments{
        {{"upper left", {0, 1}}, {"in the middle", {0.5f, 0.5f}}, {"lower right", {1, 0}}}};
    // Trays 200 wide at steps of 230 leave gaps of 30 and end at 330, level with the rows above.
    float x = -330;
    for (const auto& [name, alignment] : alignments) {
        AddTray(page, {x, 120, 200, 120});
        add(name, {x, 120, 200, 120}, 26, [&](TextStyle& style, TextLabel& label) {
            style.font = "Body";
            style.alignment = alignment;
            label.SetTint(brown);
        });
        x += 230;
    }
    AddTray(page, {-330, -130, 320, 220});
    // The text's rectangle lies 10 inside its tray on each side, and it is this one that the lines
    // wrap at.
    add("A long text wraps at the edge of its rectangle, between words.\nA new line begins where "
        "it is asked to.",
        {-320, -120, 300, 200}, 24, [&](TextStyle& style, TextLabel& label) {
            style.font = "Body";
            style.wrap = true;
            label.SetTint(brown);
        });
    AddTray(page, {10, -130, 320, 220});
    add("This one shrinks until all of it fits, however much a translator needs to say what could be said in "
        "two words.",
        {20, -120, 300, 200}, 60, [&](TextStyle& style, TextLabel& label) {
            style.font = "Body";
            style.wrap = true;
            // Lets the size go down from 60 as far as 12 to make the text fit.
            style.smallestSize = 12;
            label.SetTint(brown);
        });

    TextLabel* arch = add("Character by character", {-330, -280, 660, 80}, 54,
                          [](TextStyle& style, TextLabel&) { style.outlineWidth = 4; });
    // A reference, so that the changes below reach the label's own characters and not a copy.
    std::vector<TextCharacter>& characters = arch->Characters();
    for (size_t i = 0; i < characters.size(); ++i) {
        // Between -1 and 1, which keeps the colour in range: green from 0.5 to 1, blue from 0.2 to
        // 1. The fourth character, i = 3, has a wave of about 0.97 and rises by some 17.5. All its
        // corners move alike, so it keeps its shape.
        const float wave = std::sin(static_cast<float>(i) * 0.6f);
        for (Vec2& corner : characters[i].corners)
            corner.y += 18 * wave;
        characters[i].color = {1, 0.75f + 0.25f * wave, 0.6f - 0.4f * wave};
    }
    AddCaption(page, "effects move and tint single characters", {0, -350});
}

}  // namespace tools
