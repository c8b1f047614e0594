#include "game/social/rush/user_dazezi_deda_data_converter.h"

#include "game/meta/home/progress/contents_open_helper.h"
#include "game/social/rush/dazezi_deda_helper.h"

namespace game {

bool UserDazeziDedaDataConverter::IsKnown() const {
    return DazeziDedaHelper::Instance().CanPlay();
}

void UserDazeziDedaDataConverter::Read(UserDazeziDedaData& record) const {
    const DazeziDedaHelper& rush = DazeziDedaHelper::Instance();
    if (!rush.CanPlay()) return;
    record.seasonNumber = rush.SeasonNumber();
    record.rankingId = rush.RankingId();
    record.hasExposeAlarmPopup = rush.HasExposeAlarmPopup();
    record.hasExposeRankingStartPopup = rush.HasExposeRankStartPopup();
    record.hasExposeRankFinishedPopup = rush.HasExposeRankFinishedPopup();
    record.hasCheckedFinishedAndNeedToReset = rush.HasCheckedFinishedAndNeedToReset();
    record.hasEverOpened = rush.HasEverOpened();
}

void UserDazeziDedaDataConverter::Write(const UserDazeziDedaData& record) {
    DazeziDedaHelper& rush = DazeziDedaHelper::Instance();
    ContentsOpenHelper::SetHasEverOpened(ContentsOpenHelper::Contents::DazeziDeda, record.hasEverOpened);
    rush.SetHasExposeAlarmPopup(record.hasExposeAlarmPopup);
    rush.SetHasExposeRankStartPopup(record.hasExposeRankingStartPopup);
    rush.SetHasExposeRankFinishedPopup(record.hasExposeRankFinishedPopup);
    rush.SetHasCheckedFinishedAndNeedToReset(record.hasCheckedFinishedAndNeedToReset);
    rush.IconAnimProgress().ReserveAnimIcon(false);
}

}  // namespace game
