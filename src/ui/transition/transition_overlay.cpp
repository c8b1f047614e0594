#include "ui/transition/transition_overlay.h"

#include "engine/core/scope_guards.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"

namespace ui {

using namespace engine;

TransitionOverlay::~TransitionOverlay() {
    if (canvas) canvas->Destroy();
}

SceneObject& TransitionOverlay::Object() {
    if (canvas) return *canvas;
    canvas = Scene::Current().Root().AddChild(name);
    canvas->SetActive(false);
    canvas->Add<LayoutRect>().Fill();
    auto& surface = canvas->Add<Canvas>();
    surface.SetSortingLayer("Overlay");
    surface.SetSortingOrder(sortingOrder);
    surface.SetOverrideSorting(true);
    return *canvas;
}

Task<> TransitionOverlay::ShowDuring(Tween tween) {
    // Also when the operation is cut off: the overlay takes every touch.
    const ScopeExit hiding([shown = Handle<SceneObject>(Object())] {
        if (shown) shown->SetActive(false);
    });
    Object().SetActive(true);
    co_await tween;
}

}  // namespace ui
