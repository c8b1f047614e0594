/*
 * Carries out the player's choice to end the game, switching the alarms on before the application
 * quits, and offers both buttons' actions to the scene by name.
 */
#include "game/meta/popups/notices/exit_popup.h"

#include "engine/core/application.h"
#include "engine/scene/fields.h"
#include "game/meta/economy/alarm_manager.h"

namespace game {

void ExitPopup::OnClickQuitGame() {
    AlarmManager::ToggleAlarms(true);
    engine::Application::Quit();
}

void ExitPopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Operation("OnClickQuitPopup", OnClickQuitPopup).Operation("OnClickQuitGame", OnClickQuitGame);
}

}  // namespace game
