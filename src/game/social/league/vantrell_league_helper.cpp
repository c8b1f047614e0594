/*
 * Sends the player's league point, hands the answer to the listeners, and works out the player's
 * tier and whether the season is over.
 */
#include "game/social/league/vantrell_league_helper.h"

#include "engine/core/clock.h"
#include "foundation/diagnostics/application_scope.h"
#include "ui/effects/click_sound.h"

namespace game {

void League::ExternalFunctionsDelegate::Init() {
    Instance().WatchMyTeamData(VantrellLeagueHelper::ReserveUpdateCache);
}

void League::ExternalFunctionsDelegate::PlayButtonClickSound() {
    ui::PlayClick("Marquel_button_click");
}

int VantrellLeagueUser::GetTier(const vantrell::RankingDocument& targetRanking) const {
    const int level = League::ExternalFunctionsDelegate::GetCurrentLevel();
    // A level equal to a boundary still belongs to that tier: at level 99 a boundary of 98 is
    // passed, one of 99 is not.
    return TierAfter(targetRanking, [level](int boundary) { return boundary < level; });
}

void VantrellLeagueHelper::Submit() {
    foundation::ApplicationScope().Run(SubmitInternal());
}

engine::Task<> VantrellLeagueHelper::SubmitInternal() {
    const vantrell::SharedLeaderboard leaderboard = co_await Client().Submit(User());
    OnReceiveSubmitResponse().Call(leaderboard);
}

bool VantrellLeagueHelper::HasEnded(const vantrell::VantrellMyData& myData) {
    // An end time equal to now already counts as ended.
    return !myData.isAlive || myData.localEndTime <= engine::Clock::UtcNow();
}

}  // namespace game
