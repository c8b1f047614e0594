/*
 * Keeps a service's routes and finds the one that answers a request. Answer tries them in the
 * order in which On added them, so an earlier route wins over a later one that also fits. It turns
 * a Refusal or a JSON error into a reply; other exceptions go on to its caller.
 */
#include "backend/service.h"

#include "backend/backend.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace backend {

void Service::On(std::string method, std::string path, Handler handler) {
    routes.push_back({std::move(method), std::move(path), std::move(handler)});
}

engine::Moment Service::UtcNow() const {
    return servers.UtcNow();
}

bool Service::Route::Takes(const Request& request) const {
    if (request.method != method && !(request.method == "HEAD" && method == "GET")) return false;
    if (!path.ends_with('*')) return request.path == path;
    return request.path.starts_with(std::string_view(path).substr(0, path.size() - 1));
}

Reply Service::Answer(const Request& request) {
    try {
        for (const Route& route : routes) {
            if (route.Takes(request)) return route.handler(request);
        }
        return Reply::Text(fmt::format("{} knows no {} {}", request.service, request.method, request.path),
                           404);
    } catch (const Refusal& refusal) {
        return Reply::Text(refusal.what(), refusal.status);
    } catch (const Json::exception& error) {
        return Reply::Text(error.what(), 400);
    }
}

}  // namespace backend
