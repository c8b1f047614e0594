#pragma once

#include "game/social/team/widgets/team_screen_helper.h"
#include "game/social/team/widgets/team_top_node_handler.h"
#include "game/social/team/widgets/team_ui_base.h"

#include <memory>

namespace engine {
class TextLabel;
}

namespace game::troupel {

// The team screen. It starts the team client and shows the one panel that fits: locked, without a connection,
// in an outage, the ways into a team, or the team's chat.
class TeamTab final : public engine::Component, public ITeamTopNodeListener {
public:
    void Init(std::shared_ptr<services::team::Troupel> settings);
    // Reads the player's team anew.
    void Refresh();
    // Something keeps it from showing the player's team or the ways into one.
    bool IsOutOfReach() const;
    // A negative crown keeps the stored one.
    void UpdateScore(int level, int crown = -1);
    // Pays for the player's first team, once, when he sees it.
    void CheckFirstTeamTutorial();

    void OnClickTab(TabIndex index) override;
    TabIndex CurrentTabIndex() const { return currentTabIndex; }

    void WhenEnabled() override;
    void WhenDisabled() override { listeners.clear(); }
    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> ReadMyInfo();
    engine::Task<> GiveFirstTeamReward();
    void UpdateContent();
    // The one place that decides what is shown.
    void ShowPanels();
    void OnChangeDBConnection(bool connected);
    TeamUIBase& GetTeamUI(TabIndex index) const;

    engine::SceneObject *noConnection = nullptr, *serviceUnavailable = nullptr;
    engine::TextLabel* serviceUnavailableText = nullptr;
    engine::SceneObject *lockUI = nullptr, *unLockUI = nullptr, *soloGO = nullptr, *groupGO = nullptr;
    TeamTopNodeHandler* topNodeHandler = nullptr;
    TeamUIBase *joinUI = nullptr, *searchUI = nullptr, *createUI = nullptr, *chatUI = nullptr;

    TabIndex currentTabIndex = TabIndex::Join;
    int lastLevel = 0;
    bool hasReadFailed = false;  // the last time that the player's team was asked for
    engine::RoutineId reading = 0, firstTeamReward = 0;
    std::vector<engine::Subscription> listeners;
};

}  // namespace game::troupel
