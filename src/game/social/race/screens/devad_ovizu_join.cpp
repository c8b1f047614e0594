#include "game/social/race/screens/devad_ovizu_join.h"

#include "engine/core/tasks/waits.h"
#include "engine/device/device.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/guard.h"
#include "game/social/race/devad_ovizu_helper.h"
#include "ui/toast/toast_message_system.h"

namespace game {

using vantrell::JoinResultType;

namespace {

constexpr const char* needsInternetToJoin = "You need an internet connection to join the race!";

const char* WhyNotJoined(JoinResultType result) {
    if (result == JoinResultType::FailCannotRegisterToThisRanking)
        return "The event you can participate in has ended. see you next season!";
    if (result == JoinResultType::FailUnknownResultCase) return needsInternetToJoin;
    return "Can not join the race. Please try again later.";
}

}  // namespace

engine::Task<bool> TryToJoinDevadOvizu(std::string where, std::function<void(bool)> showLoading,
                                       engine::CancellationToken token) {
    if (!engine::Device::IsReachable()) {
        ui::ToastMessageSystem::Instance().ShowMessage(needsInternetToJoin);
        co_return false;
    }
    showLoading(true);
    const std::optional<JoinResultType> result = co_await foundation::Guard(
        "DevadOvizu.Join",
        engine::WithTimeout(DevadOvizuHelper::Join(where), 3, foundation::ApplicationScope()));
    showLoading(false);

    if (!result) {
        foundation::Debugger::Warning("The join from " + where + " has had no answer in time");
        ui::ToastMessageSystem::Instance().ShowMessage(ui::MessageType::NetworkIsUnstable);
    }
    if (!result || token.IsCancelled()) co_return false;
    // The service may have seated him at an earlier tap, whose answer came late or never.
    const bool isJoined = *result == JoinResultType::Success || DevadOvizuHelper::IsJoinedTable();
    if (!isJoined) ui::ToastMessageSystem::Instance().ShowMessage(WhyNotJoined(*result));
    co_return isJoined;
}

}  // namespace game
