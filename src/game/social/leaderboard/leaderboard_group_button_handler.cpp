#include "game/social/leaderboard/leaderboard_group_button_handler.h"

#include "game/social/ranking/ancestors.h"

#include <algorithm>

namespace game {
namespace {

template <typename Button>
void MoveToggle(Button*& current, Button& next) {
    if (current) current->SetToggle(false);
    current = &next;
    current->SetToggle(true);
}

}  // namespace

void LeaderboardGroupButtonHandler::Init(Group groupType, SubGroup subGroupType,
                                         const std::vector<Group>& supportGroupTypes) {
    if (listener) return;
    listener = Extensions::GetComponentInParentRecursive<ILeaderboardGroupButtonListener>(Object());
    for (GroupButton* const button : Object().AllBelow<GroupButton>()) {
        if (std::ranges::count(supportGroupTypes, button->GroupType()) == 0) {
            button->Object().SetActive(false);
            continue;
        }
        groupBtns[button->GroupType()] = button;
        clicks.push_back(button->OnClick([this, button] { OnClickGroupBtn(*button); }));
        button->Init();
    }
    for (SubGroupButton* const button : Object().Parent()->AllBelow<SubGroupButton>()) {
        subGroupBtns[button->SubGroupType()] = button;
        clicks.push_back(button->OnClick([this, button] { OnClickSubGroupBtn(*button); }));
        button->Init();
    }
    RedrawSubGroupButtons(groupType);
    RedrawToggles(groupType, subGroupType);
}

void LeaderboardGroupButtonHandler::OnClickGroupBtn(const GroupButton& groupBtn) {
    RedrawSubGroupButtons(groupBtn.GroupType());
    RedrawToggles(groupBtn.GroupType(), groupBtn.DefaultSubGroupType());
    if (listener) listener->OnClickGroupButton(groupBtn);
}

void LeaderboardGroupButtonHandler::OnClickSubGroupBtn(const SubGroupButton& subGroupBtn) {
    RedrawToggles(currentGroupBtn->GroupType(), subGroupBtn.SubGroupType());
    if (listener) listener->OnClickSubGroupButton(subGroupBtn);
}

void LeaderboardGroupButtonHandler::RedrawSubGroupButtons(Group groupType) {
    const std::vector<SubGroup>& offered = GetGroupButton(groupType).SupportSubGroupTypes();
    for (const auto& [subGroup, button] : subGroupBtns)
        button->Object().SetActive(std::ranges::count(offered, subGroup) > 0);
}

void LeaderboardGroupButtonHandler::RedrawToggles(Group groupType, SubGroup subType) {
    MoveToggle(currentGroupBtn, GetGroupButton(groupType));
    MoveToggle(currentSubGroupBtn, GetSubGroupButton(subType));
}

}  // namespace game
