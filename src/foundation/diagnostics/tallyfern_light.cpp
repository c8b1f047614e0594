#include "foundation/diagnostics/tallyfern_light.h"

#include "engine/core/clock.h"
#include "engine/core/preferences.h"
#include "engine/core/task_scope.h"
#include "engine/net/web_request.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/login_info.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"

#include <algorithm>
#include <map>
#include <random>

#include <fmt/chrono.h>

namespace foundation {
namespace {

using engine::PercentEncode;

constexpr const char* eventName = "critical";
constexpr engine::TimeSpan aggregationInterval = std::chrono::seconds(5);
constexpr double requestTimeout = 3;

// Ready to stand in an address, in the order in which they stand there.
using Parameters = std::vector<std::pair<std::string, std::string>>;

struct Repeats {
    engine::DateTime firstLogTime;
    int count = 1;
};

struct TallyfernState : Singleton<TallyfernState> {
    TallyfernFacts facts;
    std::map<std::string, Repeats> aggregators;
    engine::TaskScope requests{"the remote log"};
};

std::string NewGuid() {
    std::random_device random;
    return fmt::format("{:08x}-{:04x}-4{:03x}-{:04x}-{:08x}{:04x}", random(), random() & 0xffff,
                       random() & 0xfff, 0x8000 | (random() & 0x3fff), random(), random() & 0xffff);
}

std::string InstallVersion() {
    const engine::Preferences& preferences = engine::Preferences::Current();
    return preferences.GetString("InstallVersion", TallyfernState::Instance().facts.version) +
           preferences.GetString("InstallPrefix");
}

// A phone gives zeros when the player has asked not to be followed.
std::string AdvertiserIdentifier() {
    const std::string& id = TallyfernState::Instance().facts.advertisingId;
    return id.find_first_not_of("0-") == id.npos ? "empty" : PercentEncode(id);
}

std::string HasAgreed(const std::string& key) {
    return engine::Preferences::Current().GetString(key) == "yes" ? "true" : "false";
}

// Nothing while nobody has signed in: the log knows entries by their player.
Parameters MakeParameters(const std::vector<std::string>& details) {
    const auto login =
        LoginInfo::FromJson(engine::Preferences::Current().GetString(LoginInfo::preferenceKey));
    if (!login) return {};
    const TallyfernFacts& facts = TallyfernState::Instance().facts;
    const std::string time = fmt::format("{:%Y-%m-%d %H:%M:%S} GMT", engine::Clock::UtcNow().Fields());
    Parameters parameters{
        {"event", eventName},
        {"logdate", PercentEncode(time)},
        {"a", facts.applicationId.substr(facts.applicationId.rfind('.') + 1)},
        {"b", PercentEncode(facts.applicationId)},
        {"vid", AdvertiserIdentifier()},
        {"v", PercentEncode(facts.version)},
        {"dv", PercentEncode(facts.version)},
        {"o", PercentEncode(facts.operatingSystem)},
        {"d", PercentEncode(facts.deviceModel)},
        {"iv", PercentEncode(InstallVersion())},
        {"ostrane_id", PercentEncode(login->userId)},
        {"agreed_ad_targeting", HasAgreed("Targeting_Ads_Agreed")},
        {"agreed_tos", HasAgreed("TOS_Agreed")},
        {"log_guid", NewGuid()},
        {"platform", PercentEncode(facts.platform)},
    };
    for (size_t i = 0; i < details.size(); ++i)
        parameters.emplace_back(fmt::format("v{}", i + 1), PercentEncode(details[i]));
    return parameters;
}

std::string Join(const Parameters& parameters) {
    std::string joined;
    for (const auto& [key, value] : parameters)
        joined += fmt::format("{}{}={}", joined.empty() ? "" : "&", key, value);
    return joined;
}

// The same for entries that differ only in time.
std::string LogKey(Parameters parameters) {
    std::erase_if(parameters,
                  [](const auto& entry) { return entry.first == "logdate" || entry.first == "log_guid"; });
    return Join(parameters);
}

engine::Task<> Send(Parameters parameters) {
    engine::HttpRequest request;
    request.url = TallyfernState::Instance().facts.url + "?" + Join(parameters);
    request.timeout = requestTimeout;
    QorviLogger::Log("TallyfernLight.SendLogInternal::url: " + request.url);
    const engine::HttpResponse response = co_await engine::SendHttp(request);
    QorviLogger::Log(fmt::format("TallyfernLight.SendLogInternal:: Complete url: {}, err:{}, code:{}",
                                 request.url, response.error, response.status));
}

void SendOrCount(Parameters parameters) {
    TallyfernState& state = TallyfernState::Instance();
    const std::string key = LogKey(parameters);
    const engine::DateTime now = engine::Clock::UtcNow();
    const auto [repeats, isFirst] = state.aggregators.try_emplace(key, Repeats{now});
    if (!isFirst) {
        ++repeats->second.count;
        if (now - repeats->second.firstLogTime < aggregationInterval) return;
        parameters.emplace_back("duplicate_count", std::to_string(repeats->second.count));
        state.aggregators.erase(repeats);
    }
    state.requests.Run(Send(std::move(parameters)));
}

}  // namespace

void TallyfernLight::SetFacts(TallyfernFacts facts) {
    TallyfernState::Instance().facts = std::move(facts);
}

void TallyfernLight::SendCriticalLog(const std::vector<std::string>& details) {
    if (TallyfernState::Instance().facts.url.empty()) {
        QorviLogger::Log("TallyfernLight.SendCriticalLog: no address is set, the entry stays here");
        return;
    }
    Guard("SendCriticalLog", [&] {
        Parameters parameters = MakeParameters(details);
        if (parameters.empty()) {
            QorviLogger::LogError("TallyfernLight.TryCreateLogDbData :: Error - logdata is EMPTY");
            return;
        }
        SendOrCount(std::move(parameters));
    });
}

}  // namespace foundation
