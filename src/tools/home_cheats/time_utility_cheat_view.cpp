/*
 * Shifts the game's clock by an offset in seconds and tells whoever listens. The preset buttons
 * and the typed field meet in OnClickJumpTime, which adds to the present offset, while a reset
 * sets it to zero; both end in SetJump, which stores the offset before it calls anyone. The
 * listeners sit in a singleton, so they belong to no single view.
 */
#include "tools/home_cheats/time_utility_cheat_view.h"

#include "engine/core/console.h"
#include "engine/core/parse_number.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/date_text.h"
#include "platform/time/client_time.h"

#include <utility>

#include <fmt/format.h>

namespace tools {
namespace {

using platform::ClientTime;

struct TimeCheats : foundation::Singleton<TimeCheats> {
    std::vector<std::weak_ptr<ITimeCheatListener*>> Listeners;
};

}  // namespace

// The shared pointer owns just a small cell with the listener's address, not the listener, which
// must therefore outlive its subscription. The Subscription takes the strong reference and the
// list keeps a weak one, so an entry expires when the subscription lets go. Expired entries are
// swept out here, at the next addition.
engine::Subscription TimeUtilityCheatView::AddListener(ITimeCheatListener& listener) {
    auto& listeners = TimeCheats::Instance().Listeners;
    std::erase_if(listeners, [](const auto& old) { return old.expired(); });
    auto added = std::make_shared<ITimeCheatListener*>(&listener);
    listeners.push_back(added);
    return engine::Subscription(std::move(added));
}

void TimeUtilityCheatView::DrawControls(const Form& form) {
    form.Banner("Date", [] {
        return foundation::ToText(ClientTime::GetClientTime().ToLocal(), "yyyy-MM-dd ddd HH:mm:ss");
    });
    form.Heading("Jump");
    const Form forward = form.Row(), back = form.Row();
    for (const auto& [name, minutes] :
         {std::pair("1 minute", 1), {"1 hour", 60}, {"1 day", 1440}, {"1 week", 10080}}) {
        // The minutes are captured by value, since a click comes long after the loop has ended.
        forward.Button(std::string("+") + name, [this, minutes] { OnClickJumpTime(minutes); });
        back.Button(std::string("-") + name, [this, minutes] { OnClickJumpTime(-minutes); });
    }
    const Form typed = form.Row("Minutes");
    typed.Text("Field", Typed(jumpMinutes));
    typed.Button("Jump", [this] { OnClickJumpTimeOnInput(); });
    form.Heading("Back to the real time");
    form.Note("ResetNote", [] { return "Also ends unlimited lives and boosters."; });
    form.Row().Button("Reset", [this] { OnClickReset(); });
}

void TimeUtilityCheatView::OnClickJumpTime(int minutes) {
    // Added up in 64 bits, so that the sum can't overflow before the range check. A week adds
    // 10080 * 60 = 604800 seconds; 40000000 typed minutes would be 2400000000, too much for an
    // int, and leave the clock as it was.
    const int64_t seconds = ClientTime::JumpSec() + int64_t{minutes} * 60;
    if (!std::in_range<int>(seconds))
        return engine::Console::Write(engine::ConsoleEntry::Error,
                                      fmt::format("The clock can't jump {} minutes further", minutes));
    SetJump(static_cast<int>(seconds), &ITimeCheatListener::OnChangeTime);
}

void TimeUtilityCheatView::OnClickJumpTimeOnInput() {
    // Text that gives no number is passed over without a message.
    if (const auto minutes = engine::ParseNumber(jumpMinutes)) OnClickJumpTime(*minutes);
}

void TimeUtilityCheatView::OnClickReset() {
    SetJump(0, &ITimeCheatListener::OnResetTime);
}

void TimeUtilityCheatView::SetJump(int seconds, void (ITimeCheatListener::*tell)()) {
    ClientTime::SetJumpSec(seconds);
    // Testers end the game by force to see what a restart makes of the new time.
    engine::Preferences::Current().Save();
    UpdateDateText();
    // Goes through a copy, because a listener may add another while it is being told. The lock
    // keeps the entry alive during its call.
    for (const auto& entry : std::vector(TimeCheats::Instance().Listeners)) {
        if (const auto listener = entry.lock()) ((*listener)->*tell)();
    }
}

}  // namespace tools
