#pragma once

#include "engine/core/listeners.h"
#include "engine/core/tasks/task_scope.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/time/time_getters.h"

#include <memory>
#include <optional>

namespace platform {

// Updating: a time that is valid is being fetched anew.
enum class ServerTimeState { Invalid, Valid, Receiving, Updating };

// Whether a reading takes in the jump that the server wants for testers.
enum class ServerJump { Apply, Ignore };

// The time that the game trusts. It is fetched whenever the network becomes reachable, again each minute
// until a source answers, and runs on from there whatever the player does to the device's clock, in later
// runs too. Where the servers have not answered since the device was switched on, it is a guess (KnownTime).
// Reading it costs nearly nothing.
class ServerTime : public foundation::Singleton<ServerTime> {
public:
    using ServerTimeChanged = std::function<void(ServerTimeState state)>;

    ServerTime();
    ~ServerTime();

    engine::Moment GetServerTime(ServerJump jump = ServerJump::Apply) const;
    // Gives the time in any case, and says whether it is valid.
    bool TryGetServerTime(engine::Moment& utc) const;
    // With the testers' own jump too.
    engine::Moment GetClientTime() const;

    bool IsValidServerTime() const {
        return state == ServerTimeState::Valid || state == ServerTimeState::Updating;
    }
    // The servers have told it since the device was switched on. It stays so through an outage, for the time
    // runs on.
    bool IsTrusted() const { return isTrusted; }
    // By how much it is ahead of what was guessed before they did.
    engine::TimeSpan Correction() const { return correction; }
    ServerTimeState State() const { return state; }
    // Also tells of a state that is set again. Listening doesn't start the clock.
    static engine::Subscription OnServerTimeStateChanged(ServerTimeChanged handler);

    // The jumps count only for a cheater.
    bool IsCheater() const { return isCheater; }
    void SetIsCheater(bool cheater) { isCheater = cheater; }
    double JumpSec() const { return jumpSec; }
    void SetJumpSec(double seconds) { jumpSec = seconds; }

    // Where the time comes from; the first is the default. State and time stay until the new source answers.
    void SwitchToVostrel();
    void SwitchToGoogle();
    void SwitchToCustomAPI(std::string url);
    void SwitchToFirebaseAPI(const std::string& databaseUrl, const std::optional<std::string>& testDBName);

    // What a server has just said.
    void TakeAnswer(engine::Moment utc);
    // For the next run, and saves it.
    void Remember() const;

    // The last part of the application's identifier.
    static std::string GetBundleId();

private:
    // Without an address to probe, the phone is believed.
    void SwitchTo(std::unique_ptr<BaseTimeGetter> getter, const std::optional<std::string>& probedUrl = {});
    void NetworkStateChanged(bool reachable);
    engine::Task<> KeepAsking();
    // Whether a source has answered.
    engine::Task<bool> RunGetServerTime();
    void SetServerDate(engine::Moment utc);
    void SetState(ServerTimeState newState);

    engine::Moment serverDate;
    engine::TimeSpan timeSinceBootWhenFetched{};
    ServerTimeState state = ServerTimeState::Invalid;
    double jumpSec = 0;
    bool isTrusted = false;
    engine::TimeSpan correction{};
    bool isCheater;
    int prevCheckerKey = -1;
    std::unique_ptr<BaseTimeGetter> timeGetter;
    std::optional<engine::TaskScope> fetches;
    engine::Subscription serversDates;
};

}  // namespace platform
