#pragma once

#include "engine/core/listeners.h"
#include "game/social/leaderboard/leaderboard_root.h"
#include "game/social/ranking/competition/vantrell_rush_handler.h"
#include "game/social/ranking/competition/vantrell_rush_item.h"

namespace game {

class HoverBubble;

// The ranking inside the rush's and the league's popups: Init, then Refresh, and Abandon when they leave.
class VantrellRushRoot final : public engine::Component,
                               public IVantrellRushItemClickListener,
                               public IVantrellRushStateListener {
public:
    void Init(const vantrell::IVantrellUser* vantrellUser) { vantrellRush->Init(vantrellUser); }
    // Shows the loading mark while the popup still asks for other things.
    void InitBeforeRefreshServer() { stateIndicator->Init(); }
    void Refresh();
    void Abandon() { vantrellRush->Abandon(); }
    // With or without success. Never after Abandon.
    bool IsCompleteLoading() const;

    void OnClickVantrellRushItem(const CompetitionItemData& itemData, engine::Vec2 position) override;
    void OnClickMyVantrellRushItem(const CompetitionItemData& itemData, engine::Vec2) override;
    void OnChangeRushState(VantrellRushState state) override { stateIndicator->ChangeState(state); }
    // The bubble's data is the id of a team.
    static void OnClickShowTeamBubble(const ui::AnyValue& data);

    void WhenEnabled() override;
    void WhenDisabled() override { bubbleClicks.Cancel(); }
    void Describe(engine::Fields& fields) override;

private:
    HoverBubble* showTeamBubble = nullptr;
    VantrellRushHandler* vantrellRush = nullptr;
    VantrellRushStateIndicator* stateIndicator = nullptr;
    engine::Subscription bubbleClicks;
};

}  // namespace game
