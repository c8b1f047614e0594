/*
 * Builds the world in which the platform tests run and ends and restarts the program inside it. A
 * run begins by resetting the singletons and setting the configuration table anew, while the
 * phone, the preferences, the back end and the virtual time belong to the fixture and carry on.
 * StartPlatform is separate, as many tests need no full start.
 */
#include "support/platform_fixture.h"

#include "backend/query_key.h"
#include "engine/core/console.h"
#include "engine/device/desktop/accounts/network_token.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/core/platform.h"
#include "platform/core/platform_context.h"

#include <algorithm>

namespace platform {

// The subscription is the last member, so the console's list already exists when the first entry
// arrives.
PlatformTest::PlatformTest()
    : listening(engine::Console::Listen(
          [this](engine::ConsoleEntry, std::string_view text) { console.emplace_back(text); })) {
    network.SetOnlineWhile(engine::Device::IsReachable);
    engine::NetworkToken::SetKey(backend::QueryKey());
    BeginRun();
}

PlatformTest::~PlatformTest() {
    // Done in the body, while the loop, the scene and the other members still exist; they are
    // destroyed after it.
    foundation::Singletons::Reset();
}

void PlatformTest::BeginRun() {
    foundation::Singletons::Reset();
    foundation::QorviLogger::OnRuntimeMethodLoad();
    foundation::Debugger::OnRuntimeMethodLoad();
    ConfigurationTable table;
    // Read when a run begins: a test that changes the application id needs a Restart before the
    // table has it.
    table.bundle = phone.device.facts.applicationId;
    table.pubid = "vostrel";
    table.storeType = StoreType::GoogleStore;
    PlatformContext::SetConfigurationTable(table);
}

void PlatformTest::StartPlatform() {
    ApplicationEventHelper::Initialize();
    Module::AddModuleContext(std::make_shared<PlatformContext>());
    const engine::Task<> starting = Platform::InitAsync();
    // A failed assertion leaves this method alone; the calling test goes on.
    ASSERT_TRUE(loop.RunUntil([&] { return starting.IsDone(); }));
}

void PlatformTest::Restart() {
    for (engine::SceneObject* object : scene.Root().Children())
        object->Destroy();
    BeginRun();
    // Cleared last, so that messages from the teardown do not count in the new run.
    console.clear();
}

void PlatformTest::Reboot() {
    const engine::Moment truth = servers.UtcNow();
    time.Reboot();
    // The servers' time is put back, so the reboot changes the phone's clocks alone.
    servers.SetUtcNow(truth);
}

// Counts entries, not occurrences: an entry that holds the text twice counts once.
int PlatformTest::TimesLogged(std::string_view text) const {
    return static_cast<int>(std::ranges::count_if(
        console, [&](const std::string& entry) { return entry.find(text) != entry.npos; }));
}

}  // namespace platform
