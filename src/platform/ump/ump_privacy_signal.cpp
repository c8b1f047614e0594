/*
 * Turns the stored privacy string into an opt-out state and passes changes on to subscribers.
 * TryReadUsOptOut compares whole strings; Publish keeps the state in OptOutSignal and calls the
 * handlers, and a handler added later is told the kept state at once.
 */
#include "platform/ump/ump_privacy_signal.h"

#include "engine/core/enum_names.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/core/warn_on_failure.h"

#include <fmt/format.h>

namespace platform {
namespace {

struct OptOutSignal : foundation::Singleton<OptOutSignal> {
    UsOptOutState usOptOut = UsOptOutState::Unknown;
    engine::Listeners<UsOptOutState> handlers;
};

}  // namespace

std::optional<UsOptOutState> GppUsNatReader::TryReadUsOptOut(std::string_view gpp) {
    if (gpp == OptedOutGpp) return UsOptOutState::OptedOut;
    if (gpp == NotOptedOutGpp) return UsOptOutState::NotOptedOut;
    // Only an unfamiliar string with the known header is worth a warning. An empty one, or one
    // with another header, gives nothing without a log line.
    if (gpp != NotSelectedGpp && gpp.starts_with(UsNatHeaderPrefix))
        foundation::QorviLogger::LogWarning(fmt::format("GppUsNatReader :: UnknownGpp=[{}]", gpp));
    return std::nullopt;
}

UsOptOutState UmpPrivacySignal::UsOptOut() {
    return OptOutSignal::Instance().usOptOut;
}

// So one that is added during a publication hears of it too, and only once.
engine::Subscription UmpPrivacySignal::OnUsOptOutChanged(std::function<void(UsOptOutState)> handler) {
    if (!handler) return {};
    const auto tell = [handler = std::move(handler)](UsOptOutState state) {
        WarnOnFailure("UmpPrivacySignal :: ", [&] { handler(state); });
    };
    engine::Subscription subscription = OptOutSignal::Instance().handlers.Add(tell);
    if (UsOptOut() != UsOptOutState::Unknown) tell(UsOptOut());
    return subscription;
}

void UmpPrivacySignal::Publish(UsOptOutState state) {
    // Publishing OptedOut twice tells the handlers once; NotOptedOut followed by OptedOut tells
    // them twice.
    if (state == UsOptOutState::Unknown || state == UsOptOut()) return;
    // Stored before the handlers run, so that one which calls UsOptOut sees the new state.
    OptOutSignal::Instance().usOptOut = state;
    foundation::QorviLogger::Log("UmpPrivacySignal :: UsOptOut = " + engine::EnumName(state));
    OptOutSignal::Instance().handlers.Call(state);
}

}  // namespace platform
