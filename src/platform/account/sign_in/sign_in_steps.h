#pragma once

#include "engine/core/tasks/task.h"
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

// To this device's account. When no answer comes, the service is asked who is linked, for it may have done
// it.
engine::Task<Result<>> LinkSocialId(LinkSocialIdParam param, std::string log);
// Tells the player, and lets him choose another person next time. False: it isn't banned.
engine::Task<bool> RefuseIfBanned(const LoginResponse& login, LoginBridge* bridge);

// After AccountState::SetServer: has the resolver choose, and applies the choice. True: it holds.
engine::Task<bool> ResolveDuplicateLogin(LoginBridge::TYPE type);

// Result and reason, if a reply came.
template <typename Response>
void LogReply(const std::string& start, const Result<Response>& call, const char* between = " / ") {
    if (!call.data) return;
    foundation::QorviLogger::Log(start + call.data->result.value_or("") + between +
                                 call.data->reason.value_or(""));
}

}  // namespace platform::ostrane
