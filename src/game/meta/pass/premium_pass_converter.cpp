#include "game/meta/pass/premium_pass_converter.h"

#include "game/meta/pass/premium_pass_helper.h"

namespace game {

bool UserPremiumPassDataConverter::IsReadyToSync() const {
    return PremiumPassHelper::IsInitialized();
}

void UserPremiumPassDataConverter::Read(UserPremiumPassData& record) const {
    record.premiumPassUserData = PremiumPassHelper::LoadUserDataOnDataSync();
    record.hasEverOpened = PremiumPassHelper::HasEverOpened();
}

void UserPremiumPassDataConverter::Write(const UserPremiumPassData& record) {
    // First: without it no season plays, and the record would bring neither lives nor countdown.
    ContentsOpenHelper::SetHasEverOpened(ContentsOpenHelper::Contents::PremiumPass, record.hasEverOpened);
    if (record.premiumPassUserData) {
        PremiumPassHelper::SaveUserDataOnDataSync(*record.premiumPassUserData);
    } else {
        PremiumPassHelper::ForceRefreshData();
    }
}

}  // namespace game
