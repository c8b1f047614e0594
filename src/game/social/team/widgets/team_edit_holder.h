#pragma once

#include "game/social/team/widgets/team_screen_helper.h"

namespace engine {
class Button;
class Image;
class TextField;
class TextLabel;
}  // namespace engine

namespace game::troupel {

class ITeamEditListener {
public:
    virtual ~ITeamEditListener() = default;
    virtual void OnChangedTeamName(const std::string& name) = 0;
    virtual void OnChangedDescription(const std::string&) {}
};

// The form in which a team is described, to found it or to change it. It works on a copy and sends nothing.
class TeamEditHolder final : public engine::Component {
public:
    enum class Direction { Left, Right };
    static constexpr int levelStep = 50;

    // True when neither name nor description holds a bad word; otherwise the player is told which does.
    static bool CheckWords(const Team& team);

    // The listener must outlast the form.
    void Setup(Team team, ITeamEditListener& newListener);
    // Shows the record that it has.
    void Setup(ITeamEditListener& newListener);
    // All but the badge.
    void UpdateInfoToDefault();
    void SetBadgeIndex(int badgeIndex);
    const Team& TeamData() const { return teamData; }

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    void OnChangedTeamName(std::string text);
    void OnChangedDescription(std::string text);
    void OnClickBadgeBrowse();
    void OnClickTeamType();
    void OnClickRequiredLevel(Direction direction);
    void UpdateBadgeImage();
    void UpdateTeamTypeText();
    void UpdateReqLevelText();

    engine::TextField* teamName = nullptr;
    engine::TextLabel* nameTextLength = nullptr;
    engine::TextField* teamDesc = nullptr;
    engine::TextLabel* descTextLength = nullptr;
    engine::TextLabel* teamType = nullptr;
    engine::TextLabel* requiredLevelText = nullptr;
    engine::Image* badgeFlag = nullptr;
    engine::Button* badgeBrowseButton = nullptr;
    engine::Button *teamTypeDownButton = nullptr, *teamTypeUpButton = nullptr;
    engine::Button *reqLevelDownButton = nullptr, *reqLevelUpButton = nullptr;

    Team teamData;
    ITeamEditListener* listener = nullptr;
    engine::Subscription nameChanges, descriptionChanges;
};

}  // namespace game::troupel
