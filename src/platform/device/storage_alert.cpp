/*
 * Runs one endless loop in the application scope that looks each second at the preferences' latest
 * trouble. When it is worse than what the player has already answered for, a system alert is shown
 * and the loop waits for the answer. The answered level sits in a singleton shared with ShowAgain,
 * which sets it back so that the next look can alert once more.
 */
#include "platform/device/storage_alert.h"

#include "engine/core/preferences.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/core/platform.h"
#include "platform/device/awaited_alert.h"

namespace platform {
namespace {

using engine::Preferences;
using Trouble = Preferences::Trouble;

const char* MessageFor(Trouble trouble) {
    switch (trouble) {
        case Trouble::LittleRoom:
            return "Your phone is full.\nFree some space, or your progress will be lost.";
        case Trouble::NoRoom:
            return "Your phone is full, and your progress can't be saved.\n"
                   "Free some space before you close the game.";
        default:
            return "Your progress can't be saved on this phone.\nIt will be lost when you close the game.";
    }
}

struct Told : foundation::Singleton<Told> {
    Trouble worst = Trouble::None;
};

engine::Task<> WatchStorage() {
    for (;;) {
        co_await engine::UnscaledDelay(1);
        Preferences& preferences = Preferences::Current();
        // A failed save is tried again on each round, and the trouble is read afresh below because
        // the save may have changed it.
        if (preferences.LatestTrouble() > Trouble::LittleRoom) preferences.Save();
        const Trouble trouble = preferences.LatestTrouble();
        if (trouble <= Told::Instance().worst) continue;
        const std::optional<bool> answer = co_await AwaitAlert([trouble](AnswerCallback answered) {
            Platform::SystemAlert("Storage", MessageFor(trouble), "OK", "", std::move(answered));
        });
        // Without an answer the level stays as it was, so the same trouble brings the alert back
        // on a later round.
        if (answer) Told::Instance().worst = trouble;
    }
}

}  // namespace

void StorageAlert::BeforeSceneLoad() {
    foundation::ApplicationScope().Run(WatchStorage());
}

void StorageAlert::ShowAgain() {
    Told::Instance().worst = Trouble::None;
}

}  // namespace platform
