#include "backend/services/remote_config_service.h"

#include <nlohmann/json.hpp>

namespace backend {

RemoteConfigService::RemoteConfigService(const Site& site) : Service(site) {
    const Json storeUpdate = {{"version", "1.0.0"},
                              {"isOptionalUpdate", true},
                              {"title", "A new version"},
                              {"message", "Fresh levels are waiting for you."},
                              {"button", "Update"}};
    SetInitialState(
        {{"all", {{"StoreUpdate", storeUpdate}}}, {"android", Json::object()}, {"ios", Json::object()}});
    On("POST", "/getConfig", &RemoteConfigService::GetConfig);
}

void RemoteConfigService::SetValue(const std::string& table, const std::string& name,
                                   const std::string& value) {
    State()[table][name] = value;
}

Reply RemoteConfigService::GetConfig(const Request& request) {
    if (request.Header("apikey").empty()) return Reply::Of({{"result", "failure"}, {"reason", "no apikey"}});
    const std::string platform = request.JsonBody().at("platform");
    Json values = Json::object();
    for (const std::string& table : {std::string("all"), platform})
        values.update(State().value(table, Json::object()));
    Json data = Json::array();
    for (const auto& [name, value] : values.items())
        data.push_back(
            {{"name", name}, {"value", value.is_string() ? value.get<std::string>() : value.dump()}});
    return Reply::Of({{"result", "success"}, {"reason", ""}, {"data", data}});
}

}  // namespace backend
