#include "backend/services/store_update_service.h"

#include <nlohmann/json.hpp>

namespace backend {

StoreUpdateService::StoreUpdateService(const Site& site) : Service(site) {
    SetInitialState({{"suggestions", Json::array()}});
    On("GET", "/api/storeupdate/*", &StoreUpdateService::List);
}

void StoreUpdateService::Suggest(const std::string& version, int versionCode, int priority,
                                 const std::string& message) {
    State()["suggestions"].push_back(
        {{"version", version}, {"versionCode", versionCode}, {"priority", priority}, {"message", message}});
}

Reply StoreUpdateService::List(const Request& request) {
    if (request.path.ends_with('/')) throw Refusal(404, "The path names no application");
    return Reply::Of(State().at("suggestions"));
}

}  // namespace backend
