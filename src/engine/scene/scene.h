#pragma once

#include "engine/core/frame_loop.h"
#include "engine/graphics/font_library.h"
#include "engine/graphics/sprite_library.h"
#include "engine/scene/input.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/screen_area.h"
#include "engine/scene/template_library.h"

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class DrawOrder;
class Painter;
class SceneLoader;
class TouchDispatcher;

// What scenes load by name.
struct SceneAssets {
    SceneAssets() = default;
    // Everything in the asset folder that the build gathers.
    explicit SceneAssets(const std::filesystem::path& folder);

    SpriteLibrary sprites;
    FontLibrary fonts;
    TemplateLibrary templates;
};

// The tree of everything on the screen, run by the frame loop that is current when it is made. One scene is
// current at a time: the one made last.
class Scene {
public:
    explicit Scene(SceneAssets& assets);
    Scene(const Scene&) = delete;
    Scene& operator=(const Scene&) = delete;
    ~Scene();

    static Scene& Current();
    static bool HasCurrent();

    // Stands in the middle of the screen, fills it and is always active.
    SceneObject& Root() { return *root; }
    SceneAssets& Assets() { return assets; }
    engine::Input& Input() { return input; }
    TouchDispatcher& Touches() { return *touches; }
    SceneLoader& Loader() { return *loader; }
    // For whoever reports fingers and keys: what the action reports counts in the same frame.
    Subscription BeforeInput(std::function<void()> action) { return inputSources.Add(std::move(action)); }

    // The screen's size in pixels and design units, and the way between the two.
    const ScreenArea& Screen() const { return screen; }
    void SetScreen(const ScreenArea& area);

    // From back to front. A layer that is not among them is reported once and drawn on "Default".
    int SortingLayerIndex(std::string_view name) const;

    // Lets layouts catch up with what has changed. Drawing does so by itself.
    void Settle();
    void Draw(Painter& painter);
    // What is shown now, from back to front. Valid until the next call.
    const DrawOrder& BuildDrawOrder();

private:
    friend class Component;
    friend class SceneObject;

    void Update();
    // Keeps what was destroyed until the frame ends, for those who still ask it.
    void Bury(std::unique_ptr<SceneObject> object);
    void Bury(std::unique_ptr<Component> component);
    void PlanEndOfBurials();
    void EndBurials();

    SceneAssets& assets;
    Scene* outer;
    engine::Input input;
    Listeners<> inputSources;
    ScreenArea screen;
    std::vector<std::string> sortingLayers;
    mutable MissingNames missingLayers{"sorting layer"};
    std::unique_ptr<TouchDispatcher> touches;
    std::unique_ptr<DrawOrder> drawOrder;
    long lastId = 0;

    std::vector<Component*> starting, updated, lateUpdated, settling;
    std::vector<std::unique_ptr<SceneObject>> buriedObjects;
    std::vector<std::unique_ptr<Component>> buriedComponents;
    std::shared_ptr<Scene*> self;  // for what the frame loop calls after the scene may have gone
    std::unique_ptr<SceneObject> root;
    std::unique_ptr<SceneLoader> loader;
    FrameSubscription inputPhase, updatePhase;
};

}  // namespace engine
