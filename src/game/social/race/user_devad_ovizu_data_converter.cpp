/*
 * Carries the season number, user data and opened flag into a sync record, and takes the last two
 * back from it. Write doesn't use the season number.
 */
#include "game/social/race/user_devad_ovizu_data_converter.h"

#include "game/social/race/devad_ovizu_helper.h"

namespace game {

bool UserDevadOvizuDataConverter::IsKnown() const {
    return DevadOvizuHelper::CanPlay();
}

void UserDevadOvizuDataConverter::Read(UserDevadOvizuData& record) const {
    // The same condition as IsKnown. When it fails, the record keeps the values it came with.
    if (!DevadOvizuHelper::CanPlay()) return;
    record.seasonNumber = DevadOvizuHelper::SeasonNumber();
    record.devadOvizuUserData = DevadOvizuHelper::LoadUserDataOnDataSync();
    record.hasEverOpened = ContentsOpenHelper::HasEverOpened(ContentsOpenHelper::Contents::DevadOvizu);
}

void UserDevadOvizuDataConverter::Write(const UserDevadOvizuData& record) {
    ContentsOpenHelper::SetHasEverOpened(ContentsOpenHelper::Contents::DevadOvizu, record.hasEverOpened);
    DevadOvizuHelper::SaveUserDataOnDataSync(record.devadOvizuUserData);
}

}  // namespace game
