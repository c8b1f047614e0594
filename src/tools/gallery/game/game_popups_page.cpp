/*
 * Lists game popups that open by name alone, one button each, beneath the status bars. The bars
 * are added and shown first, with no home behind them and with the hearts of the shared manager.
 */
#include "game/meta/economy/lives/heart_manager.h"
#include "game/ui/status/status_overlay.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"
#include "ui/popup/popup_manager.h"

namespace tools {

void ShowGamePopups(engine::SceneObject& page) {
    // Makes a click handler for one popup. It keeps only the pointer, which is enough for the
    // string literals passed below.
    const auto opener = [](const char* name) { return [name] { ui::PopupManager::Show(name); }; };
    AddStatusOverlay(page);
    game::StatusOverlay::ShowUpFromMainPage(nullptr, &game::HeartManager::Instance());
    AddButtonPairs(page, 380,
                   {{"Settings", opener("SettingPopup")},
                    {"Heart store", opener("HeartStorePopup")},
                    {"Having fun", opener("HavingFunPopup")},
                    {"Rate us", opener("RateUsPopup")},
                    {"Feedback", opener("SendUsFeedbackPopup")},
                    {"Exit", opener("ExitPopup")},
                    {"Coming soon", opener("ComingSoonPopup")},
                    {"Update", opener("UpdatePopup")},
                    {"Welcome back", opener("WelcomeBackPopup")},
                    {"Bought", opener("BuySuccessPopup")},
                    {"Team tutorial", opener("TeamTutorialPopup")}});
}

}  // namespace tools
