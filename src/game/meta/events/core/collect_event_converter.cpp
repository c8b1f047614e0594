/*
 * Carries the state that collect events share into a sync record and back. Reading uses the
 * event's getters; writing goes through its setters, so their limits hold for restored values too.
 * The order of the writes matters: the total goes in before the icon and popup counts are updated.
 */
#include "game/meta/events/core/collect_event_converter.h"

#include "foundation/diagnostics/debugger.h"

#include <fmt/format.h>

namespace game {

void ReadCollectEvent(const CollectEventController& event, CollectEventMembers& record) {
    record.progress = event.TotalCount();
    record.didCheckClearStatus = event.DidCheckClearStatus();
    record.didReceivedCurrentReward = event.DidReceivedCurrentReward();
    record.hasShownUnlockPopup = event.HasShowUnlockPopup();
    // Without a timer both time stamps in the record stay as they were.
    if (const auto timer = event.GetUserEventTimer()) {
        record.userEventStartTimeStamp = timer->StartTime();
        record.userEventDestTimeStamp = timer->DestTime();
    }
    record.lastResetDateTimeStamp = event.LastResetDate();
}

void WriteCollectEvent(const CollectEventMembers& record, CollectEventController& event) {
    event.SetTotalCount(record.progress);
    // The setter clamps, so reading back shows whether the value fitted: with a most of 50, a
    // record of 60 comes back as 50. That is logged, and the restore goes on with 50.
    if (event.TotalCount() != record.progress) {
        foundation::Debugger::Error(
            fmt::format("{}: the restored progress {} is out of range", event.TypeName(), record.progress));
    }
    event.UpdateIconProgress();
    event.UpdatePopupProgress();
    event.SetDidCheckClearStatus(record.didCheckClearStatus);
    event.SetDidReceivedCurrentReward(record.didReceivedCurrentReward);
    event.SetHasShowUnlockPopup(record.hasShownUnlockPopup);
    // A record without a start leaves the event's present timer alone.
    if (record.userEventStartTimeStamp)
        event.SetUserEventTimer(record.userEventStartTimeStamp.Time(), record.userEventDestTimeStamp.Time());
    if (record.lastResetDateTimeStamp) event.SetLastResetDate(record.lastResetDateTimeStamp.Time());
}

}  // namespace game
