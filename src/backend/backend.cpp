/*
 * Plays all the servers in one object: it routes a request to the service it names, lets set
 * faults spoil the answer, and records what was asked. Handle gives the first reply; if that reply
 * has a later part, Settle is to be called until it returns true. Both go through Ask, which turns
 * exceptions into replies and saves the services' state. One mutex guards the services, faults,
 * records and clock, and it must allow the same thread to lock it again, since Handle calls UtcNow
 * while holding it.
 */
#include "backend/backend.h"

#include "backend/services/all_services.h"
#include "backend/services/control_service.h"
#include "engine/core/clock.h"
#include "engine/core/console.h"
#include "foundation/extensions/date_text.h"

#include <fmt/format.h>

namespace backend {
namespace {

// Per service; the oldest requests are dropped first.
constexpr size_t requestsKept = 1000;
// The key under which a fault for all services is stored.
constexpr const char* everyService = "all";

std::string HttpDate(engine::Moment utc) {
    return foundation::ToText(utc.ToUtc(), "ddd, dd MMM yyyy HH:mm:ss 'GMT'");
}

}  // namespace

Backend::Backend(std::filesystem::path folder) : folder(folder), folderLock(std::move(folder)) {
    // The clock is set before the services are added, so that they can already ask for the time.
    SetUtcNow(engine::Clock::UtcNow());
    AddAllServices(*this);
}

// Without a folder the path stays empty; otherwise a service named "chat" gets chat.json in the
// folder.
Service::Site Backend::SiteOf(const std::string& name) {
    return {*this, folder.empty() ? folder : folder / (name + ".json")};
}

Service& Backend::Insert(const std::string& name, std::unique_ptr<Service> service) {
    const std::lock_guard lock(mutex);
    const auto [place, isNew] = services.try_emplace(name, std::move(service));
    if (!isNew) throw std::logic_error("the back end has two services named " + name);
    return *place->second;
}

Delivery Backend::Handle(const Request& request) {
    const std::lock_guard lock(mutex);
    if (!services.contains(request.service)) return {{}, {.down = true}};
    // Recorded before any fault is applied, so requests that fail on purpose show up in Requests
    // too. Those to unknown services do not.
    std::deque<Request>& record = requests[request.service];
    record.push_back(request);
    if (record.size() > requestsKept) record.pop_front();

    const Fault fault = TakeFault(request);
    if (fault.down || fault.silent) return {{}, fault};
    // A fault with a status answers in place of the service, which then never sees the request.
    // Otherwise Ask always holds a reply here, because Answer gives one and a failure becomes one.
    Reply reply = fault.status
                      ? Reply::Text("The service is failing on request", fault.status)
                      : *Ask(request.service, [&] { return services.at(request.service)->Answer(request); });
    const engine::Moment now = UtcNow();
    engine::SetHeader(reply.headers, "Date", HttpDate(now));
    if (fault.retryAfter)
        engine::SetHeader(reply.headers, "Retry-After",
                          HttpDate(now + std::chrono::seconds(fault.retryAfter)));
    for (const auto& [name, value] : fault.headers)
        engine::SetHeader(reply.headers, name, value);
    // The later part goes as well, or Settle would replace the fault's body with the service's
    // answer.
    if (fault.body) {
        reply.body = *fault.body;
        reply.later = nullptr;
    }
    if (request.method == "HEAD") reply.body.clear();
    return {std::move(reply), fault, request.service};
}

// Returns true once the delivery is final and false while the service still has no answer; the
// caller then has to ask again.
bool Backend::Settle(Delivery& delivery) {
    if (!delivery.reply.later) return true;
    const std::lock_guard lock(mutex);
    // A fault that has begun meanwhile meets those who wait too.
    const auto fault = faults.find(faults.contains(delivery.service) ? delivery.service : everyService);
    if (fault != faults.end() && (fault->second.down || fault->second.silent)) {
        delivery = {{}, fault->second};
        return true;
    }
    std::optional<Reply> reply = Ask(delivery.service, delivery.reply.later);
    if (reply) delivery.reply = std::move(*reply);
    return reply.has_value();
}

Fault Backend::TakeFault(const Request& request) {
    // Or nobody could end the fault.
    if (request.service == ControlService::name) return {};
    // A service's own fault hides the one for all services, even when its path does not match the
    // request.
    const auto found = faults.find(faults.contains(request.service) ? request.service : everyService);
    if (found == faults.end()) return {};
    Fault fault = found->second;
    if (!fault.path.empty() && fault.path != request.path) return {};
    // Zero times means until cleared. With 2, the first request leaves 1 and the second removes
    // the entry; the copy made above is still valid then.
    if (fault.times > 0 && --found->second.times == 0) faults.erase(found);
    return fault;
}

// Runs the question and then saves all services within one turn of the folder lock. An empty
// result means there is no answer yet.
std::optional<Reply> Backend::Ask(const std::string& asked,
                                  const std::function<std::optional<Reply>()>& question) {
    const auto failure = [&](const std::exception& error) {
        engine::Console::Write(engine::ConsoleEntry::Error,
                               fmt::format("The back end's {} failed: {}", asked, error.what()));
        return Reply::Text(error.what(), 500);
    };
    const FolderLock::Turn turn(folderLock);
    std::optional<Reply> reply;
    try {
        reply = question();
    } catch (const std::exception& error) {
        reply = failure(error);
    }
    // All of them: one service may change what another holds.
    for (const auto& [name, service] : services) {
        // Each save has its own try, so one that fails does not keep the others from being saved.
        // It does turn the reply into a 500, even if the question was answered or is still
        // waiting.
        try {
            service->state.Save();
        } catch (const std::exception& error) {
            reply = failure(error);
        }
    }
    return reply;
}

// Runs the order under the same two locks as a request, so none is handled halfway through it.
// Exceptions go to the caller.
void Backend::Obey(const std::function<void()>& order) {
    const std::lock_guard lock(mutex);
    const FolderLock::Turn turn(folderLock);
    order();
}

// Returns a copy, which stays valid after the lock is released; it is empty for a service that was
// never asked.
std::vector<Request> Backend::Requests(const std::string& service) const {
    const std::lock_guard lock(mutex);
    const auto found = requests.find(service);
    if (found == requests.end()) return {};
    return {found->second.begin(), found->second.end()};
}

engine::Moment Backend::UtcNow() const {
    const std::lock_guard lock(mutex);
    return utcAtBoot + engine::Clock::TimeSinceBoot();
}

// Stores the difference to the time since boot, so the clock runs on from the given moment. Set to
// 12:00:00 at 40 s after boot, it keeps 11:59:20, and ten seconds later UtcNow gives 12:00:10.
void Backend::SetUtcNow(engine::Moment utcNow) {
    const std::lock_guard lock(mutex);
    utcAtBoot = utcNow - engine::Clock::TimeSinceBoot();
}

void Backend::SetFault(const std::string& service, Fault fault) {
    const std::lock_guard lock(mutex);
    if (service != everyService && !services.contains(service)) {
        std::string known = everyService;
        for (const auto& [name, unused] : services)
            known += ", " + name;
        // A misspelt name would otherwise set a fault that never strikes, so the message lists the
        // valid ones.
        throw std::invalid_argument(fmt::format("\"{}\" is none of {}", service, known));
    }
    faults[service] = std::move(fault);
}

void Backend::ClearFaults() {
    const std::lock_guard lock(mutex);
    faults.clear();
}

}  // namespace backend
