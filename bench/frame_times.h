#pragma once

#include "engine/core/frame_loop.h"
#include "engine/scene/window.h"
#include "program/program.h"

#include <algorithm>
#include <ctime>
#include <vector>

#include <benchmark/benchmark.h>

// The first frame shows all that was made unseen, and first_look_bench tells what that takes.
inline void DrawEachFrame(program::Program& program) {
    program.Window().SetRedraw(engine::Redraw::EachFrame);
    program.Loop().RunFrame();
}

// How long frames take, in the processor's time, so that a busy machine changes nothing.
class FrameTimes {
public:
    void RunFrame(engine::FrameLoop& loop) {
        const double begin = Milliseconds();
        loop.RunFrame();
        frames.push_back(Milliseconds() - begin);
    }

    void Report(benchmark::State& state) {
        std::ranges::sort(frames);
        state.counters["median_ms"] = Part(0.5);
        state.counters["p99_ms"] = Part(0.99);
        state.counters["worst_ms"] = frames.back();
    }

    // Of this thread alone: what the pool does meanwhile holds up no frame.
    static double Milliseconds() {
        timespec now{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
        return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) * 1e-6;
    }

private:
    double Part(double fraction) const {
        return frames[static_cast<size_t>(fraction * static_cast<double>(frames.size() - 1))];
    }

    std::vector<double> frames;
};
