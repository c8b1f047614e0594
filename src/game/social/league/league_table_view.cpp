/*
 * Draws the league's own parts of a ranking row and tells whether the player's season is over.
 */
#include "game/social/league/league_table_view.h"

namespace game {

void LeagueItem::Draw(const CompetitionItemData& data) {
    bg->SetSprite(data.IsMine() ? "league_row_bg_me" : "league_row_bg");
    // Set both ways, since a row without a team must hide its badge.
    teamBadge->Object().SetActive(data.HasTeam());
    if (data.HasTeam()) teamBadge->SetSprite(TeamDelegate::GetTeamBadgeSprite(data.TeamBadgeIndex()));
    rewardHolder->StartSetup(data.Rank());
}

void LeagueItem::Describe(engine::Fields& fields) {
    VantrellRushItem::Describe(fields);
    fields.Add("rewardHolder", rewardHolder);
}

bool LeagueTableView::IsSeasonEnd() const {
    const vantrell::SharedMyData myData = MyData();
    // Without the player's data the season counts as not ended.
    return myData && VantrellLeagueHelper::HasEnded(*myData);
}

}  // namespace game
