#include "game/meta/events/cake/user_zedo_zariz_data_converter.h"

#include "foundation/diagnostics/debugger.h"
#include "game/meta/events/cake/zedo_zariz_manager.h"

#include <fmt/format.h>

namespace game {

CollectEventController& UserZedoZarizDataConverter::Manager() const {
    return ZedoZarizManager::Instance();
}

void UserZedoZarizDataConverter::Read(UserZedoZarizData& record) const {
    BaseUserCollectEventDataConverter::Read(record);
    const ZedoZarizManager& cake = ZedoZarizManager::Instance();
    record.lastFirstInGameBoosterType = cake.LastFirstInGameBoosterType();
    record.lastSecondInGameBoosterType = cake.LastSecondInGameBoosterType();
    record.receivedRewardSteps = cake.ReceivedRewardSteps();
    record.hasEverOpened = cake.HasEverOpened();
}

void UserZedoZarizDataConverter::Write(const UserZedoZarizData& record) {
    BaseUserCollectEventDataConverter::Write(record);
    ZedoZarizManager& cake = ZedoZarizManager::Instance();
    cake.SetLastInGameBoosterTypes(record.lastFirstInGameBoosterType, record.lastSecondInGameBoosterType);
    cake.ResetReceivedRewardSteps();
    for (const int step : record.receivedRewardSteps) {
        if (step >= 0 && step < ZedoZarizManager::CompleteStepIndex) {
            cake.SetReceivedRewardStep(step, true);
        } else {
            foundation::Debugger::Error(fmt::format("{}: there is no received step {}", Key(), step));
        }
    }
    ContentsOpenHelper::SetHasEverOpened(ContentsOpenHelper::Contents::ZedoZariz, record.hasEverOpened);
}

}  // namespace game
