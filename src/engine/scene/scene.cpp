/*
 * Runs a tree of objects through each frame: input is gathered and dispatched, components start
 * and update, and Draw paints what is visible. Destroyed objects and components are kept until the
 * frame's end, because the lists of components to start, update or settle hold plain pointers to
 * them.
 */
#include "engine/scene/scene.h"

#include "engine/graphics/painter.h"
#include "engine/scene/drawing/clip_area.h"
#include "engine/scene/drawing/draw_order.h"
#include "engine/scene/drawing/drawable.h"
#include "engine/scene/drawing/mask_painter.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_loader.h"
#include "engine/scene/touch_events.h"

#include <algorithm>
#include <stdexcept>

namespace engine {
namespace {

Scene* current = nullptr;

}  // namespace

SceneAssets::SceneAssets(const std::filesystem::path& folder) {
    sprites.Load(folder);
    AddDefaultFonts(fonts);
    fonts.AddMaterials(ReadFontMaterials(folder));
    templates.AddFolder(folder / "templates");
}

// The scene is already the current one while its members are built, so their constructors can ask
// for it.
Scene::Scene(SceneAssets& assets)
    : assets(assets),
      outer(std::exchange(current, this)),
      sortingLayers{"Default",   "Canvas",        "Game",  "Tool",  "GameEffect",
                    "GameFront", "MissionEffect", "Front", "Popup", "Overlay"},
      touches(std::make_unique<TouchDispatcher>(*this)),
      drawOrder(std::make_unique<DrawOrder>()),
      self(std::make_shared<Scene*>(this)),
      root(new SceneObject(*this, nullptr, "Scene")),
      loader(std::make_unique<SceneLoader>(*this)) {
    root->active = true;
    root->Add<LayoutRect>();
    // Needs the root's LayoutRect, which was added just before.
    SetScreen({});
    FrameLoop& loop = FrameLoop::Current();
    inputPhase = loop.On(FramePhase::Input, [this] {
        inputSources.Call();
        // Between the two: it takes in what the sources have just reported, and the dispatcher
        // reads the touches that result.
        input.BeginFrame();
        touches->Dispatch(input);
    });
    updatePhase = loop.On(FramePhase::Update, [this] { Update(); });
}

// The tree ends while this scene is still current, for hooks that ask for it. Scenes have to go in
// the reverse order of their making, as the outer one becomes current again.
Scene::~Scene() {
    root->destroyed = true;
    root->RefreshActive();
    root->EndTree();
    EndBurials();
    current = outer;
}

Scene& Scene::Current() {
    if (!current) throw std::logic_error("there is no scene");
    return *current;
}

bool Scene::HasCurrent() {
    return current != nullptr;
}

void Scene::SetScreen(const ScreenArea& area) {
    screen = area;
    root->Rect()->SetSize(area.World().Size());
    assets.fonts.SetDensity(area.PixelsPerUnit());
}

int Scene::SortingLayerIndex(std::string_view name) const {
    // No name means the first layer, without a report.
    if (name.empty()) return 0;
    const auto found = std::ranges::find(sortingLayers, name);
    if (found != sortingLayers.end()) return static_cast<int>(found - sortingLayers.begin());
    missingLayers.Report(name);
    return 0;
}

void Scene::Update() {
    // By index: hooks add components, which begin with the next frame.
    const auto toStart = std::exchange(starting, {});
    for (Component* component : toStart) {
        // An inactive component leaves the list unstarted. One that is listed twice starts once.
        if (component->started || !component->active) continue;
        component->started = true;
        component->Notify(&Component::WhenStarted);
    }
    const size_t updatedCount = updated.size(), lateCount = lateUpdated.size();
    for (size_t i = 0; i < updatedCount; ++i) {
        if (updated[i]->active && updated[i]->started) updated[i]->Notify(&Component::EachFrame);
    }
    // A second pass, so that these hooks see what every EachFrame of this frame has done.
    for (size_t i = 0; i < lateCount; ++i) {
        if (lateUpdated[i]->active && lateUpdated[i]->started)
            lateUpdated[i]->Notify(&Component::LateEachFrame);
    }
}

void Scene::Bury(std::unique_ptr<SceneObject> object) {
    buriedObjects.push_back(std::move(object));
    PlanEndOfBurials();
}

void Scene::Bury(std::unique_ptr<Component> component) {
    buriedComponents.push_back(std::move(component));
    PlanEndOfBurials();
}

void Scene::PlanEndOfBurials() {
    // Only the first burial plans the end: the second finds a sum of 2 and relies on that plan.
    if (buriedObjects.size() + buriedComponents.size() > 1) return;
    FrameLoop::Current().AtFrameEnd([scene = std::weak_ptr(self)] {
        if (const auto alive = scene.lock()) (*alive)->EndBurials();
    });
}

void Scene::EndBurials() {
    // Whatever was hung under a destroyed object after its end.
    for (size_t i = 0; i < buriedObjects.size(); ++i)
        buriedObjects[i]->EndTree();
    // Before the components are freed below, or the lists would keep dangling pointers.
    for (auto* list : {&starting, &updated, &lateUpdated, &settling})
        std::erase_if(*list, [](const Component* component) { return component->destroyed; });
    // The members are empty before the destructors run, so anything buried by those is planned for
    // anew.
    const auto objects = std::exchange(buriedObjects, {});
    const auto components = std::exchange(buriedComponents, {});
}

void Scene::Settle() {
    // What settles may unsettle others, such as a list inside a list; a few rounds are enough for any screen.
    for (int round = 0; round < 8 && !settling.empty(); ++round) {
        for (Component* component : std::exchange(settling, {})) {
            // Cleared before the hook, so that the component can be listed again for the next
            // round. What is left after the last round waits for the next call.
            component->settling = false;
            if (!component->destroyed) component->Notify(&Component::Settle);
        }
    }
}

const DrawOrder& Scene::BuildDrawOrder() {
    // First, since settling can still move and resize what the order is built from.
    Settle();
    drawOrder->Build(*this);
    return *drawOrder;
}

void Scene::Draw(Painter& painter) {
    const float scale = screen.PixelsPerUnit();
    const Vec2 centre = screen.ToPixels({0, 0});
    // The y axis is turned over: with scale 2 and centre (540, 960), the point (10, 20) lands on
    // (560, 920).
    const Affine toPixels{scale, 0, 0, -scale, centre.x, centre.y};
    painter.SetFrame(FrameLoop::Current().FrameCount(), scale);
    const DrawOrder& order = BuildDrawOrder();
    MaskPainter masks(*this, order, toPixels);
    const Rect visible = screen.World();
    for (const DrawOrder::Item& item : order.Items()) {
        Drawable& drawable = *item.drawable;
        if (item.opacity * drawable.Opacity() <= 0) continue;
        const Affine& place = drawable.Object().ToWorld();
        // Compared in world units, before any mask or clip is worked out for the item.
        const Rect covered = place.Bounds(drawable.Bounds());
        if (!covered.Overlaps(visible)) continue;
        painter.SetOpacity(item.opacity);
        masks.Draw(painter, item, covered);
    }
    // The last item may have left its clip on the painter.
    painter.EndClip();
}

}  // namespace engine
