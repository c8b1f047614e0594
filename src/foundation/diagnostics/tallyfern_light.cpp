/*
 * Turns a named event and its details into one web request whose whole content stands in the
 * address. DispatchLog checks the name and the configured address, has the common and the given
 * parameters joined into a record, and hands them to the aggregation step. That step either counts
 * a repeat or starts a coroutine that sends the request. The facts, the counters and the running
 * requests share one state object, so SetFacts has to come first: without an address, entries are
 * dropped. The query helpers at the end join and split text as it stands, which is why values are
 * encoded while the record is built.
 */
#include "foundation/diagnostics/tallyfern_light.h"

#include "engine/core/clock.h"
#include "engine/core/encoding/utf8.h"
#include "engine/core/guid.h"
#include "engine/core/preferences.h"
#include "engine/core/tasks/task_scope.h"
#include "engine/net/web_request.h"
#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/login_info.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/date_text.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include <fmt/format.h>

namespace foundation {
namespace {

using engine::PercentEncode;

constexpr engine::TimeSpan aggregationInterval = std::chrono::seconds(5);
constexpr double requestTimeout = 3;

using Parameters = TallyfernLight::Parameters;

struct LogSchema {
    // The id and the time are fixed when the record is made, before its parameters are built from
    // them.
    std::string logSchemaId = engine::NewGuid();
    engine::Moment timeStamp = engine::Clock::UtcNow();
    std::string eventName;
    Parameters log;  // ready to stand in an address, in the order in which they stand there
};

struct LogAggregator {
    engine::Moment firstLogTime;
    // Starts at one, for the entry that opened the count.
    int count = 1;
};

struct TallyfernState : Singleton<TallyfernState> {
    TallyfernFacts facts;
    std::map<std::string, LogAggregator> aggregators;
    // Declared last and so destroyed first, while the facts and counters still exist.
    engine::TaskScope requests{"the remote log"};
};

std::string GetInstallVersion() {
    const engine::Preferences& preferences = engine::Preferences::Current();
    return preferences.GetString("InstallVersion", TallyfernState::Instance().facts.version) +
           preferences.GetString("InstallPrefix");
}

// A phone gives zeros when the player has asked not to be followed.
std::string GetAdvertiserIdentifier() {
    const std::string& id = TallyfernState::Instance().facts.advertisingId;
    // An id of nothing but zeros and hyphens, such as "0000-00", finds no other character, and
    // neither does an empty one. Both are sent as "empty", but only the first is worth a warning.
    if (id.find_first_not_of("0-") != id.npos) return PercentEncode(id);
    if (!id.empty()) QorviLogger::LogWarning("TallyfernLight : advertising_id is default value");
    return "empty";
}

std::string HasAgreed(const std::string& key) {
    // Only the exact text "yes" counts as agreement; a missing or different answer is sent as
    // "false".
    return engine::Preferences::Current().GetString(key) == "yes" ? "true" : "false";
}

// Nothing while nobody has signed in: the log knows entries by their player.
Parameters CreateQuivelLogData(const LogSchema& record, const Parameters& details) {
    const TallyfernFacts& facts = TallyfernState::Instance().facts;
    const std::string loginKey = LoginInfo::preferenceKey;
    // With an opener set, a record that it cannot give becomes empty text; the plain preference is
    // then not tried instead.
    const auto login =
        LoginInfo::FromJson(facts.openPreference ? facts.openPreference(loginKey).value_or("")
                                                 : engine::Preferences::Current().GetString(loginKey));
    if (!login) return {};
    const std::string time = ToExactString(record.timeStamp.ToUtc()) + " GMT";
    Parameters parameters{
        {"event", PercentEncode(record.eventName)},
        {"logdate", PercentEncode(time)},
        {"a", facts.applicationId.substr(facts.applicationId.rfind('.') + 1)},
        {"b", PercentEncode(facts.applicationId)},
        {"vid", GetAdvertiserIdentifier()},
        {"v", PercentEncode(facts.version)},
        {"dv", PercentEncode(facts.version)},
        {"o", PercentEncode(facts.operatingSystem)},
        {"d", PercentEncode(facts.deviceModel)},
        {"iv", PercentEncode(GetInstallVersion())},
        {"ostrane_id", PercentEncode(login->userId)},
        {"agreed_ad_targeting", HasAgreed("Targeting_Ads_Agreed")},
        {"agreed_tos", HasAgreed("TOS_Agreed")},
        {"log_guid", record.logSchemaId},
        {"platform", PercentEncode(facts.platform)},
    };
    for (const auto& [key, value] : details) {
        if (!Assertion::Check(!key.empty(), "TallyfernLight.CreateQuivelLogdata item. Key is null")) continue;
        // Details may not replace a common parameter. The exception leaves this function for the
        // Guard in DispatchLog, which encloses the call.
        if (parameters.contains(key)) throw std::invalid_argument("every entry has the key " + key);
        parameters[PercentEncode(key)] = PercentEncode(value);
    }
    return parameters;
}

// The same for entries that differ only in time.
std::string GetLogKey(const Parameters& parameters) {
    // Sorting makes the key independent of the order in which the details were given. The time and
    // the id differ for each record, so they have to go, or no entry would ever match an earlier
    // one.
    std::map<std::string, std::string> sorted(parameters.begin(), parameters.end());
    sorted.erase("logdate");
    sorted.erase("log_guid");
    std::string key;
    for (const auto& [name, value] : sorted)
        key += fmt::format("{}={},", name, value);
    return key;
}

// Takes the parameters by value, so that the coroutine owns them across its suspension.
engine::Task<> SendLogInternal(Parameters parameters) {
    engine::HttpRequest request;
    request.url = TallyfernLight::AddDict2Uri(TallyfernState::Instance().facts.url, parameters);
    request.timeout = requestTimeout;
    // The key to the wallet is made of this id.
    parameters.erase("vid");
    // Built a second time, after the request has its full address, so that the id is sent but does
    // not reach the local log.
    const std::string loggedUrl =
        TallyfernLight::AddDict2Uri(TallyfernState::Instance().facts.url, parameters);
    QorviLogger::Log("TallyfernLight.SendLogInternal::url: " + loggedUrl);
    const engine::HttpResponse response = co_await engine::SendHttp(request);
    QorviLogger::Log(fmt::format("TallyfernLight.SendLogInternal:: Complete url: {}, err:{}, code:{}",
                                 loggedUrl, response.error, response.status));
}

// A repeat that comes too soon is only counted.
void SendLogImmediatelyAsync(Parameters parameters) {
    TallyfernState& state = TallyfernState::Instance();
    // Taken before duplicate_count is added, so the count does not become part of what identifies
    // an entry.
    const std::string key = GetLogKey(parameters);
    const engine::Moment now = engine::Clock::UtcNow();
    // The first entry of its kind is inserted with a count of one and goes straight on to be sent.
    const auto [repeats, isFirst] = state.aggregators.try_emplace(key, LogAggregator{now});
    if (!isFirst) {
        ++repeats->second.count;
        // The interval runs from the first entry, not from the latest repeat. With equal entries
        // at 0, 1, 2 and 6 seconds, the first is sent, the next two only raise the count to 3, and
        // the last is sent with a duplicate_count of 4, which includes the first.
        if (now - repeats->second.firstLogTime < aggregationInterval) return;
        parameters["duplicate_count"] = std::to_string(repeats->second.count);
        // Forgetting the entry makes the next equal one a first again, sent at once. The count has
        // to be read before this, since erasing ends the iterator.
        state.aggregators.erase(repeats);
    }
    state.requests.Run(SendLogInternal(std::move(parameters)));
}

}  // namespace

void TallyfernLight::SetFacts(TallyfernFacts facts) {
    TallyfernState::Instance().facts = std::move(facts);
}

void TallyfernLight::SendCriticalLog(const std::vector<std::string>& details) {
    Parameters parameters;
    for (size_t i = 0; i < details.size(); ++i)
        parameters[fmt::format("v{}", i + 1)] = details[i];
    DispatchLog("critical", parameters);
}

bool TallyfernLight::DispatchLog(const std::string& eventName, const Parameters& parameters) {
    if (!Assertion::Check(!eventName.empty(), "TallyfernLight.DispatchLog eventName is null or empty"))
        return false;
    if (TallyfernState::Instance().facts.url.empty()) {
        QorviLogger::Log("TallyfernLight.DispatchLog: no address is set, the entry stays here");
        return false;
    }
    LogSchema record;
    record.eventName = eventName;
    // The name has to be set by now, because the parameters are built from the record itself. An
    // empty result means that there is nothing to send, as when nobody has signed in.
    record.log = Guard("CreateQuivelLogData", [&] { return CreateQuivelLogData(record, parameters); });
    if (record.log.empty()) {
        QorviLogger::LogError("TallyfernLight.TryCreateLogDbData :: Error - logdata is EMPTY");
        return false;
    }
    QorviLogger::Log(fmt::format("TallyfernLight.DispatchLog::LogData -{} [{}] {}| {} params", eventName,
                                 ToGeneralText(record.timeStamp.ToUtc()), record.logSchemaId,
                                 record.log.size()));
    SendLogImmediatelyAsync(std::move(record.log));
    return true;
}

std::string TallyfernLight::AddDict2Uri(std::string_view uri, const Parameters& parameters) {
    // The fragment is cut off first, so a question mark behind '#' is not taken for the start of
    // the query. It is put back at the end: "p?a=1#top" with a=2 gives "p?a=2#top".
    const std::string_view address = uri.substr(0, uri.find('#')),
                           path = address.substr(0, address.find('?'));
    Parameters query = ConvertUriQuery2Dict(address.substr(path.size()));
    for (const auto& [key, value] : parameters)
        query[key] = value;
    return fmt::format("{}{}{}", path, ConvertDict2UriQuery(query), uri.substr(address.size()));
}

Parameters TallyfernLight::ConvertUriQuery2Dict(std::string_view query) {
    // For a query that is empty or holds nothing but question marks the search gives npos, which
    // the minimum turns into the full length.
    query.remove_prefix(std::min(query.find_first_not_of('?'), query.size()));
    Parameters parameters;
    for (const std::string_view pair : engine::Split(query, '&')) {
        const auto halves = engine::Split(pair, '=');
        // A pair counts only when it splits into exactly two parts: "b" and "c=2=3" are both left
        // out. A key that comes twice keeps its last value.
        if (halves.size() == 2) parameters[std::string(halves[0])] = halves[1];
    }
    return parameters;
}

std::string TallyfernLight::ConvertDict2UriQuery(const Parameters& parameters) {
    std::string query;
    for (const auto& [key, value] : parameters)
        query += fmt::format("{}{}={}", query.empty() ? '?' : '&', key, value);
    return query;
}

}  // namespace foundation
