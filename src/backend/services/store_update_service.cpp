#include "backend/services/store_update_service.h"

#include <nlohmann/json.hpp>

namespace backend {
namespace {

Json Suggestion(const std::string& version, int versionCode, int priority, const std::string& message) {
    return {{"version", version}, {"versionCode", versionCode}, {"priority", priority}, {"message", message}};
}

}  // namespace

StoreUpdateService::StoreUpdateService(const Site& site) : Service(site) {
    SetInitialState({{"suggestions", Json::array()}});
    On("GET", "/api/storeupdate/*", &StoreUpdateService::List);
}

void StoreUpdateService::Suggest(const std::string& version, int versionCode, int priority,
                                 const std::string& message) {
    State()["suggestions"].push_back(Suggestion(version, versionCode, priority, message));
}

Reply StoreUpdateService::List(const Request& request) {
    if (request.path.ends_with('/')) throw Refusal(404, "The path names no application");
    return Reply::Of(State().at("suggestions"));
}

StoreUpdateTestService::StoreUpdateTestService(const Site& site) : StoreUpdateService(site) {
    SetInitialState({{"suggestions", Json::array({Suggestion("1.1.0", 110, 2, "New levels"),
                                                  Suggestion("1.2.0", 120, 5, "An important repair")})}});
}

}  // namespace backend
