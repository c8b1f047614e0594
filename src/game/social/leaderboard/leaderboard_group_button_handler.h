#pragma once

#include "engine/core/listeners.h"
#include "game/social/ranking/group_button.h"

#include <map>
#include <vector>

namespace game {

// What stands above the buttons.
class ILeaderboardGroupButtonListener {
public:
    virtual ~ILeaderboardGroupButtonListener() = default;
    virtual void OnClickGroupButton(const GroupButton& btn) = 0;
    virtual void OnClickSubGroupButton(const SubGroupButton& btn) = 0;
};

// Keeps one group's button on, and one sub-group's. The groups' lie below it, the sub-groups' anywhere below
// its parent.
class LeaderboardGroupButtonHandler final : public engine::Component {
public:
    // Only the first call counts.
    void Init(Group groupType, SubGroup subGroupType, const std::vector<Group>& supportGroupTypes);

    void OnClickGroupBtn(const GroupButton& groupBtn);
    void OnClickSubGroupBtn(const SubGroupButton& subGroupBtn);
    void RedrawSubGroupButtons(Group groupType);
    void RedrawToggles(Group groupType, SubGroup subType);

    GroupButton& GetGroupButton(Group groupType) const { return *groupBtns.at(groupType); }
    SubGroupButton& GetSubGroupButton(SubGroup subType) const { return *subGroupBtns.at(subType); }

private:
    std::map<Group, GroupButton*> groupBtns;
    std::map<SubGroup, SubGroupButton*> subGroupBtns;
    GroupButton* currentGroupBtn = nullptr;
    SubGroupButton* currentSubGroupBtn = nullptr;
    ILeaderboardGroupButtonListener* listener = nullptr;
    std::vector<engine::Subscription> clicks;
};

}  // namespace game
