/*
 * Ties the cheats to the running game: it registers the view components by name, lets the hearts
 * follow the testers' clock, and puts the home's tabs on the panel or takes them off. The tabs
 * share one key, so a single removal clears them together. Attaching removes before it adds, so it
 * can be repeated without doubling the tabs.
 */
#include "tools/home_cheats/home_tools.h"

#include "engine/scene/template_library.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/home/main_page.h"
#include "tools/console/console_log_cheat_view.h"
#include "tools/home_cheats/main_page_cheat_view.h"
#include "tools/home_cheats/main_page_cheats.h"
#include "tools/home_cheats/service_unavailable_cheat_view.h"
#include "tools/home_cheats/time_utility_cheat_view.h"
#include "tools/panel/tinkerdeck_manager.h"

namespace tools {
namespace {

constexpr const char* mainPageTabs = "MainPage";

// Only a reset of the clock is passed on to the hearts.
struct HeartTimeListener final : ITimeCheatListener, foundation::Singleton<HeartTimeListener> {
    // Lives refill by themselves once their time has come.
    void OnChangeTime() override {}
    void OnResetTime() override { game::HeartManager::Instance().OnResetTime(); }

    engine::Subscription listening;
};

}  // namespace

void RegisterHomeCheatComponents() {
    using engine::RegisterComponent;
    RegisterComponent<MainPageCheatView>("MainPageCheatView");
    RegisterComponent<ServiceUnavailableCheatView>("ServiceUnavailableCheatView");
    RegisterComponent<TimeUtilityCheatView>("TimeUtilityCheatView");
}

void StartHomeTools() {
    HeartTimeListener& hearts = HeartTimeListener::Instance();
    // Held by the singleton and not by a page, so the hearts keep listening while pages come and
    // go.
    hearts.listening = TimeUtilityCheatView::AddListener(hearts);
}

void AttachHomeTools(game::MainPage& page) {
    // A page that is attached again keeps its one listener instead of getting a second.
    page.Object().GetOrAdd<MainPageCheats>();
    // A page that was destroyed while it was shown has left its tabs behind.
    DetachHomeTools();
    TinkerdeckManager& panel = TinkerdeckManager::Instance();
    panel.AddTinkerdeckView(TimeUtilityCreator(), mainPageTabs);
    panel.AddTinkerdeckView(ServiceUnavailableCreator(), mainPageTabs);
    panel.AddTinkerdeckView(MainPageTinkerdeckViewCreator(), mainPageTabs);
    panel.AddTinkerdeckView(ConsoleLogCheatCreator(), mainPageTabs);
}

void DetachHomeTools() {
    TinkerdeckManager::Instance().RemoveTinkerdeckView(mainPageTabs);
}

}  // namespace tools
