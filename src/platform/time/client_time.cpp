#include "platform/time/client_time.h"

#include "engine/core/preferences.h"

namespace platform {
namespace {

struct ClientJump : foundation::Singleton<ClientJump> {
    int jumpSec = engine::Preferences::Current().GetInt(ClientTime::JumpSecKey);
};

}  // namespace

engine::Moment ClientTime::GetClientTime(ServerJump serverJump) {
    const ServerTime& server = ServerTime::Instance();
    return server.GetServerTime(serverJump) + std::chrono::seconds(server.IsCheater() ? JumpSec() : 0);
}

std::optional<engine::Moment> ClientTime::GetTrustedTime() {
    return ServerTime::Instance().IsTrusted() ? std::optional(GetClientTime()) : std::nullopt;
}

int ClientTime::JumpSec() {
    return ClientJump::Instance().jumpSec;
}

void ClientTime::SetJumpSec(int seconds) {
    ClientJump::Instance().jumpSec = seconds;
    engine::Preferences::Current().SetInt(JumpSecKey, seconds);
}

}  // namespace platform
