/*
 * Measures reading the lives and coins as time passes, and checks that the reads leave the disk
 * alone. The check works by deleting the preferences file after the setup and looking for it again
 * after the loop.
 */
#include "engine/core/clock.h"
#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "engine/core/temporary_folder.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/store/tillward_instance.h"
#include "game/meta/economy/wallet/wallet.h"

#include <benchmark/benchmark.h>

namespace game {
namespace {

// What the bars' labels ask every frame, while a life is on its way: it must write nothing.
void ReadLivesAndCoins(benchmark::State& state) {
    const engine::FrameLoop loop(engine::MakeVirtualClock());
    engine::VirtualTime time(engine::Clock::UtcNow());
    const engine::TemporaryFolder folder;
    const std::filesystem::path file = folder.Path() / "preferences";
    const engine::Preferences preferences(file);
    const foundation::SingletonsEnd singletonsEnd;
    TillwardInstance store;
    store.Initialize();
    HeartManager& hearts = HeartManager::Instance();
    hearts.UseHeart(2, "bench");
    // The setup may have saved already. With the file gone, finding one later means that something
    // wrote it since.
    std::filesystem::remove(file);

    for (auto _ : state) {
        // Time moves on with each pass, so the reads can't all be answered for one frozen moment.
        time.Advance(std::chrono::microseconds(1));
        benchmark::DoNotOptimize(hearts.GetHeart());
        benchmark::DoNotOptimize(hearts.IsInfiniteHeart());
        benchmark::DoNotOptimize(Wallet::GetItemCount(ItemId::Coin));
    }
    if (std::filesystem::exists(file)) state.SkipWithError("reading wrote to the disk");
}
BENCHMARK(ReadLivesAndCoins);

}  // namespace
}  // namespace game
