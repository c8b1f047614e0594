#include "allocations.h"
#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/scene.h"

#include <benchmark/benchmark.h>

namespace engine {
namespace {

// A frame in which that many pieces fall, grow and turn, as on a full board after a big explosion. Frames
// must allocate nothing.
void RunTweens(benchmark::State& state) {
    FrameLoop loop(MakeVirtualClock());
    SceneAssets assets;
    Motion motion;
    Scene scene(assets);
    for (int i = 0; i < state.range(0); ++i) {
        SceneObject& piece = scene.Root().AddChild("Piece");
        MoveLocal(piece, {100, 0}, 1).SetLoops(endlessly, LoopType::Yoyo);
        ScaleTo(piece, 2, 1).SetLoops(endlessly).SetEase(Ease::OutBack);
        Sequence turn;
        turn.Append(RotateBy(piece, 90, 0.5)).AppendInterval(0.5).SetLoops(endlessly);
    }
    loop.RunFrame();
    const long before = allocations;
    for (auto _ : state)
        loop.RunFrame();
    state.counters["allocations"] = static_cast<double>(allocations - before);
    state.SetItemsProcessed(state.iterations() * state.range(0) * 3);
}
BENCHMARK(RunTweens)->Arg(100)->Arg(1000)->Unit(benchmark::kMicrosecond);

// A landing: a sequence of two bounces is made, runs and ends.
void MakeBounces(benchmark::State& state) {
    FrameLoop loop(MakeVirtualClock(1));
    SceneAssets assets;
    Motion motion;
    Scene scene(assets);
    SceneObject& piece = scene.Root().AddChild("Piece");
    for (auto _ : state) {
        for (int i = 0; i < 100; ++i) {
            Sequence bounce;
            bounce.Append(MoveLocal(piece, {0, 20}, 0.1).SetLoops(2, LoopType::Yoyo));
            bounce.Append(MoveLocal(piece, {0, 10}, 0.1).SetLoops(2, LoopType::Yoyo));
        }
        loop.RunFrame();
    }
    state.SetItemsProcessed(state.iterations() * 100);
}
BENCHMARK(MakeBounces)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
