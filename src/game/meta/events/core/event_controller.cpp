/*
 * Gives events their common ground: the time, the unlock level, the date of the last reset, the
 * views to redraw and a checked way to read stored numbers. Each controller joins one shared day
 * check when it is built, and that calls its own OnDayChanged. Views are borrowed pointers, so a
 * view must be removed before it is destroyed.
 */
#include "game/meta/events/core/event_controller.h"

#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"
#include "game/board/progress/player_info.h"
#include "game/board/storage/prefs_helper.h"
#include "platform/time/client_time.h"
#include "platform/time/date_prefs_helper.h"
#include "platform/time/server_time_manager.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

namespace {

struct DayCheck : foundation::Singleton<DayCheck> {
    engine::Listeners<> listeners;
};

}  // namespace

EventController::EventController(std::string typeName)
    : typeName(std::move(typeName)), dayChecks(CallbackWhenDayCheck().Add([this] { OnDayChanged(); })) {}

engine::Listeners<>& EventController::CallbackWhenDayCheck() {
    return DayCheck::Instance().listeners;
}

engine::DateTime EventController::Now() const {
    // Doesn't tell whether the time can be relied on; IsTimeTrusted answers that separately.
    return platform::ServerTimeManager::GetLocalTime(platform::TimeBase::Server);
}

bool EventController::IsTimeTrusted() {
    return platform::ClientTime::GetTrustedTime().has_value();
}

bool EventController::IsAvailableLevel() const {
    // The unlock level itself counts: with 10, an index of 9 is too low and 10 is enough.
    return PlayerInfo::HighestClearedLevelIndex() >= UnlockLevel();
}

engine::DateTime EventController::LastResetDate() const {
    return platform::DatePrefsHelper::GetSavedDateTime(DateCheckKey());
}

void EventController::SetLastResetDate(engine::DateTime date) {
    platform::DatePrefsHelper::SetDateTime(DateCheckKey(), date);
}

void EventController::RemoveView(IEventView& view) {
    if (const auto found = std::ranges::find(views, &view); found != views.end()) views.erase(found);
}

void EventController::SendRedraw() {
    // Walks a copy, because a Redraw may add or remove views. One added meanwhile waits for the
    // next round.
    for (IEventView* view : std::vector(views)) {
        // One that was removed meanwhile may be gone.
        if (std::ranges::count(views, view) > 0) view->Redraw();
    }
}

int EventController::GetIntInRange(const std::string& key, int least, int most, int defaultValue) {
    const int stored = PrefsHelper::GetInt(key, defaultValue);
    // A stored 12 in a range of 0 to 10 is returned as 10 and written back, so the next read finds
    // nothing to report. The default is held to the range as well. Least must not exceed most, or
    // std::clamp is undefined.
    const int held = std::clamp(stored, least, most);
    if (held != stored) {
        foundation::Debugger::Error(fmt::format("{}: expected {} to {}, found {}", key, least, most, stored));
        PrefsHelper::SetInt(key, held);
    }
    return held;
}

}  // namespace game
