/*
 * Works out whether logging is blocked for want of consent, and gives the program's facts to the
 * console and the trace listener. The answer is cached in an atomic and worked out anew when
 * consent changes or when the main thread asks.
 */
#include "platform/diagnostics/debugger_initializer.h"

#include "engine/core/console.h"
#include "engine/core/enum_names.h"
#include "engine/core/json/json_value.h"
#include "engine/core/preferences.h"
#include "engine/device/device.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/trace_listener.h"
#include "platform/core/platform.h"
#include "platform/core/platform_context.h"

namespace platform {

// The listener captures this, so the object has to stay at one address; Install makes both with
// make_shared.
DebuggerInitializer::DebuggerInitializer()
    : consentChange(Platform::OnChangeConsentAgree().Add([this](Platform::CONSENT, bool) { Refresh(); },
                                                         "DebuggerInitializer.Refresh")) {
    // The flag starts as true, so this call is what can open the log right from the start.
    Refresh();
}

void DebuggerInitializer::Install() {
    foundation::Debugger::SetDebuggerInitializer(std::make_shared<DebuggerInitializer>());
    foundation::QorviLogger::SetDebuggerInitializer(std::make_shared<DebuggerInitializer>());
}

void DebuggerInitializer::Initialize() {
    const engine::DeviceFacts& facts = engine::Device::Facts();
    const engine::JsonValue table =
        engine::JsonObject{{"app_id", facts.applicationId},
                           {"app_ver", facts.version},
                           {"device_model", facts.model},
                           {"store_type", engine::EnumName(PlatformContext::StoreType())}};
    engine::Console::Write(engine::ConsoleEntry::Log, table.ToText());
    foundation::TraceListener::Init(table);
}

bool DebuggerInitializer::IsDebuggerBlocked() {
    if (foundation::CurrentThreadId() == mainThreadId) Refresh();
    return isBlocked;
}

void DebuggerInitializer::Refresh() {
    // What is logged while the program ends finds the preferences closed.
    if (!engine::Preferences::HasCurrent()) return;
    // Both halves must hold: a player who needn't be asked is not blocked, even with the terms not
    // agreed.
    isBlocked = Platform::IsNeedTargetingAdsAgree() && !Platform::IsTOSAgreed();
}

}  // namespace platform
