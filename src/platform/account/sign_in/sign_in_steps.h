#pragma once

#include "engine/core/frame_loop.h"
#include "engine/core/tasks/waits.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/account/login_bridge.h"
#include "platform/account/service/records.h"
#include "platform/account/service/result.h"

// The steps that the start, the social sign-in and the deletion have in common.

namespace platform::ostrane {

GetSocialIdParam SocialIdOf(LoginBridge& bridge);
engine::Task<bool> AttemptBridgeLogin(LoginBridge* bridge);
// A bridge whose SDK doesn't start in time only forgets its stored sign-in.
engine::Task<> LogoutWhenReady(LoginBridge* bridge);

// What has become of a request without an answer: the service may have done it. It is asked for some seconds,
// since a line that drops a request often drops the next one too. The last answer, which may still be none.
template <typename Response>
engine::Task<Result<Response>> AskWhatBecame(std::function<engine::Task<Result<Response>>()> ask) {
    constexpr double patience = 8;
    const double end = engine::FrameLoop::Current().UnscaledTime() + patience;
    const auto secondsLeft = [end] { return end - engine::FrameLoop::Current().UnscaledTime(); };
    Result<Response> answer{{ErrorCode::NetworkError, "no answer"}};
    for (double pause = 0.5; answer.IsOpen() && secondsLeft() > 0; pause *= 2) {
        auto asking = engine::WithTimeout(ask(), secondsLeft(), foundation::ApplicationScope());
        if (std::optional<Result<Response>> reply = co_await asking) answer = std::move(*reply);
        if (answer.IsOpen()) co_await engine::Delay(std::min(pause, std::max(secondsLeft(), 0.0)));
    }
    co_return answer;
}

struct LinkResult : Result<> {
    bool isOpen = false;  // nobody knows yet
};

// To this device's account. When no answer comes, the service is asked who is linked.
engine::Task<LinkResult> LinkSocialId(LinkSocialIdParam param, std::string log);
// Tells the player, and lets him choose another person next time. False: it isn't banned.
engine::Task<bool> RefuseIfBanned(const LoginResponse& login, LoginBridge* bridge);

enum class ChoiceOfAccount { Holds, Failed, Open };  // Open: nobody knows yet whether the service has it

// After AccountState::SetServer: has the resolver choose, and applies the choice.
engine::Task<ChoiceOfAccount> ResolveDuplicateLogin(LoginBridge::TYPE type);

// Result and reason, if a reply came.
template <typename Response>
void LogReply(const std::string& start, const Result<Response>& call, const char* between = " / ") {
    if (!call.data) return;
    foundation::QorviLogger::Log(start + call.data->result.value_or("") + between +
                                 call.data->reason.value_or(""));
}

}  // namespace platform::ostrane
