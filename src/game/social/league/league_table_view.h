/*
 * Fits the shared rush table to the league by choosing its row type, the name its creator passes
 * on and the source of the player's data.
 */
#pragma once

#include "game/social/league/vantrell_league_helper.h"
#include "game/social/ranking/competition/reward_holder.h"
#include "game/social/ranking/competition/vantrell_rush_table_view.h"

namespace game {

using LeagueRewardHolder = RewardHolder<VantrellLeagueHelper>;

class LeagueItem final : public VantrellRushItem {
public:
    LeagueItem() : VantrellRushItem("League", 1000) {}
    void Describe(engine::Fields& fields) override;

private:
    void PlayClickSound() const override { League::ExternalFunctionsDelegate::PlayButtonClickSound(); }
    void Draw(const CompetitionItemData& data) override;

    // Bound through Describe, and needed by the time Draw runs.
    LeagueRewardHolder* rewardHolder = nullptr;
};

struct LeagueItemCreator final : VantrellRushItemCreator {
    LeagueItemCreator() : VantrellRushItemCreator("LeagueItem") {}
};

class LeagueTableView final : public VantrellRushTableView {
public:
    bool IsSeasonEnd() const override;

private:
    const VantrellRushItemCreator& ItemCreator() const override { return itemCreator; }
    // IsSeasonEnd judges by this same data, so changing the source here changes that answer as
    // well.
    vantrell::SharedMyData MyData() const override { return VantrellLeagueHelper::GetMyData(); }

    LeagueItemCreator itemCreator;
};

}  // namespace game
