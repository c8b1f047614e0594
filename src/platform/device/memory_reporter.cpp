/*
 * Registers a trim listener with the device and writes a console line for each call it gets. The
 * started flag lives in a singleton, as the class itself has only static methods.
 */
#include "platform/device/memory_reporter.h"

#include "engine/core/console.h"
#include "engine/device/device.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/core/module_guard.h"

#include <fmt/format.h>

namespace platform {

using engine::Console;
using engine::ConsoleEntry;
using engine::Device;

namespace {

struct MemoryReporting : foundation::Singleton<MemoryReporting> {
    bool isStarted = false;
};

}  // namespace

void MemoryReporter::StartReporting() {
    // The exchange raises the flag and reads its old value in one step: the first call sees false
    // and registers, a later one sees true and only warns.
    if (std::exchange(MemoryReporting::Instance().isStarted, true))
        return Console::Write(ConsoleEntry::Warning, "MemoryReporter already running...");
    ModuleGuard("MemoryReporter.StartReporting", [] { Device::Required().SetTrimListener(onTrimMemory); });
}

void MemoryReporter::onTrimMemory(int level, const std::string& pss) {
    foundation::Assertion::Check(level >= 0, "MemoryReporter.onTrimMemory level instance is less than 0");
    CheckTexts("MemoryReporter.onTrimMemory", {{"pss", pss}});
    ModuleGuard("MemoryReporter.onTrimMemory", [&] {
        // The text pss is printed as it came: level 15 with "300" logs OnTrimMemory(15) : 300/,
        // then the device's total and mb.
        Console::Write(ConsoleEntry::Log, fmt::format("MemoryReporter.OnTrimMemory({}) : {}/{}mb", level, pss,
                                                      Device::Required().Memory().total));
    });
}

}  // namespace platform
