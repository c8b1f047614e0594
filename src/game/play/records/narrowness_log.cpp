/*
 * Turns two of the controller's counts into a share and logs it with the level's number, which is
 * sent counted from 1. A loss sets a flag in the object, and from then on it logs neither a loss
 * nor a win.
 */
#include "game/play/records/narrowness_log.h"

#include "game/board/setup/custom_play_game_controller.h"
#include "game/meta/economy/analytics/log_helper.h"

#include <utility>

namespace game {

// A level without moves or goals has no share to tell of.
static void SendShare(const char* eventName, const CustomPlayGameController& controller, int part,
                      int whole) {
    if (whole <= 0) return;
    // Both are cast before dividing: 18 of 25 gives 0.72, where whole numbers would give 0.
    const float share = static_cast<float>(part) / static_cast<float>(whole);
    LogHelper::SendCustomLog(eventName, {controller.LevelIndex() + 1, share});
}

void NarrownessLog::SendWinNarrowness(const CustomPlayGameController& controller) const {
    if (hasUsedContinueThisGame) return;
    SendShare("win_narrowness", controller, controller.UsedMove(), controller.InitialAllowedMove());
}

void NarrownessLog::SendLoseNarrowness(const CustomPlayGameController& controller) {
    // The exchange sets the flag and returns its old value, so the first loss goes on and later
    // ones stop here.
    if (std::exchange(hasUsedContinueThisGame, true)) return;
    const int goals = controller.GetTotalInitialMissionCount();
    SendShare("lose_narrowness", controller, goals - controller.GetTotalRemainMissionCount(), goals);
}

}  // namespace game
