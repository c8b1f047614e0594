/*
 * Measures what one more console line costs once ConsoleLogger's store is full. The logger is set
 * up and activated first, then the store is filled to its maximum, and only then does timing
 * begin.
 */
#include "engine/core/build_kind.h"
#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "engine/core/quiet_log.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "tools/console/console_logger.h"

#include <benchmark/benchmark.h>

namespace tools {
namespace {

// One plain line into a full store, whose oldest entries are that many errors: making room steps over them.
void CapturedLine(benchmark::State& state) {
    using engine::Console, engine::ConsoleEntry;
    engine::FrameLoop loop(engine::MakeVirtualClock());
    const foundation::SingletonsEnd singletonsEnd;
    const engine::QuietLog quietLog;
    engine::SetBuildKind(engine::BuildKind::Tester);
    foundation::QorviLogger::OnRuntimeMethodLoad();
    foundation::QorviLogger::SetEnableLocalLog(false);
    ConsoleLogger::Activate();
    // With an argument of 500 the first 500 lines are errors and the rest plain; with 0 all are
    // plain, which gives the cost without any stepping over.
    for (int entry = 0; entry < ConsoleLogger::MaxSaveCount(); ++entry)
        Console::Write(entry < state.range(0) ? ConsoleEntry::Error : ConsoleEntry::Log, "an early line");
    for (auto _ : state)
        Console::Write(ConsoleEntry::Log, "M|1200|a line of the usual length, as the platform writes them");
}
BENCHMARK(CapturedLine)->Arg(0)->Arg(500);

}  // namespace
}  // namespace tools
