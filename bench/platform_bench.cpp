/*
 * Measures what timers and web requests cost the main thread. One benchmark asks for the server's
 * time and a timer's state and counts allocations; the other sends requests to a slow loopback
 * server and keeps the longest single stretch of work. Both reset the singletons at the end, while
 * the frame loop they made first still lives.
 */
#include "allocations.h"
#include "backend/backend.h"
#include "backend/link/loopback_network.h"
#include "backend/link/loopback_server.h"
#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/http/service_address.h"
#include "platform/http/web_request_helper.h"
#include "platform/time/server_time_manager.h"
#include "platform/time/utility/timer_manager.h"

#include <algorithm>
#include <chrono>

#include <benchmark/benchmark.h>

namespace platform {
namespace {

// Labels ask every frame, so it must allocate nothing.
void AskServerTimer(benchmark::State& state) {
    const engine::FrameLoop loop(engine::MakeVirtualClock());
    const engine::Preferences preferences;
    utility::TimerManager::AddTimeToTimer("TIMER_HEART", 30, TimeBase::Server);
    const auto timer = utility::TimerManager::GetTimer("TIMER_HEART");
    // Taken after the timer is made, so that only the loop's allocations count.
    const long before = allocations;
    for (auto _ : state) {
        benchmark::DoNotOptimize(ServerTimeManager::GetUtcCurrentServerTime());
        benchmark::DoNotOptimize(timer->IsDone());
    }
    // Worked out before the counter is stored, as adding a counter may itself allocate.
    const long made = allocations - before;
    state.counters["allocations"] = static_cast<double>(made);
    foundation::Singletons::Reset();
}
BENCHMARK(AskServerTimer);

// Ten requests and a look-up, while a server takes half a second over each: no frame may wait for them.
void FramesBesideSlowRequests(benchmark::State& state) {
    using Milliseconds = std::chrono::duration<double, std::milli>;
    engine::FrameLoop loop(engine::MakeRealClock(1000));
    backend::Backend servers;
    const backend::LoopbackServer server(servers);
    const backend::LoopbackNetwork network(server.Port());
    // The delay and the trickle, a quarter of a second each, make up the half second.
    servers.SetFault("entry", {.body = std::string(100'000, 'x'), .delay = 0.25, .trickle = 0.25});
    Milliseconds longest{};
    // Takes wall time and not the processor's, so that a call that blocks while it waits shows up
    // too.
    const auto measure = [&](const auto& work) {
        const auto start = std::chrono::steady_clock::now();
        work();
        longest = std::max<Milliseconds>(longest, std::chrono::steady_clock::now() - start);
    };
    for (auto _ : state) {
        std::vector<engine::Task<WebReply<std::string>>> requests;
        engine::Task<std::optional<std::string>> lookUp;
        // Starting all ten requests and the look-up counts as one stretch, as if done in a single
        // frame.
        measure([&] {
            for (int i = 0; i < 10; ++i)
                requests.push_back(WebRequestHelper::Get(ServiceUrl("entry", "/entry"), 5));
            lookUp = engine::LookUpIpv4(ServiceHost("entry"));
        });
        // Each frame is measured by itself, so the result is the worst one and not the sum. The
        // loop ends when the ten requests are done, whatever the state of the look-up.
        while (!std::ranges::all_of(requests, [](const auto& request) { return request.IsDone(); }))
            measure([&] { loop.RunFrame(); });
    }
    state.counters["longest frame, ms"] = longest.count();
    foundation::Singletons::Reset();
}
BENCHMARK(FramesBesideSlowRequests)->Iterations(3)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace platform
