/*
 * Gives static access to one HotKeyView, whose handle is kept in a singleton. Initialize makes the
 * view and fills it with the bindings from GlobalHotkeys::All; afterwards the calls hand owners'
 * bindings, reservations and the on/off switch to it. They look the view up afresh and do nothing
 * while there is none, so callers need no check of their own.
 */
#include "tools/hot_keys/hot_key_helper.h"

#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "engine/scene/scene.h"
#include "foundation/core/copy_and_paste_helper.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/scene/revokel_helper.h"
#include "game/meta/economy/store/tillward_instance.h"
#include "game/meta/economy/wallet/wallet.h"
#include "tools/hot_keys/hot_key_view.h"

namespace tools {
namespace {

struct HotKeyState : foundation::Singleton<HotKeyState> {
    engine::Handle<HotKeyView> view;
};

}  // namespace

void HotKeyHelper::Initialize() {
    // While the view lives a second call changes nothing; without this the global bindings would
    // be registered twice and run twice for a press. Once the view is gone, a call makes a new
    // one.
    if (View()) return;
    engine::Scene& scene = engine::Scene::Current();
    HotKeyState::Instance().view =
        scene.Assets().templates.Create("HotKeyView", scene.Root())->Get<HotKeyView>();
    // Having no owner is what makes a binding global, so RemoveKeyBindings leaves it in place.
    for (HotKeyBinding& binding : GlobalHotkeys::All())
        View()->AddKeyRegistry({std::nullopt, std::move(binding)});
}

HotKeyView* HotKeyHelper::View() {
    return HotKeyState::Instance().view.Get();
}

void HotKeyHelper::AddKeyBindings(engine::Component& owner, HotKeyBindings bindings) {
    if (!View()) return;
    // Removing first makes this a replacement: an owner that attaches twice still has each binding
    // once.
    View()->RemoveKeyRegistry(owner);
    for (HotKeyBinding& binding : bindings)
        View()->AddKeyRegistry({engine::Handle<engine::Component>(owner), std::move(binding)});
}

void HotKeyHelper::RemoveKeyBindings(const engine::Component& owner) {
    if (View()) View()->RemoveKeyRegistry(owner);
}

void HotKeyHelper::RemoveAllKeyRegistries() {
    if (View()) View()->RemoveAllKeyRegistries();
}

void HotKeyHelper::ReserveKeys(engine::Component& owner, std::vector<std::string> keys) {
    if (View()) View()->ReserveKeys(owner, std::move(keys));
}

void HotKeyHelper::DisableHotKey() {
    if (View()) View()->SetDisabled(true);
}

void HotKeyHelper::EnableHotKey() {
    if (View()) View()->SetDisabled(false);
}

void HotKeyHelper::ShowList() {
    if (View()) View()->StartRoutine(View()->ShowAsync());
}

void HotKeyHelper::FastenTimeScale() {
    engine::FrameLoop& loop = engine::FrameLoop::Current();
    // From 0.1 or a pause this goes to 1, and from 1 to 10, so speeding up a slow game stops at
    // normal speed first.
    if (View()) loop.SetTimeScale(loop.TimeScale() < 1 ? 1 : 10);
}

void HotKeyHelper::SlowDownTimeScale() {
    engine::FrameLoop& loop = engine::FrameLoop::Current();
    // The mirror image: 10 goes to 1, and 1 to 0.1. A paused game also goes to 0.1.
    if (View()) loop.SetTimeScale(loop.TimeScale() > 1 ? 1 : 0.1);
}

HotKeyBindings GlobalHotkeys::All() {
    using foundation::CopyAndPasteHelper;
    using foundation::RevokelHelper;
    HotKeyBindings all{
        {"단축키 목록", "F1", {}, HotKeyHelper::ShowList},
        {"게임속도 증가", "]", {"Left Alt"}, HotKeyHelper::FastenTimeScale},
        {"게임속도 감소", "[", {"Left Alt"}, HotKeyHelper::SlowDownTimeScale},
        {"게임의 속도를 원복/0.1배로 바꿉니다.", "Left", {}, SlowSpeed},
        {"게임의 속도를 원복/10배로 바꿉니다.", "Right", {}, HastenSpeed},
        {"게임의 속도를 원복/퍼즈합니다.", "Down", {}, Pause},
        {"모든 데이터 초기화", "Delete", {"Left Alt"}, ClearAllPrefs},
        {"모든 아이템을 소모합니다.", "0", {"Left Alt"}, RemoveAllItems},
        {"코인을 1000 얻습니다.", "1", {"Left Alt"}, GetCoin1000},
    };
    // Undo and Redo share Z. With Left Shift held both match, but HotKeyView keeps the one with
    // more modifiers, so Redo runs alone.
    for (const char* command : commandKeys) {
        all.insert(all.end(), {{"Undo", "Z", {command}, RevokelHelper::Undo},
                               {"Redo", "Z", {command, "Left Shift"}, RevokelHelper::Redo},
                               {"Copy", "C", {command}, CopyAndPasteHelper::Copy},
                               {"Paste", "V", {command}, CopyAndPasteHelper::Paste}});
    }
    return all;
}

void GlobalHotkeys::Pause() {
    engine::FrameLoop& loop = engine::FrameLoop::Current();
    // A scale other than 1 first becomes 1: at 10 one press gives 1, and the next gives 0.
    loop.SetTimeScale(loop.TimeScale() == 1 ? 0 : 1);
}

void GlobalHotkeys::ClearAllPrefs() {
    engine::Preferences::Current().DeleteAll();
}

void GlobalHotkeys::RemoveAllItems() {
    for (const game::InventoryItem& item : game::TillwardInstance::Required().InventoryItems())
        game::Wallet::Use(item.id, game::Wallet::GetItemCount(item.id));
}

void GlobalHotkeys::GetCoin1000() {
    game::Wallet::Gain("coin", 1000);
}

void RegisterHotKeyComponents() {
    engine::RegisterComponent<HotKeyView>("HotKeyView");
}

}  // namespace tools
