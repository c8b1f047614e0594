/*
 * Gives screens their testers' tools as they come and takes them away as they go. One listener
 * hears of both moments and passes the screen to AttachTools or DetachTools. The actions found for
 * a screen feed both the cheat buttons and the hot keys.
 */
#include "program/dev/screen_tools.h"

#include "foundation/diagnostics/singleton.h"
#include "game/meta/home/main_page.h"
#include "game/play/play_page.h"
#include "game/play/popups/entry/ready_popup.h"
#include "tools/develop/develop_game_view.h"
#include "tools/home_cheats/home_tools.h"
#include "tools/home_cheats/main_page_cheats.h"
#include "tools/hot_keys/hot_key_helper.h"
#include "tools/panel/cheat_manager.h"
#include "ui/screen/screen_events.h"

namespace program {
namespace {

using game::DeveloperAction;
using tools::CheatManager;
using tools::HotKeyHelper;

// Holds the one subscription, so that it outlives the function that makes it.
struct ScreenFollower : foundation::Singleton<ScreenFollower> {
    engine::Subscription following;
};

// The first match wins: a screen that brings its own actions is asked before the cases for
// particular screens. Other screens get an empty list.
std::vector<DeveloperAction> ActionsOf(engine::Component& screen) {
    if (auto* const own = dynamic_cast<game::IDeveloperActions*>(&screen)) return own->DeveloperActions();
    if (dynamic_cast<game::MainPage*>(&screen)) return tools::MainPageCheats::Actions();
    if (dynamic_cast<game::ReadyPopup*>(&screen))
        return {{.button = "Reset ReadyTutorial Flag", .run = game::ReadyPopup::ResetBeginnerData}};
    return {};
}

// An action without a key becomes a cheat button but no hot key. The buttons are added even for an
// empty list, the key bindings only when there are some.
void AttachTools(engine::Component& screen) {
    const std::vector<DeveloperAction> actions = ActionsOf(screen);
    CheatManager::Instance().AddCheatButtons(screen, actions);
    tools::HotKeyBindings keys;
    for (const DeveloperAction& action : actions) {
        if (!action.key.empty()) keys.push_back({action.help, action.key, {}, action.run});
    }
    if (!keys.empty()) HotKeyHelper::AddKeyBindings(screen, std::move(keys));
    if (auto* const page = dynamic_cast<game::PlayPage*>(&screen)) tools::DevelopGameView::AddTo(*page);
    if (auto* const page = dynamic_cast<game::MainPage*>(&screen)) tools::AttachHomeTools(*page);
}

// Buttons and keys are removed without asking whether the screen had any, so both calls also meet
// screens that came without keys.
void DetachTools(engine::Component& screen) {
    CheatManager::Instance().RemoveCheatButtons(screen);
    HotKeyHelper::RemoveKeyBindings(screen);
    if (dynamic_cast<game::MainPage*>(&screen)) tools::DetachHomeTools();
}

}  // namespace

void FollowScreensWithTools() {
    ScreenFollower::Instance().following =
        ui::ScreenTools::Listen([](ui::IHandler& handler, ui::ScreenTools::Action action) {
            auto* const screen = dynamic_cast<engine::Component*>(&handler);
            // A handler that is no component has nothing to attach tools to.
            if (!screen) return;
            action == ui::ScreenTools::Action::Attach ? AttachTools(*screen) : DetachTools(*screen);
        });
}

}  // namespace program
