/*
 * Builds one page with three trays: scenes that replace each other, a cube with an animator, and a
 * picture that answers the wheel, keys and right button. In the first, LoadOther starts a load
 * that is held back, LetIn lets it finish, and EachFrame then takes over the loaded scene. While a
 * load is under way, further calls of LoadOther do nothing.
 */
#include "engine/motion/animator.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/scene/scene_loader.h"
#include "engine/scene/touch_events.h"
#include "engine/ui/image.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"

#include <algorithm>
#include <memory>

#include <fmt/format.h>

namespace tools {

using namespace engine;

namespace {

// Loads two scenes in turn, and takes them along when it goes.
class SceneChanger final : public Component {
public:
    void WhenCreated() override { shown = GetScene().Loader().Load("gallery/GalleryCubesScene"); }
    void WhenDestroyed() override {
        if (shown) shown->Destroy();
    }
    void EachFrame() override {
        // The exchange empties load, so State goes back to the picture count and LoadOther can
        // start again.
        if (load && load->IsDone()) shown = std::exchange(load, nullptr)->Loaded();
    }

    void LoadOther() {
        // False also when no scene is shown, in which case the cubes are loaded.
        const bool showsCubes = shown && shown->Name() == "GalleryCubesScene";
        if (!load) {
            load = GetScene().Loader().LoadAsync(showsCubes ? "GalleryRewardsScene" : "GalleryCubesScene",
                                                 LoadMode::Replace, Activation::Held);
        }
    }
    void LetIn() {
        if (load) load->AllowActivation();
    }
    std::string State() const {
        if (load) return fmt::format("the next scene is held at {:.0f} %", load->Progress() * 100);
        return fmt::format("{} pictures in memory", GetScene().Assets().sprites.LoadedCount());
    }

private:
    Handle<SceneObject> shown;
    // Set from LoadOther until the scene is taken over; null means that no load is under way.
    std::shared_ptr<SceneLoad> load;
};

class MouseWatcher final : public Component, public WheelListener {
public:
    std::string last = "no key or button yet";

    void OnWheel(const PointerEvent& event) override {
        // A wheel value of 1 adds 0.1 to the scale, which is kept between 0.3 and 2. The new scale
        // is worked out from x alone.
        Object().SetLocalScale(std::clamp(Object().LocalScale().x + event.wheel / 10, 0.3f, 2.f));
    }
    void EachFrame() override {
        const Input& input = GetScene().Input();
        // The checks overwrite each other, so the last one that holds in a frame is what shows: a
        // right-button press beats a key.
        if (input.WasAnyKeyPressed()) last = "some key went down";
        if (input.WasKeyReleased("Space")) last = "the space bar came up";
        if (input.WasPressed(MouseButton::Second)) last = "the right button went down";
        if (input.WasReleased(MouseButton::Second)) last = "the right button came up";
    }
};

}  // namespace

void ShowScenes(SceneObject& page) {
    AddTray(page, {-330, 270, 660, 220});
    auto& changer = page.Add<SceneChanger>();
    OnClick(AddButton(page, "Load", Rect::Around({-130, 210}, {220, 76})),
            [&changer] { changer.LoadOther(); });
    OnClick(AddButton(page, "Let in", Rect::Around({130, 210}, {220, 76})), [&changer] { changer.LetIn(); });
    AddReadout(page, {0, 145}, [&changer] { return changer.State(); });

    AddTray(page, {-330, -130, 660, 230});
    SceneObject& cube = page.AddChild("Cube");
    cube.SetLocalPosition({-200, -15});
    cube.SetLocalScale(1.5f);
    AddImage(cube, "effect_glow", Rect::Around({}, {120, 120})).Object().SetName("Glow");
    // Child 0 is the glow, because it was added first.
    cube.Child(0).SetActive(false);
    AddImage(cube, "block_b", Rect::Around({}, {76, 80})).Object().SetName("Picture");
    auto& animator = cube.Add<Animator>();
    animator.SetAnimation("gallery_cube");
    OnClick(AddButton(page, "From the start", Rect::Around({110, 35}, {320, 76})),
            [&animator] { animator.PlayFromStart("hit"); });
    OnClick(AddButton(page, "Freeze, or go on", Rect::Around({110, -60}, {320, 76})),
            [&animator] { animator.SetFrozen(!animator.IsFrozen()); });

    AddTray(page, {-330, -420, 660, 260});
    const auto& watcher =
        AddImage(page, "heart", Rect::Around({-200, -290}, {110, 110})).Object().Add<MouseWatcher>();
    for (int i = 0; i < 4; ++i) {
        const auto step = static_cast<float>(i);
        // Centres fall at -60, 5, 100 and 225 and sizes are 30, 60, 90 and 120, so neighbours are
        // 20 apart each time: for instance from 5 + 30 = 35 to 100 - 45 = 55.
        AddImage(page, "star", Rect::Around({-60 + step * (50 + step * 15), -290}, Vec2{30, 30} * (step + 1)))
            .Object()
            .SetLocalAngle(step * 12);
    }
    AddCaption(page, "the wheel sizes the heart; at rest every size is crisp", {0, -445});
    AddReadout(page, {0, -485}, [&watcher] { return watcher.last; });
}

}  // namespace tools
