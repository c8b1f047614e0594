#include "game/social/rush/vantrell_rush_helper.h"

#include "game/board/progress/player_info.h"
#include "ui/effects/click_sound.h"

namespace game {

void Rush::ExternalFunctionsDelegate::Init() {
    Instance().WatchMyTeamData(VantrellRushHelper::ReserveUpdateCache);
}

void Rush::ExternalFunctionsDelegate::PlayButtonClickSound() {
    ui::PlayClick();
}

int Rush::ExternalFunctionsDelegate::GetCurrentLevel() {
    return PlayerInfo::HighestClearedLevelIndex() + 1;
}

engine::SpriteRef Rush::ExternalFunctionsDelegate::GetTeamBadgeSprite(const CompetitionItemData& itemData) {
    return TeamDelegate::GetTeamBadgeSprite(itemData.HasTeam() ? itemData.TeamBadgeIndex()
                                                               : services::TeamInfo::noBadge);
}

void RushItemData::SetData(const std::string& name, const vantrell::LeaderboardValue* leaderboardValue,
                           int rank) {
    CompetitionItemData::SetData(name, leaderboardValue, rank);
    if (IsMine()) SetName(Rush::ExternalFunctionsDelegate::MyName());
}

int VantrellRushUser::GetTier(const vantrell::RankingDocument& targetRanking) const {
    const int level = Rush::ExternalFunctionsDelegate::GetCurrentLevel();
    return TierAfter(targetRanking, [level](int boundary) { return boundary <= level; });
}

}  // namespace game
