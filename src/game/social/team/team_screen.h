#pragma once

#include "game/social/team/widgets/team_screen_helper.h"
#include "game/social/team/widgets/team_ui_base.h"

#include <memory>

namespace engine {
class TextLabel;
}

namespace game {
class GroupButton;
}

namespace game::troupel {

class TeamTopNodeHandler;

enum class TabIndex { Join, Search, Create };

class ITeamTopNodeListener {
public:
    virtual ~ITeamTopNodeListener() = default;
    virtual void OnClickTab(TabIndex index) = 0;
};

// The team screen. It starts the team client and shows the one panel that fits: locked, without a connection,
// in an outage, the ways into a team, or the team's chat.
class TeamTab final : public engine::Component, public ITeamTopNodeListener {
public:
    void Init(std::shared_ptr<services::team::Troupel> settings);
    // Reads the player's team anew.
    void Refresh();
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
    void ActiveOneOfLockUIAndUnlockUI(bool isReachable);
    void ActiveOneOfSoloUIAndGroupUI();
    void UpdateServiceUnavailableDisplay();
    void OnChangeDBConnection(bool connected);
    TeamUIBase& GetTeamUI(TabIndex index) const;

    engine::SceneObject *noConnection = nullptr, *serviceUnavailable = nullptr;
    engine::TextLabel* serviceUnavailableText = nullptr;
    engine::SceneObject *lockUI = nullptr, *unLockUI = nullptr, *soloGO = nullptr, *groupGO = nullptr;
    TeamTopNodeHandler* topNodeHandler = nullptr;
    TeamUIBase *joinUI = nullptr, *searchUI = nullptr, *createUI = nullptr, *chatUI = nullptr;

    TabIndex currentTabIndex = TabIndex::Join;
    int lastLevel = 0;
    long answers = 0;  // how often the client has told of the player's data
    engine::RoutineId firstTeamReward = 0;
    std::vector<engine::Subscription> listeners;
};

// The buttons Join, Search and Create.
class TeamTopNodeHandler final : public engine::Component {
public:
    void SetCurrentTab(TabIndex index);
    void OnClickTab(TabIndex index);

    void WhenCreated() override;
    void WhenEnabled() override { SetCurrentTab(TabIndex::Join); }
    void Describe(engine::Fields& fields) override;

private:
    GroupButton& GetButton(TabIndex index) const;

    GroupButton *joinButton = nullptr, *searchButton = nullptr, *createButton = nullptr;
    GroupButton* current = nullptr;
};

class TroupelLockedUI final : public engine::Component {
public:
    void WhenEnabled() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::TextLabel* unLockText = nullptr;
};

// Shows its indicator until one of the two panels is on.
class TroupelLoading final : public engine::Component {
public:
    void WhenEnabled() override { StartRoutine(Loading()); }
    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> Loading();

    engine::SceneObject *goLoading = nullptr, *goSolo = nullptr, *goGroup = nullptr;
};

}  // namespace game::troupel
