/*
 * Creates the panel when the profile is ready and passes requests on to it.
 * CreateTinkerdeckManager waits for the profile's event, and DoCreateTinkerdeckManager then makes
 * the object, hands it the initializer and runs the waiting callbacks. An initializer or callback
 * given before that is held here until the panel exists. Requests for views, opening, closing and
 * gestures go through HasTinkerdeck, which warns when there is no panel.
 */
#include "tools/panel/tinkerdeck_manager.h"

#include "engine/core/console.h"
#include "engine/scene/scene.h"
#include "platform/profile/profile.h"
#include "tools/panel/gesture_detectors.h"

namespace tools {

void TinkerdeckManager::CreateTinkerdeckManager() {
    // Whether cheats are on is asked when the event comes, not when this is called. The
    // subscription is kept in the instance so that it lasts until then.
    Instance().awaitingProfile = platform::Profile::OnCompleteSetUserLv().Add([] {
        if (platform::Profile::IsEnableCheat()) Instance().DoCreateTinkerdeckManager();
    });
}

void TinkerdeckManager::DoCreateTinkerdeckManager() {
    // The event may come more than once; a panel that exists is kept.
    if (panel) return;
    engine::Console::Write(engine::ConsoleEntry::Log, "<color=cyan>CreateTinkerdeckManager</color>");
    engine::Scene& scene = engine::Scene::Current();
    engine::SceneObject* const made = scene.Assets().templates.Create("TinkerdeckObject", scene.Root());
    if (!made) return;
    panel = made->Get<TinkerdeckObject>();
    // Comes before the callbacks, so that they find the initializer in place and one that opens
    // the panel gets the right tabs.
    panel->Initializer = tempInitializer;
    // Runs over a copy, so a change to the list during a callback does not disturb the loop. The
    // list itself is not emptied.
    for (const Callback& callback : std::vector(onCreateTinkerdeckObject))
        callback(*panel);
}

void TinkerdeckManager::RegisterOnCreateTinkerdeckObject(Callback afterCreateEvent) {
    if (!afterCreateEvent) return;
    // A callback that comes this late runs once and is not stored for a panel made later.
    if (panel) return afterCreateEvent(*panel);
    onCreateTinkerdeckObject.push_back(std::move(afterCreateEvent));
}

std::shared_ptr<const ITinkerdeckInitializer> TinkerdeckManager::Initializer() const {
    return panel ? panel->Initializer : tempInitializer;
}

void TinkerdeckManager::SetInitializer(std::shared_ptr<const ITinkerdeckInitializer> initializer) {
    // Kept here even when a panel exists. The panel reads its initializer at the first opening, so
    // a later change adds no tabs.
    tempInitializer = std::move(initializer);
    if (panel) panel->Initializer = tempInitializer;
}

bool TinkerdeckManager::HasTinkerdeck() const {
    if (!panel) engine::Console::Write(engine::ConsoleEntry::Warning, "TinkerdeckObject is null");
    return static_cast<bool>(panel);
}

void TinkerdeckManager::AddTinkerdeckView(const ITinkerdeckViewCreator& creator, RemoveKey removeKey,
                                          TabState state) {
    if (HasTinkerdeck()) panel->AddTinkerdeckView(creator, std::move(removeKey), state);
}

void TinkerdeckManager::RemoveTinkerdeckView(const RemoveKey& removeKey) {
    if (HasTinkerdeck()) panel->RemoveTinkerdeckView(removeKey);
}

void TinkerdeckManager::OpenTinkerdeck() {
    if (HasTinkerdeck()) panel->OnGestureAccepted();
}

void TinkerdeckManager::CloseTinkerdeck() {
    if (HasTinkerdeck()) panel->OnClickClose();
}

void TinkerdeckManager::ActivateGestureDetector(bool activate) {
    if (!HasTinkerdeck()) return;
    for (BaseGestureDetector* detector : panel->Object().AllBelow<BaseGestureDetector>())
        detector->SetEnabled(activate);
}

}  // namespace tools
