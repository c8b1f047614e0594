/*
 * Copies the rockets' progress between the manager and a saved record. Read fills the record, and
 * Write replaces the local state with it, the shared counters being left to the base converter in
 * both directions.
 */
#include "game/meta/events/rockets/user_zazovi_zarer_data_converter.h"

#include "game/meta/events/rockets/zazovi_zarer_manager.h"

namespace game {

CollectEventController& UserZazoviZarerDataConverter::Manager() const {
    return ZazoviZarerManager::Instance();
}

void UserZazoviZarerDataConverter::Read(UserZazoviZarerData& record) const {
    BaseUserCollectEventDataConverter::Read(record);
    const ZazoviZarerManager& event = ZazoviZarerManager::Instance();
    record.index = event.Index();
    record.isShowEndPopup = event.IsShowEndPopup();
    record.hasEverOpened = event.HasEverOpened();
}

void UserZazoviZarerDataConverter::Write(const UserZazoviZarerData& record) {
    ZazoviZarerManager& event = ZazoviZarerManager::Instance();
    // What was owed belongs to the copy that is being replaced.
    event.SetUnpaidMissionCount(0);
    // The index is stored before the base writes its part, so a goal asked for meanwhile is that
    // of the record's mission.
    event.SetIndex(record.index);
    BaseUserCollectEventDataConverter::Write(record);
    event.SetIsShowEndPopup(record.isShowEndPopup);
    event.SetHasEverOpened(record.hasEverOpened);
    // A copy may arrive after its period has ended. The timer is tested first, and without one
    // there is nothing to reset.
    if (event.GetUserEventTimer() && event.IsEventOver()) event.ResetEvent();
}

}  // namespace game
