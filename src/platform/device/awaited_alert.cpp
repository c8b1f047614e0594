/*
 * Takes a turn among the phone's alerts, shows one and turns its callback into a value to await.
 */
#include "platform/device/awaited_alert.h"

#include "platform/core/phone_wait.h"
#include "platform/device/native_interface.h"

namespace platform {

engine::Task<std::optional<bool>> AwaitAlert(std::function<void(AnswerCallback)> show) {
    const auto isFree = [] { return !NativeInterface::IsAlertPending(); };
    const bool hasTurn = co_await WaitForPhone(isFree);
    if (!hasTurn) co_return std::nullopt;
    // Shared with the callback, which may still be held after the second wait has given up and
    // this frame is gone.
    const auto answer = std::make_shared<std::optional<bool>>();
    show([answer](bool isConfirmed) { *answer = isConfirmed; });
    co_await WaitForPhone([&] { return answer->has_value() || isFree(); });
    co_return *answer;
}

}  // namespace platform
