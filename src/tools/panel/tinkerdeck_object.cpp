/*
 * Keeps the panel's tabs, each a pooled view paired with a pooled tab button, and shows or hides
 * the canvas that holds them. A gesture or a call from the manager opens it, and the first opening
 * runs Initialize, which adds the initializer's tabs and chooses the first. Tabs may be added
 * before that as well as after. Removal takes a tab out of the list and its toggle group before
 * both objects go back to the pool.
 */
#include "tools/panel/tinkerdeck_object.h"

#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/canvas_scaler.h"
#include "engine/ui/toggle.h"
#include "platform/profile/profile.h"
#include "resources/pool/pool.h"
#include "tools/hot_keys/hot_key_helper.h"
#include "tools/panel/gesture_detectors.h"
#include "tools/panel/tinkerdeck_tab_view.h"

namespace tools {

using resources::Pool;

bool TinkerdeckObject::IsOpen() const {
    return canvas->IsActive();
}

void TinkerdeckObject::OnGestureAccepted() {
    // Cheats are checked at each opening, since the profile may have changed after the panel was
    // made.
    if (!platform::Profile::IsEnableCheat() || IsOpen()) return;
    if (!isInitialized) Initialize();
    canvas->SetActive(true);
}

void TinkerdeckObject::OnClickClose() {
    canvas->SetActive(false);
}

void TinkerdeckObject::Initialize() {
    if (!Initializer) Initializer = std::make_shared<DefaultTinkerdeckInitializer>();
    // These go behind tabs that were added before the first opening. If one was added by then, it
    // stays at the front and is the one chosen below.
    for (const auto& creator : Initializer->TinkerdeckViewCreators())
        AddTinkerdeckView(*creator, std::nullopt, TabState::Off);
    scaler->SetReferenceResolution(Initializer->ReferenceScale());
    SelectFirstTab();
    isInitialized = true;
}

void TinkerdeckObject::AddTinkerdeckView(const ITinkerdeckViewCreator& creator, RemoveKey removeKey,
                                         TabState state) {
    engine::SceneObject& view = Pool::GetItem(creator.GetTemplateName());
    // Inactive before it gets its parent, so the view does not appear until its tab is turned on.
    view.SetActive(false);
    view.SetParent(*viewParent);
    view.ResetPlace();
    view.Get<engine::LayoutRect>()->Fill();
    auto* const tab = Pool::GetItem<TinkerdeckTabView>("TinkerdeckTabView", &toggleGroup->Object());
    tab->Init(creator.GetTabTitle(), view, *toggleGroup, state == TabState::On);
    cheatViewInfos.push_back({std::move(removeKey), &view, tab});
}

void TinkerdeckObject::RemoveTinkerdeckView(const RemoveKey& removeKey) {
    // Runs over a copy because the call inside erases from the list. An empty key equals another
    // empty key, so removing by it takes all tabs added without one, including the initializer's.
    for (const CheatViewInfo& info : std::vector(cheatViewInfos)) {
        if (info.removeKey == removeKey) RemoveTinkerdeckView(info);
    }
    // Picks a new tab if the chosen one was removed. Before the first opening this is left to
    // Initialize.
    if (isInitialized && !toggleGroup->Chosen()) SelectFirstTab();
}

// Taken by value, so the info stays valid even if it came from the entry erased here. If the tab
// is no longer listed, nothing happens, and the objects are not given back twice.
void TinkerdeckObject::RemoveTinkerdeckView(CheatViewInfo info) {
    if (!std::erase_if(cheatViewInfos, [&](const CheatViewInfo& own) { return own.tab == info.tab; })) return;
    info.tab->LeaveGroup();
    Pool::Abandon(info.tab->Object());
    Pool::Abandon(*info.view);
}

void TinkerdeckObject::SelectFirstTab() {
    if (!cheatViewInfos.empty()) cheatViewInfos.front().tab->Select();
}

void TinkerdeckObject::WhenCreated() {
    canvas->SetActive(false);
    for (BaseGestureDetector* detector : Object().AllBelow<BaseGestureDetector>())
        gestures.push_back(detector->onGestureAccepted.Add([this] { OnGestureAccepted(); }));
}

void TinkerdeckObject::Describe(engine::Fields& fields) {
    fields.Add("canvas", canvas)
        .Add("scaler", scaler)
        .Add("toggleGroup", toggleGroup)
        .Add("viewParent", viewParent)
        .Operation("OnClickClose", [this] { OnClickClose(); })
        .Operation("OnClickKeys", HotKeyHelper::ShowList);
}

}  // namespace tools
