#pragma once

#include "backend/delivery.h"
#include "backend/folder_lock.h"
#include "backend/service.h"

#include <deque>
#include <filesystem>
#include <map>
#include <memory>
#include <mutex>
#include <stdexcept>

namespace backend {

// The stand-in for all the game's servers: their services, a clock of their own, a record of what they were
// asked, and faults on request. The game reaches it through an OwnBackendNetwork or, when it is driven, an
// InProcessNetwork; other processes through a LoopbackServer. Any thread may call it.
class Backend {
public:
    // Each service keeps its state in the folder, as SERVICE.json; without one nothing is kept. The clock
    // begins with the device's, and doesn't follow when that is set.
    explicit Backend(std::filesystem::path folder = {});

    // Its host is then NAME.backend.test.
    template <typename T>
    T& Add(const std::string& name) {
        return static_cast<T&>(Insert(name, std::make_unique<T>(SiteOf(name))));
    }
    // For other services, and for tests while no request is under way.
    template <typename T>
    T& Get() const {
        for (const auto& [name, service] : services) {
            if (auto* found = dynamic_cast<T*>(service.get())) return *found;
        }
        throw std::logic_error("the back end has no such service");
    }

    Delivery Handle(const Request& request);
    // Whether the reply is there. One that its service holds is asked for once more.
    bool Settle(Delivery& delivery);
    // For what is changed and saved without a request while another process may serve the same folder.
    void Obey(const std::function<void()>& order);
    // The latest ones that were meant for the service, the oldest first; also those that met a fault.
    std::vector<Request> Requests(const std::string& service) const;

    engine::Moment UtcNow() const;
    void SetUtcNow(engine::Moment utcNow);

    // In place of its former one. The service "all" stands for each that has none of its own. Throws when
    // there is no such service.
    void SetFault(const std::string& service, Fault fault);
    void ClearFaults();

private:
    Service::Site SiteOf(const std::string& name);
    Service& Insert(const std::string& name, std::unique_ptr<Service> service);
    Fault TakeFault(const Request& request);
    std::optional<Reply> Ask(const std::string& asked, const std::function<std::optional<Reply>()>& question);

    std::filesystem::path folder;
    FolderLock folderLock;
    // A handler may call back.
    mutable std::recursive_mutex mutex;
    engine::Moment utcAtBoot;
    std::map<std::string, Fault> faults;
    std::map<std::string, std::deque<Request>> requests;
    std::map<std::string, std::unique_ptr<Service>> services;
};

}  // namespace backend
