/*
 * Connects the pages to the star counters that float above them. Each overlay enters itself in a
 * shared record when it is created, and the static operations find it there, so callers need no
 * pointer to it. The main page starts with the previous star count and moves to the current one
 * after a flight; the meta page shows the current count from the start and also carries a close
 * button whose action the page supplies.
 */
#include "game/meta/home/episodes/stars/page_overlays.h"

#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/scene/scene_object.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/meta/home/episodes/stars/star_status.h"
#include "ui/lock/screen_lock.h"

namespace game {

using namespace engine;

namespace {

// Holds one handle for each kind. A newly made overlay replaces the entry of the one before it.
struct StarOverlays : foundation::Singleton<StarOverlays> {
    Handle<MainPageOverlay> main;
    Handle<MetaPageOverlay> meta;
};

MainPageOverlay* LastMainOverlay() {
    return StarOverlays::Instance().main.Get();
}

MetaPageOverlay* LastMetaOverlay() {
    return StarOverlays::Instance().meta.Get();
}

}  // namespace

float StarOverlay::NotchHeight() {
    const ScreenArea& screen = Scene::Current().Screen();
    // Zero when the safe area reaches the top of the screen. A top at 8 and a safe top at 7.5 give
    // 0.5.
    return screen.World().Top() - screen.Safe().Top();
}

void StarOverlay::Describe(Fields& fields) {
    fields.Add("rootTransform", rootTransform).Add("starStatus", starStatus);
}

LayoutRect* MainPageOverlay::RootTransform() {
    return LastMainOverlay() ? LastMainOverlay()->rootTransform : nullptr;
}

Task<> MainPageOverlay::AnimateGetStar() {
    MetaManager& meta = MetaManager::Instance();
    // The overlay is checked before UpdateStarCount, so the manager isn't told of an update that
    // has no counter to show it.
    if (!meta.IsUpdateStarCount() || !LastMainOverlay()) co_return;
    meta.UpdateStarCount();
    // Lives until the coroutine ends, so the screen stays locked through the flight and the
    // Refresh after it.
    const ui::ScreenMultiLock lock;
    co_await LastMainOverlay()->starStatus->AnimateStarEffect();
    // The flight leaves the number alone, so it is set here. Refresh looks the overlay up again,
    // since it may have gone during the wait.
    Refresh();
}

void MainPageOverlay::Refresh() {
    if (auto* const overlay = LastMainOverlay()) overlay->starStatus->Init(StarStatus::Count::Current);
}

void MainPageOverlay::OnWillEnter(const ui::AnyValue&) {
    starStatus->Init(StarStatus::Count::Previous);
}

void MainPageOverlay::WhenCreated() {
    StarOverlays::Instance().main = this;
}

LayoutRect* MetaPageOverlay::RootTransform() {
    return LastMetaOverlay() ? LastMetaOverlay()->rootTransform : nullptr;
}

Task<> MetaPageOverlay::AnimateUseStar(SceneObject& starTransform, std::function<void()> action) {
    // Without an overlay the action isn't run either, so a caller can't count on it.
    if (!LastMetaOverlay()) co_return;
    // Counted, for the flights of one task overlap.
    const ui::ScreenMultiLock lock;
    co_await LastMetaOverlay()->starStatus->AnimateUseStar(starTransform, std::move(action));
}

void MetaPageOverlay::UpdateStarCount() {
    if (auto* const overlay = LastMetaOverlay()) overlay->starStatus->Init(StarStatus::Count::Current);
}

void MetaPageOverlay::SetCloseButton(bool isActive) {
    if (auto* const overlay = LastMetaOverlay()) overlay->goCloseButton->SetActive(isActive);
}

void MetaPageOverlay::SetCloseButtonAction(std::function<void()> action) {
    // An empty function takes the action away, and a click then does nothing.
    if (auto* const overlay = LastMetaOverlay()) overlay->closeButtonAction = std::move(action);
}

void MetaPageOverlay::OnClickCloseButton() {
    // Runs a copy, so the action may set another one or clear it while it is still running.
    if (const auto action = closeButtonAction) action();
}

void MetaPageOverlay::WhenCreated() {
    StarOverlays::Instance().meta = this;
}

void MetaPageOverlay::Describe(Fields& fields) {
    StarOverlay::Describe(fields);
    fields.Add("goCloseButton", goCloseButton).Operation("OnClickCloseButton", [this] {
        OnClickCloseButton();
    });
}

}  // namespace game
