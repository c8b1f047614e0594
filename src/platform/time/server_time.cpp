#include "platform/time/server_time.h"

#include "engine/core/clock.h"
#include "engine/core/encoding/utf8.h"
#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/extensions/format.h"
#include "platform/configuration/repository_id.h"
#include "platform/core/handlers.h"
#include "platform/core/module_guard.h"
#include "platform/http/network_checker.h"
#include "platform/http/service_address.h"
#include "platform/http/web_request_helper.h"
#include "platform/profile/profile.h"
#include "platform/time/client_time.h"
#include "platform/time/known_time.h"
#include "platform/time/utility/timer_manager.h"

#include <algorithm>

namespace platform {
namespace {

struct ServerTimeEvents : foundation::Singleton<ServerTimeEvents> {
    Handlers<void(ServerTimeState)> onServerTimeStateChangedHandler;
};

engine::Task<std::optional<FetchedTime>> GetFreshTime(ITimeGetter& getter) {
    const engine::TimeSpan askedAt = engine::Clock::TimeSinceBoot();
    const std::optional<FetchedTime> fetched = co_await ModuleGuard("ServerTime.GetTime", getter.GetTime());
    co_return ITimeGetter::IsFresh(askedAt) ? fetched : std::nullopt;
}

}  // namespace

ServerTime::ServerTime() : isCheater(Profile::IsEnableCheat()) {
    const KnownTime known = KnownTime::Recall();
    isTrusted = known.isTrusted;
    correction = known.correction;
    SetServerDate(known.utc);
    SwitchToVostrel();
    // While the time service is out of order, the others still tell it. Who can save his game in the cloud so
    // knows the time.
    serversDates =
        WebRequestHelper::OnServersDate().Add([this](engine::Moment sentAt, engine::TimeSpan askedAt) {
            if (!isTrusted && ITimeGetter::IsFresh(askedAt)) TakeAnswer(sentAt);
        });
}

ServerTime::~ServerTime() {
    NetworkChecker::RemoveChecker(prevCheckerKey);
}

engine::Moment ServerTime::GetServerTime(ServerJump jump) const {
    const engine::Moment now = serverDate + (engine::Clock::TimeSinceBoot() - timeSinceBootWhenFetched);
    if (!isCheater || !IsValidServerTime() || jump == ServerJump::Ignore) return now;
    // The number comes from outside, and a much larger one would leave the calendar.
    constexpr double longestJumpSec = 1e10;
    const std::chrono::duration<double> span(std::clamp(jumpSec, -longestJumpSec, longestJumpSec));
    return now + std::chrono::round<engine::TimeSpan>(span);
}

bool ServerTime::TryGetServerTime(engine::Moment& utc) const {
    utc = GetServerTime();
    return IsValidServerTime();
}

engine::Moment ServerTime::GetClientTime() const {
    return ClientTime::GetClientTime();
}

engine::Subscription ServerTime::OnServerTimeStateChanged(ServerTimeChanged handler) {
    return ServerTimeEvents::Instance().onServerTimeStateChangedHandler.Add(std::move(handler));
}

void ServerTime::SwitchToVostrel() {
    SwitchTo(std::make_unique<VostrelTimeGetter>(), VostrelTimeGetter::Url());
}

void ServerTime::SwitchToGoogle() {
    SwitchTo(std::make_unique<GoogleNTPTimeGetter>());
}

void ServerTime::SwitchToCustomAPI(std::string url) {
    SwitchTo(std::make_unique<CustomTimeGetter>(std::move(url)));
}

void ServerTime::SwitchToFirebaseAPI(const std::string& databaseUrl,
                                     const std::optional<std::string>& testDBName) {
    foundation::Debugger::Assert(!engine::Trim(databaseUrl).empty(),
                                 "ServerTime:: use firebaseAPI must need database url!!");
    std::string query = "dbUrl=" + databaseUrl + "&bundleId=" + GetBundleId();
    if (testDBName) query += "&dbName=" + *testDBName;
    SwitchToCustomAPI(ServiceUrl("timefunction", "/getTime?" + query));
}

std::string ServerTime::GetBundleId() {
    return RepositoryId();
}

void ServerTime::SwitchTo(std::unique_ptr<BaseTimeGetter> getter,
                          const std::optional<std::string>& probedUrl) {
    NetworkChecker::RemoveChecker(prevCheckerKey);
    if (timeGetter) timeGetter->Dispose();
    timeGetter = std::move(getter);

    constexpr CheckSchedule schedule{.maxTryCount = 5, .tryInterval = 1, .reachableInterval = 300};
    const auto callback = std::bind_front(&ServerTime::NetworkStateChanged, this);
    prevCheckerKey = probedUrl ? NetworkChecker::AddCheckerWithHttpHead(*probedUrl, schedule, callback)
                               : NetworkChecker::AddCheckerWithEngineDefault(schedule, callback);
}

void ServerTime::NetworkStateChanged(bool reachable) {
    if (reachable) {
        fetches.emplace("the server time").Run(KeepAsking());
    } else {
        fetches.reset();
        SetState(ServerTimeState::Invalid);
    }
}

// A source that is out of order says nothing of the network, so no later report of that would ask again.
engine::Task<> ServerTime::KeepAsking() {
    constexpr double pause = 60;
    while (!co_await RunGetServerTime())
        co_await engine::Delay(pause);
}

engine::Task<bool> ServerTime::RunGetServerTime() {
    using foundation::Debugger;
    using foundation::Format;
    constexpr int mostRetries = 3;
    constexpr double retryDelay = 1;
    for (int retryCount = 0; retryCount <= mostRetries; ++retryCount) {
        if (retryCount > 0) co_await engine::Delay(retryDelay);
        SetState(IsValidServerTime() ? ServerTimeState::Updating : ServerTimeState::Receiving);
        Debugger::Log("Get ServerTime!");
        const std::optional<FetchedTime> fetched = co_await GetFreshTime(*timeGetter);
        Debugger::Log(Format("Received ServerTime >> {0}", fetched.value_or(FetchedTime()).utc.ToUtc()));
        if (fetched) {
            Debugger::Log(Format("Success! >> {0}", retryCount));
            TakeAnswer(fetched->utc);
            SetState(ServerTimeState::Valid);
            jumpSec = fetched->jumpSec;
            co_return true;
        }
        Debugger::Log(Format("Fail! >> {0}", retryCount));
    }
    SetState(ServerTimeState::Invalid);
    co_return false;
}

void ServerTime::TakeAnswer(engine::Moment utc) {
    const engine::Preferences::Batch oneWrite;
    correction += utc - GetServerTime(ServerJump::Ignore);
    SetServerDate(utc);
    if (!std::exchange(isTrusted, true)) utility::TimerManager::UpdateCachedTimersStartTime();
    Remember();
}

void ServerTime::Remember() const {
    KnownTime{GetServerTime(ServerJump::Ignore), isTrusted, correction}.Remember();
    engine::Preferences::Current().Save();
}

void ServerTime::SetServerDate(engine::Moment utc) {
    serverDate = utc;
    timeSinceBootWhenFetched = engine::Clock::TimeSinceBoot();
}

void ServerTime::SetState(ServerTimeState newState) {
    state = newState;
    ModuleGuard("ServerTime.State",
                [&] { ServerTimeEvents::Instance().onServerTimeStateChangedHandler.Call(newState); });
}

}  // namespace platform
