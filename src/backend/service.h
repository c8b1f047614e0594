#pragma once

#include "backend/message.h"
#include "backend/stored_state.h"
#include "engine/core/moment.h"

#include <functional>
#include <vector>

namespace backend {

class Backend;

// One of the servers. A derived class names its routes in its constructor and is listed in
// services/all_services.cpp. Requests come one at a time, though not on the main thread: a handler touches
// nothing of the game. What it throws is answered with 500; a Refusal, or JSON that lacks what was asked of
// it, with 400 and the like.
class Service {
public:
    // Where a service stands; the back end hands it to the constructor.
    struct Site {
        Backend& servers;
        std::filesystem::path stateFile;
    };

    explicit Service(const Site& site) : servers(site.servers), state(site.stateFile) {}
    Service(const Service&) = delete;
    Service& operator=(const Service&) = delete;
    virtual ~Service() = default;

    // Saved after each request. It is read anew for the next one, so keep no reference into it.
    Json& State() { return state.Get(); }
    // For what was changed outside a request.
    void SaveState() { state.Save(); }

protected:
    using Handler = std::function<Reply(const Request&)>;

    // A path that ends in * stands for all that begin with it. HEAD goes where GET does.
    void On(std::string method, std::string path, Handler handler);
    template <typename T>
    void On(std::string method, std::string path, Reply (T::*handler)(const Request&)) {
        On(std::move(method), std::move(path), std::bind_front(handler, static_cast<T*>(this)));
    }
    void SetInitialState(const Json& initial) { state.SetInitial(initial); }

    engine::Moment UtcNow() const;
    // For asking another service: Servers().Get<CountryService>().
    Backend& Servers() const { return servers; }

private:
    friend class Backend;

    struct Route {
        std::string method;
        std::string path;
        Handler handler;

        bool Takes(const Request& request) const;
    };

    Reply Answer(const Request& request);

    Backend& servers;
    StoredState state;
    std::vector<Route> routes;
};

}  // namespace backend
