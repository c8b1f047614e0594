/*
 * Turns the query of each request into a JSON record and appends it to a bounded list in the
 * state. KeepQuery does this for other services too, with their own list.
 */
#include "backend/services/event_log_service.h"

#include "engine/net/url.h"

#include <nlohmann/json.hpp>

namespace backend {

EventLogService::EventLogService(const Site& site) : Service(site) {
    SetInitialState({{"records", Json::array()}});
    On("GET", "/", &EventLogService::Take);
}

Reply EventLogService::Take(const Request& request) {
    return KeepQuery(request, {{"event", request.Query("event")}}, State()["records"]);
}

Reply KeepQuery(const Request& request, Json record, Json& records) {
    constexpr size_t recordsKept = 500;
    // A field of the query replaces one of the same name in the record.
    for (const auto& [name, value] : engine::DecodeForm(request.query))
        record[name] = value;
    records.push_back(std::move(record));
    // The 501st record pushes out the oldest.
    if (records.size() > recordsKept) records.erase(0);
    return Reply::Text("OK");
}

}  // namespace backend
