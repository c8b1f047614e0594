#pragma once

#include "game/social/team/solo/team_list_item.h"
#include "game/social/team/widgets/team_ui_base.h"

namespace engine {
class TextField;
}

namespace game::troupel {

// A view with a table of teams, whose rows open the team's popup.
class TeamTableUI : public TeamUIBase, public ITeamButtonListener {
public:
    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

protected:
    // The recommended teams, in place of whatever else is under way. The rows stay while they load, which is
    // tried until it works.
    void UpdateList();
    void OpenTeam(const std::string& teamId, std::string zone);

    ui::TableView* tableView = nullptr;
    engine::SceneObject* goText = nullptr;  // says that there are none
    engine::SceneObject* goLoading = nullptr;
    std::vector<Team> teams;

private:
    engine::Task<> CoUpdateList();

    engine::LayoutRect* listItemRect = nullptr;
    std::vector<engine::Subscription> answers;
};

// The recommended teams. They are kept between visits.
class TeamListUI final : public TeamTableUI {
public:
    void Redraw() override;
    void Abandon() override;
    void OnClickTeamButton(const std::string& teamId) override;

    void WhenEnabled() override { UpdateList(); }
};

// Teams by their name or id. Each visit begins with none.
class TeamSearchUI final : public TeamTableUI {
public:
    void Redraw() override;
    void Abandon() override;
    void OnClickTeamButton(const std::string& teamId) override;

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    void OnClickSearch();
    void OnClickShow();
    engine::Task<> Search(std::string text);

    engine::TextField* searchText = nullptr;
    engine::Button *searchButton = nullptr, *showButton = nullptr;
    engine::SceneObject* suggestion = nullptr;
    engine::Subscription submits;
};

}  // namespace game::troupel
