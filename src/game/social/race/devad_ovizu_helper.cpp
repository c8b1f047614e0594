/*
 * Owns the race's controller and carries out the helper's calls that take more than a plain
 * forward. Initialize builds the controller, and the other calls check for it, directly or through
 * Ask.
 */
#include "game/social/race/devad_ovizu_helper.h"

#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/notifications/alarm.h"

namespace game {

using engine::Task;

namespace {

// Empty until Initialize has filled it, and nothing here empties it again.
struct RaceOfTheRun : foundation::Singleton<RaceOfTheRun> {
    std::unique_ptr<DevadOvizuController> manager;
};

}  // namespace

DevadOvizuController* DevadOvizuHelper::Manager() {
    return RaceOfTheRun::Instance().manager.get();
}

void DevadOvizuHelper::Initialize() {
    // A repeated call keeps the controller and its state.
    if (Manager()) return;
    // The pointer is assigned only after the constructor has finished, so a failed attempt leaves
    // it empty and a later call tries again.
    foundation::Guard("DevadOvizuHelper.Initialize",
                      [] { RaceOfTheRun::Instance().manager = std::make_unique<Race>(); });
}

void DevadOvizuHelper::OnLevelClear() {
    foundation::ApplicationScope().Run(Ask(&Race::OnLevelClear));
}

void DevadOvizuHelper::OnEnterMainPage() {
    Ask(&Race::OnEnterMainPage);
}

Task<> DevadOvizuHelper::ShowMainPopup() {
    if (Manager()) co_await Manager()->ShowMainPopup(Race::RefreshServer::Yes);
}

Task<vantrell::JoinResultType> DevadOvizuHelper::Join(std::string where) {
    // Ask would give an empty task here, and the caller needs a result that names the failure.
    if (!Manager()) co_return vantrell::JoinResultType::FailInitialize;
    co_return co_await Manager()->Join(std::move(where));
}

std::optional<DevadOvizuUserData> DevadOvizuHelper::LoadUserDataOnDataSync() {
    if (!Manager()) return std::nullopt;
    return Manager()->LoadUserDataOnDataSync();
}

void DevadOvizuHelper::RegisterAlarms() {
    using namespace std::chrono_literals;
    if (!CanRegisterLocalPush()) return;
    if (CanJoin()) {
        // A race starting at 09:00 is announced at 03:00 the next day.
        platform::Alarm::Register("DevadOvizuJoin", "🐶 Devad Ovizu has been held! 🐶",
                                  "Help Duze reach the finish line faster than anyone else!",
                                  StartTime() + 18h);
    }
    if (!IsJoinedTable()) return;
    // For a race ending at 20:00 this comes at 14:00, and the next one at 20:00.
    platform::Alarm::Register("DevadOvizuEnd", "Devad Ovizu will be over soon! ⏰",
                              "Get your rewards before the race is over!", EndTime() - 6h);
    platform::Alarm::Register("DevadOvizuFinish", "Devad Ovizu  Finished! ⌛",
                              "Come and check your result! 🏅🎁", EndTime());
}

}  // namespace game
