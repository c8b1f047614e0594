/*
 * Keeps one record for each account, found by the token in the "apiKey" header. Update and Replace
 * differ in the record they start from, the stored one or an empty one, and both let Change merge
 * the sent maps into it and store the result. The reply to each request is the record as it then
 * stands.
 */
#include "backend/services/common_db_service.h"

#include "backend/backend.h"
#include "backend/services/account_service.h"

#include <nlohmann/json.hpp>

namespace backend {
namespace {

constexpr const char* commonMaps[] = {"intDataMap", "floatDataMap", "stringDataMap"};

Json EmptyCommonRecord(const std::string& userId) {
    Json record = {{"userId", userId}};
    for (const char* const map : commonMaps)
        record[map] = Json::object();
    return record;
}

}  // namespace

CommonDbService::CommonDbService(const Site& site) : Service(site) {
    On("POST", "/Create", &CommonDbService::Read);
    // Create can share this handler, because RecordOf makes a missing record on first access.
    On("POST", "/Read", &CommonDbService::Read);
    On("POST", "/Update", &CommonDbService::Update);
    On("POST", "/Replace", &CommonDbService::Replace);
}

Reply CommonDbService::Read(const Request& request) {
    return Reply::Of({{"result", "success"}, {"reason", ""}, {"common", RecordOf(request)}});
}

Reply CommonDbService::Update(const Request& request) {
    return Change(request, RecordOf(request));
}

Reply CommonDbService::Replace(const Request& request) {
    // Starts from empty maps, so whatever the request doesn't name is gone afterwards.
    return Change(request, EmptyCommonRecord(AccountOfApiKey(request)));
}

std::string CommonDbService::AccountOfApiKey(const Request& request) const {
    return Servers().Get<AccountService>().AccountOfToken(request.Header("apiKey"));
}

Json& CommonDbService::RecordOf(const Request& request) {
    const std::string userId = AccountOfApiKey(request);
    // An unknown account gets a null entry here, which the next line fills.
    Json& record = State()[userId];
    if (record.is_null()) record = EmptyCommonRecord(userId);
    return record;
}

// On a copy, so that a request which is refused half way changes nothing.
Reply CommonDbService::Change(const Request& request, Json record) {
    const Json sent = request.JsonBody();
    for (const char* const map : commonMaps) {
        // Each map must be present in the body, but null leaves it alone. Others merge by key:
        // {"a":1,"b":2} updated with {"b":3} becomes {"a":1,"b":3}.
        if (!sent.at(map).is_null()) record[map].update(sent.at(map));
    }
    RecordOf(request) = std::move(record);
    return Read(request);
}

}  // namespace backend
