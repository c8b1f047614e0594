#include "backend/services/cloud_save_service.h"

#include "backend/backend.h"
#include "backend/services/account_service.h"
#include "engine/core/iso_date.h"
#include "engine/net/url.h"
#include "foundation/extensions/date_text.h"

#include <nlohmann/json.hpp>

namespace backend {
namespace {

constexpr const char* unauthorizedDevice = "Unauthorized device";

// All others wait while it is read, stored or sent.
void RefuseHugeGame(const Json& records) {
    constexpr size_t largestGame = size_t{1} << 20;
    size_t size = 0;
    for (const auto& [key, text] : records.items())
        size += key.size() + text.get_ref<const std::string&>().size();
    if (size > largestGame) throw Refusal(413, "The saved game is too large");
}

// The fields NAME[KEY] of a form, by their keys.
Json RecordsOfForm(const Request& request, const std::string& name) {
    Json records = Json::object();
    for (const auto& [field, text] : engine::DecodeForm(request.Content())) {
        if (field.starts_with(name + "[") && field.ends_with(']'))
            records[field.substr(name.size() + 1, field.size() - name.size() - 2)] = text;
    }
    return records;
}

// The phone knows a later copy than this one. Earlier builds don't say which they know.
bool WasSetBack(const Json& copy, const Request& request) {
    for (const auto& [field, text] : engine::DecodeForm(request.Content())) {
        if (field != "lastUpdatedAt") continue;
        const auto known = engine::ParseIso8601(text);
        const auto found = engine::ParseIso8601(copy.at("lastUpdatedAt").get<std::string>());
        return known && found && *found < *known;
    }
    return false;
}

}  // namespace

CloudSaveService::CloudSaveService(const Site& site) : Service(site) {
    On("POST", "/LoadDataIfNotEqual", &CloudSaveService::LoadDataIfNotEqual);
    On("POST", "/LoadData", &CloudSaveService::LoadData);
    On("POST", "/ReplaceDataIfNotEqual", &CloudSaveService::ReplaceDataIfNotEqual);
    On("POST", "/UpdateData", &CloudSaveService::UpdateData);
    On("POST", "/UpdateDeviceId", &CloudSaveService::UpdateDeviceId);
}

Reply CloudSaveService::LoadDataIfNotEqual(const Request& request) {
    const std::string userId = AccountOf(request);
    const Json sent = request.JsonBody();
    const Json copy = State().value(userId, Json());
    return Load(userId, !copy.is_null() && copy.at("deviceId") == sent.at("deviceId") &&
                            copy.at("lastUpdatedAt") == sent.at("lastUpdatedAt") &&
                            copy.at("data").size() == sent.at("keyCounts"));
}

// A tool may bring the token of another account than the one that its device names.
Reply CloudSaveService::LoadData(const Request& request) {
    const std::string bearer = "Bearer ";
    const std::string authorization = request.Header("Authorization");
    const std::string token = authorization.starts_with(bearer) ? authorization.substr(bearer.size()) : "";
    return Load(Servers().Get<AccountService>().AccountOfToken(token), false);
}

Reply CloudSaveService::ReplaceDataIfNotEqual(const Request& request) {
    const std::string userId = AccountOf(request);
    const std::string deviceId = request.Form("deviceId");
    const std::string lastUpdatedAt = request.Form("lastUpdatedAt");
    const Json records = RecordsOfForm(request, "clientData");
    if (records.empty()) return Reply::Result("failure", "Invalid input");
    RefuseHugeGame(records);
    // Another phone has registered since this one last looked, and may have played on.
    if (IsOfOtherDevice(userId, deviceId)) return Reply::Result("failure", unauthorizedDevice);
    Json& copy = State()[userId];
    if (copy["deviceId"] == deviceId && copy["lastUpdatedAt"] == lastUpdatedAt && copy["data"] == records)
        return Reply::Result("No Need for Data Sync");
    copy["deviceId"] = deviceId;
    copy["data"] = records;
    return Stamp(copy);
}

Reply CloudSaveService::UpdateData(const Request& request) {
    const std::string userId = AccountOf(request);
    if (!State().contains(userId) || IsOfOtherDevice(userId, request.Form("deviceId")))
        return Reply::Result("failure", unauthorizedDevice);
    // A copy from a backup would become a mixture of old and new. The phone looks at it first, and sends all.
    if (WasSetBack(State()[userId], request)) return Reply::Result("failure", unauthorizedDevice);
    const Json records = RecordsOfForm(request, "maps");
    if (records.empty()) return Reply::Result("failure", "Invalid input");
    Json game = State()[userId].at("data");
    game.update(records);
    RefuseHugeGame(game);
    State()[userId]["data"] = std::move(game);
    return Stamp(State()[userId]);
}

Reply CloudSaveService::UpdateDeviceId(const Request& request) {
    const std::string userId = AccountOf(request);
    const std::string deviceId = request.JsonBody().at("deviceId");
    if (!State().contains(userId)) return Reply::Result("failure", "The account has no data");
    State()[userId]["deviceId"] = deviceId;
    return Reply::Result("success");
}

std::string CloudSaveService::AccountOf(const Request& request) {
    return Servers().Get<AccountService>().Authenticate(request);
}

bool CloudSaveService::IsOfOtherDevice(const std::string& userId, const std::string& deviceId) {
    return State().contains(userId) && State()[userId].at("deviceId") != deviceId;
}

// The records go along even when nothing differs: a choice between two accounts needs them regardless.
Reply CloudSaveService::Load(const std::string& userId, bool isEqual) {
    if (!State().contains(userId)) return Reply::Result("firstSync");
    const Json& copy = State()[userId];
    return Reply::Of({{"result", "success"},
                      {"reason", ""},
                      {"isEqual", isEqual},
                      {"lastUpdatedAt", copy.at("lastUpdatedAt")},
                      {"serverData", copy.at("data")}});
}

// No two states of a copy share a time, or a device that holds the earlier would pass for up to date.
Reply CloudSaveService::Stamp(Json& copy) {
    constexpr std::string_view form = "yyyy-MM-dd'T'HH:mm:ss";
    Json& stamp = copy["lastUpdatedAt"];
    const auto last = engine::ParseIso8601(stamp.is_string() ? stamp.get<std::string>() : "");
    const engine::Moment time = last ? std::max(UtcNow(), *last + std::chrono::seconds(1)) : UtcNow();
    stamp = foundation::ToText(time.ToUtc(), form);
    return Reply::Of({{"result", "success"}, {"reason", ""}, {"lastUpdatedAt", stamp}});
}

}  // namespace backend
