#pragma once

#include "game/social/leaderboard/leaderboard_group_button_handler.h"
#include "game/social/leaderboard/leaderboard_handler.h"

namespace engine {
class Button;
}

namespace ui {
class AnyValue;
}

namespace game {

class HoverBubble;

// The leaderboard screen: its buttons choose a list, a tap on a row offers that row's team, and one on the
// player's own glides there. It remembers the choice for as long as it lives.
class LeaderboardRoot final : public engine::Component,
                              public ILeaderboardGroupButtonListener,
                              public ILeaderboardItemClickListener,
                              public ILeaderboardStateListener {
public:
    void Init();
    // Draws the chosen list anew. Without a network it asks nobody.
    void Refresh();
    void Abandon() { leaderboard->Abandon(); }
    // It says so instead of showing a list.
    bool IsDisconnected() const { return stateIndicator->IsDisconnected(); }
    engine::Button& TryAgainButton() const { return *tryAgainButton; }
    void ChangeLeaderboard(Group groupType, SubGroup subGroupType);
    const std::vector<Group>& SupportGroupTypes() const { return supportGroupTypes; }

    void OnClickGroupButton(const GroupButton& btn) override;
    void OnClickSubGroupButton(const SubGroupButton& btn) override;
    void OnClickLeaderboardItem(const services::marquel::MarquelItemData& data, engine::Vec2 pos) override;
    void OnClickMyLeaderboardItem(const services::marquel::MarquelItemData& data, engine::Vec2 pos) override;
    void OnChangeLeaderboardState(LeaderboardState state) override;

    void WhenEnabled() override;
    void WhenDisabled() override { bubbleClicks.Cancel(); }
    void Describe(engine::Fields& fields) override;

private:
    static void OnClickShowTeamBubble(const ui::AnyValue& data);

    engine::SceneObject* normalRoot = nullptr;
    LeaderboardGroupButtonHandler* groupBtnHandler = nullptr;
    HoverBubble* showTeamBubble = nullptr;
    LeaderboardHandler* leaderboard = nullptr;
    LeaderboardStateIndicator* stateIndicator = nullptr;
    engine::Button* tryAgainButton = nullptr;
    std::vector<Group> supportGroupTypes;

    Group currentGroup = Group::Players;
    SubGroup currentSubGroup = SubGroup::Global;
    engine::Subscription bubbleClicks;
};

}  // namespace game
