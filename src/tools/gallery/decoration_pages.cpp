/*
 * Builds three pages: effects on texts and buttons, meshes and textures made in code, and a frame
 * that follows the safe area. Most helpers place an object, add the effect's component to it and
 * set the component's fields, with a caption on the page beside it. The texture examples are
 * computed once while the page is built, whereas the safe area's readout measures its frame when
 * asked. The fader is the exception to page ownership, because it hangs below the scene's root and
 * is shared by later visits.
 */
#include "engine/graphics/texture.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/drop_shadow.h"
#include "engine/ui/image.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"
#include "ui/drawing/gui_scene_fader.h"
#include "ui/drawing/plane_objects.h"
#include "ui/drawing/qj_tool.h"
#include "ui/effects/arch_text.h"
#include "ui/effects/button_graphics.h"
#include "ui/effects/selectable_effect_shadow.h"
#include "ui/effects/text_splitter.h"
#include "ui/effects/wave_text.h"
#include "ui/extensions/pixel_image_extension.h"
#include "ui/extensions/ui_convert_utils.h"
#include "ui/safe_area/safe_area_extensions.h"

#include <fmt/format.h>

namespace tools {

using namespace engine;

namespace {

TextLabel& AddHeadline(SceneObject& page, std::string text, float y) {
    TextLabel& label = AddText(page, std::move(text), Rect::Around({0, y}, {660, 90}), 64);
    label.SetFontMaterial("Display SDF - Title");
    label.SetTint({1, 0.85f, 0.3f});
    return label;
}

void AddSplitText(SceneObject& page) {
    TextLabel& label = AddText(page, "Split 나누기 🍰", Rect::Around({0, 60}, {660, 90}), 64);
    label.SetTint({0.85f, 0.25f, 0.4f});
    auto& splitter = page.Add<ui::TextSplitter>();
    // The splitter needs its label before `Split` is called, and "SplitRoot" can be looked up only
    // afterwards, since splitting is what creates it with its characters.
    splitter.originalText = &label;
    splitter.Split();
    // The sign flips before each use, so the first character turns to -12 degrees, the second to
    // 12, and neighbours always swing opposite ways.
    float angle = 12;
    for (SceneObject* character : page.Find("SplitRoot")->Children())
        RotateTo(*character, angle = -angle, 0.8).SetLoops(endlessly, LoopType::Yoyo);
    AddCaption(page, "a label for each character", {0, -10});
}

ui::ButtonGraphics& AddTintedButton(SceneObject& page, const Rect& area) {
    SceneObject& object = AddImage(page, "button_long_blue", area).Object();
    AddImage(object, "coin", Rect::Around({-70, 4}, {56, 56}));
    AddText(object, "900", Rect::Around({30, 4}, {140, 60}), 40)
        .SetFontMaterial("Display SDF - Outline-083fa5");
    auto& button = object.Add<ui::ButtonGraphics>();
    button.SetColors({.pressed = {0.6f, 0.6f, 0.6f}, .disabled = {0.65f, 0.65f, 0.65f}});
    return button;
}

// Adds a component of the given type at a position and returns it for the caller to set up. The
// caption belongs to the page and not to the shape, 120 units lower, which keeps it clear of
// shapes that reach 95 units from their middle.
template <typename Shape>
Shape& AddShape(SceneObject& page, Vec2 position, std::string caption) {
    SceneObject& object = page.AddChild("Shape");
    object.SetLocalPosition(position);
    AddCaption(page, std::move(caption), position - Vec2{0, 120});
    return object.Add<Shape>();
}

void AddMeshes(SceneObject& page) {
    auto& plane = AddShape<ui::PlaneMeshObject>(page, {-225, 400}, "a plane");
    plane.scale = {90, 90};
    plane.colors = {{1, 0.4f, 0.4f}, {1, 0.9f, 0.3f}, {0.4f, 0.6f, 1}, {0.5f, 0.9f, 0.4f}};
    auto& spot = AddShape<ui::PlaneRoundSpotObject>(page, {0, 400}, "a soft spot");
    spot.outerRadius = 95;
    spot.SetColorOuterBlur({0.9f, 0.2f, 0.4f});
    auto& ring = AddShape<ui::PlaneRoundSpotObject>(page, {225, 400}, "a ring");
    // With an inner radius of 50 and an outer one of 95, the ring is a band 45 units wide around
    // an empty middle.
    ring.innerRadius = 50;
    ring.outerRadius = 95;
    ring.SetColorOuterBlur({0.15f, 0.5f, 0.9f});
}

void AddTextures(SceneObject& page) {
    // These are plain pointers to textures that the sprites own, used only while this function
    // runs.
    std::vector<const Texture*> cubes;
    for (const char* name : {"block_r", "block_y", "block_g", "block_b", "heart"})
        cubes.push_back(page.GetScene().Assets().sprites.Find(name)->texture.get());
    // Each example merges into a texture of its own, so trimming one leaves the others as they
    // were. The grid is three by three, which gives every picture 66 of the 198 pixels each way.
    const auto show = [&](float x, std::string caption, auto change) {
        auto texture = std::make_shared<Texture>(198, 198);
        ui::QJTool::MergeTextures(texture.get(), cubes, 3, 3);
        change(texture);
        // The sprite is made after the change, and the tray takes its size from the sprite instead
        // of assuming 198, because trimming can alter it. The caption also names the sprite, so it
        // may be moved away only after this.
        const SpriteRef sprite = MakeSprite(caption, texture);
        AddImage(AddTray(page, Rect::Around({x, 110}, sprite->size)), "", Rect::Around({}, sprite->size))
            .SetSprite(sprite);
        AddCaption(page, std::move(caption), {x, -15});
    };
    show(-225, "merged textures", [](auto&) {});
    show(0, "trimmed", ui::PixelImageExtension::Trim);
    show(225, "made opaque", [](auto& texture) { ui::QJTool::ConvertToNonTransparent(texture.get()); });
}

// The fader outlasts pages, so it is left clear.
void FlashTheFader(SceneObject& page) {
    Scene& scene = page.GetScene();
    // The first press adds the fader, and later presses find it below the root, so there is never
    // a second one from here.
    if (!scene.Root().GetBelow<ui::GUISceneFader>()) scene.Root().AddChild("Fader").Add<ui::GUISceneFader>();
    auto& fader = ui::GUISceneFader::Instance();
    fader.FadeOut(0.4f, 0.9f);
    // The sequence is tied to the fader's object and not to the page. If the page is turned within
    // the 0.8 seconds, the veil is still lifted.
    Sequence().AppendInterval(0.8).AppendCallback([&fader] { fader.FadeIn(0.6f); }).SetTarget(fader.Object());
}

}  // namespace

void ShowDecorations(SceneObject& page) {
    AddHeadline(page, "Level complete!", 450).Object().Add<ui::ArchText>();
    AddCaption(page, "an arch", {0, 370});
    TextLabel& waving = AddHeadline(page, "Loading...", 260);
    auto& wave = waving.Object().Add<ui::WaveText>();
    // The component sits on the same object as its label but is told explicitly which text to
    // move.
    wave.targetText = &waving;
    wave.bounceHeight = 24;
    AddCaption(page, "a wave", {0, 195});
    AddSplitText(page);

    SceneObject& sinking = AddButton(page, "Hold me", Rect::Around({0, -130}, {300, 96}), "green").Object();
    sinking.Add<DropShadow>().SetOffset({5, -12});
    sinking.Add<ui::SelectableEffectShadow>();
    AddCaption(page, "its shadow sinks while it is held", {0, -210});
    AddTintedButton(page, {-300, -380, 280, 96});
    // This button is the same as the one before it but cannot be pressed, so the two show the
    // normal and the disabled tint side by side.
    AddTintedButton(page, {20, -380, 280, 96}).SetInteractable(false);
    AddCaption(page, "icon and label are tinted with their button", {0, -410});
}

void ShowDrawing(SceneObject& page) {
    AddMeshes(page);
    AddTextures(page);
    AddButton(page, "Fade", Rect::Around({0, -170}, {300, 90})).AddListener([&page] { FlashTheFader(page); });
    AddCaption(page, "a veil over everything", {0, -240});
}

void ShowSafeArea(SceneObject& page) {
    // The gallery gives a page a fixed size of 680 x 1060. This page gives that up and fills its
    // parent, so that the safe area is worked out from the whole space.
    page.Rect()->Fill();
    SceneObject& frame = page.AddChild("Frame");
    frame.Add<LayoutRect>().Fill();
    frame.Add<ui::ExtensibleSafeArea>().fakeNotch = true;
    frame.Add<ui::PortraitSafeArea>();
    // Using the corner as both anchor and pivot puts each star wholly inside the frame. For {1,
    // 1}, the star's upper right corner lies on the frame's.
    for (const Vec2 corner : {Vec2{0, 0}, Vec2{0, 1}, Vec2{1, 0}, Vec2{1, 1}}) {
        LayoutRect& star = *AddImage(frame, "star", {0, 0, 44, 44}).Object().Rect();
        star.SetAnchors(corner);
        star.SetPivot(corner);
        star.SetAnchoredPosition({});
    }
    AddBodyText(
        frame,
        "The stars mark the corners of the safe area. It keeps clear of a pretended notch above and below, "
        "and grows no wider than three to four.\n\nResize the window.",
        Rect::Around({0, 80}, {560, 300}), 28);
    // The readout is a child of the frame whose reference it holds. Its figures are computed at
    // each call, so they follow a resized window.
    AddReadout(frame, {0, -120}, [&frame] {
        const Vec2 size = ui::LayoutRectExtension::GetBounds(*frame.Rect()).Size();
        const Vec2 ratio = ui::UIConvertUtils::GetRootRealSizeRatio(*frame.Rect());
        return fmt::format("{:.0f} x {:.0f} on {:.2f} x {:.2f} of the design size", size.x, size.y, ratio.x,
                           ratio.y);
    });
}

}  // namespace tools
