/*
 * Measures how fast the frame loop resumes coroutines that wait for its next frame.
 */
#include "engine/core/frame_loop.h"

#include <benchmark/benchmark.h>

namespace engine {
namespace {

Task<> WaitFrames(int frames) {
    for (int i = 0; i < frames; ++i)
        co_await NextFrame();
}

// 100 tasks that each await the next frame 1,000 times.
void AwaitNextFrame(benchmark::State& state) {
    for (auto _ : state) {
        FrameLoop loop(MakeVirtualClock());
        // Declared after the loop, so the tasks are destroyed before the loop they waited on.
        std::vector<Task<>> tasks;
        for (int i = 0; i < 100; ++i)
            tasks.push_back(WaitFrames(1000));
        for (int i = 0; i < 1000; ++i)
            loop.RunFrame();
    }
    // 100 tasks x 1,000 waits, so the rate is given per wait.
    state.SetItemsProcessed(state.iterations() * 100'000);
}
BENCHMARK(AwaitNextFrame)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace engine
