#include "foundation/diagnostics/debugger.h"

#include <benchmark/benchmark.h>

int main(int count, char** arguments) {
    // What one play warns of, a thousand plays repeat until the figures are lost in it.
    foundation::Debugger::SetCurrentLogLevel(foundation::LogLevel::Error);
    benchmark::Initialize(&count, arguments);
    if (benchmark::ReportUnrecognizedArguments(count, arguments)) return 2;
    benchmark::RunSpecifiedBenchmarks();
    benchmark::Shutdown();
}
