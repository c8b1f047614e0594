#include "game/meta/popups/notices/exit_popup.h"

#include "engine/core/application.h"
#include "engine/scene/fields.h"
#include "game/meta/economy/alarm_manager.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"

namespace game {

void ExitPopup::OnClickQuitGame() {
    SFXSoundIntervalHelper::Play("button_click");
    AlarmManager::ToggleAlarms(true);
    engine::Application::Quit();
}

void ExitPopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Operation("OnClickQuitPopup", OnClickQuitPopup).Operation("OnClickQuitGame", OnClickQuitGame);
}

}  // namespace game
