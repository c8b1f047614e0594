/*
 * Stores levels as JSON objects under version and level number, and hands them out by the same two
 * query fields. Fetch is the route of this service, while Publish is registered by the control
 * service and called from there. Both clean the query in the same way, so a level is found under
 * the key it was stored with.
 */
#include "backend/services/level_service.h"

#include "engine/core/encoding/utf8.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace backend {
namespace {

// It goes into JSON, which takes nothing but UTF-8.
std::string LevelQuery(const Request& request, std::string_view name) {
    return engine::ToValidUtf8(request.Query(name));
}

}  // namespace

LevelService::LevelService(const Site& site) : Service(site) {
    SetInitialState({{"versions", Json::object()}});
    On("GET", "/", &LevelService::Fetch);
}

Reply LevelService::Fetch(const Request& request) {
    const std::string version = LevelQuery(request, "version"), level = LevelQuery(request, "level");
    const Json& versions = State()["versions"];
    // The version is checked first, because at() throws for a missing key.
    if (!versions.contains(version) || !versions.at(version).contains(level))
        return Reply::Of({{"detail", fmt::format("Version {} has no level {}.", version, level)}}, 404);
    return Reply::Of({{"project_path", LevelQuery(request, "repoid")},
                      {"tag", version},
                      {"data", versions.at(version).at(level)}});
}

Reply LevelService::Publish(const Request& request) {
    const std::string version = LevelQuery(request, "version"), level = LevelQuery(request, "level");
    const Json data = request.JsonBody();
    // Checked before the state is touched, so a refused body leaves no empty version behind.
    if (!data.is_object()) throw Refusal(400, "A level is a JSON object");
    // Creates a missing version on the way and replaces a level that is already there.
    State()["versions"][version][level] = data;
    return Reply::Text("OK");
}

}  // namespace backend
