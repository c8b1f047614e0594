#pragma once

#include "engine/ui/button.h"

#include <string_view>
#include <vector>

namespace game {

// Which leaderboard is shown, and of whom.
enum class Group { Players, Team, Friends };
enum class SubGroup { Global, Local, HallOfFame };

// A template gives them as a list of names.
void AddGroupsField(engine::Fields& fields, std::string_view name, std::vector<Group>& groups);

// One of a row of buttons of which one is on. Its template builds on "SwitchingButton".
class SwitchingButton : public engine::Button {
public:
    void Init() { SetToggle(false); }
    void SetToggle(bool isOn);

    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* activatedImage = nullptr;
    engine::SceneObject* deactivatedImage = nullptr;
};

class GroupButton final : public SwitchingButton {
public:
    Group GroupType() const { return groupType; }
    const std::vector<SubGroup>& SupportSubGroupTypes() const { return supportSubGroupTypes; }
    SubGroup DefaultSubGroupType() const { return defaultSubGroupType; }

    void Describe(engine::Fields& fields) override;

private:
    Group groupType = Group::Players;
    std::vector<SubGroup> supportSubGroupTypes;
    SubGroup defaultSubGroupType = SubGroup::Global;
};

class SubGroupButton final : public SwitchingButton {
public:
    SubGroup SubGroupType() const { return subGroupType; }
    void SetSubGroupType(SubGroup type) { subGroupType = type; }

    void Describe(engine::Fields& fields) override;

private:
    SubGroup subGroupType = SubGroup::Global;
};

}  // namespace game
