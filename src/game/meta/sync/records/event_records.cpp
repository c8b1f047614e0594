/*
 * Ties the fields of the event records to their JSON names. The three collecting events first hand
 * over what they share through SharedMembers and then add their own fields, while the daily spin
 * and the picnic basket list all of theirs themselves.
 */
#include "game/meta/sync/records/event_records.h"

#include "engine/core/json/json_record.h"

namespace game {

// It isn't virtual and nothing calls it by itself: each collecting record's Members has to, or
// progress, marks and stamps would be missing from its JSON.
void CollectEventMembers::SharedMembers(engine::JsonFields& fields) {
    fields("progress", progress);
    fields("didCheckClearStatus", didCheckClearStatus);
    fields("didReceivedCurrentReward", didReceivedCurrentReward);
    fields("hasShownUnlockPopup", hasShownUnlockPopup);
    fields("userEventStartTimeStamp", userEventStartTimeStamp);
    fields("userEventDestTimeStamp", userEventDestTimeStamp);
    fields("lastResetDateTimeStamp", lastResetDateTimeStamp);
}

void UserZazoviZarerData::Members(engine::JsonFields& fields) {
    SharedMembers(fields);
    fields("index", index);
    fields("isShowEndPopup", isShowEndPopup);
    fields("hasEverOpened", hasEverOpened);
}

void UserVuzezAriroData::Members(engine::JsonFields& fields) {
    SharedMembers(fields);
    // The index isn't among the shared members because UserZedoZarizData has none, and in the
    // other two it counts different things.
    fields("index", index);
    fields("hasShownInfoTutorial", hasShownInfoTutorial);
    fields("hasShownPlayTutorial", hasShownPlayTutorial);
    fields("rewardStateList", rewardStateList);
    fields("hasEverOpened", hasEverOpened);
    fields("hasReservedReset", hasReservedReset);
}

void UserZedoZarizData::Members(engine::JsonFields& fields) {
    SharedMembers(fields);
    fields("lastFirstInGameBoosterType", lastFirstInGameBoosterType);
    fields("lastSecondInGameBoosterType", lastSecondInGameBoosterType);
    fields("receivedRewardSteps", receivedRewardSteps);
    fields("hasEverOpened", hasEverOpened);
}

void UserDailySpinData::Members(engine::JsonFields& fields) {
    fields("spinIndex", spinIndex);
    fields("hasShownUnlockPopup", hasShownUnlockPopup);
    // Readings in the header gives this same name as text, so the two spellings must stay alike.
    fields("startTimeStamp", startTimeStamp);
    fields("destTimeStamp", destTimeStamp);
    fields("hasShownSpinPopupToday", hasShownSpinPopupToday);
    fields("hasEverOpened", hasEverOpened);
}

void UserPicnicBasketData::Members(engine::JsonFields& fields) {
    fields("hasShownPicnicBasketTutorial", hasShownPicnicBasketTutorial);
    fields("picnicBasketCount", picnicBasketCount);
}

}  // namespace game
