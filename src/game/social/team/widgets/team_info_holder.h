#pragma once

#include "game/social/team/widgets/team_screen_helper.h"
#include "game/social/team/widgets/team_ui_base.h"

namespace engine {
class Button;
class Image;
class TextLabel;
}  // namespace engine

namespace game::troupel {

// A team's badge and name, and whatever else of it the template has a label for.
class TeamInfoHolder final : public engine::Component {
public:
    // No team leaves it as it is.
    void Setup(const Team& team);
    void OnClickInfo();
    void OnClickTeamId();

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Image* badgeImage = nullptr;
    engine::TextLabel* teamNameText = nullptr;
    engine::TextLabel* memberCountText = nullptr;
    engine::Button* infoButton = nullptr;
    engine::TextLabel* descriptionText = nullptr;
    engine::TextLabel* teamScoreText = nullptr;
    engine::TextLabel* reqLevelText = nullptr;
    engine::TextLabel* teamTypeText = nullptr;
    engine::TextLabel* helpText = nullptr;
    engine::TextLabel* teamIDText = nullptr;
    std::string teamId;
};

// The header of the player's own team.
class MyTeamUI final : public TeamUIBase {
public:
    void Abandon() override {}

    void WhenEnabled() override { teamInfoHolder->Setup(Teams().TeamData()); }
    void Describe(engine::Fields& fields) override;

private:
    TeamInfoHolder* teamInfoHolder = nullptr;
};

}  // namespace game::troupel
