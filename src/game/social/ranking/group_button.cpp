/*
 * Lets templates set up the leaderboard's switching buttons by name and shows which button is on.
 * Each Describe first offers the fields of its base class, then its own. Names are turned into
 * enum values through the two tables below, which serve both single choices and lists.
 */
#include "game/social/ranking/group_button.h"

#include "engine/scene/fields.h"
#include "foundation/diagnostics/debugger.h"

#include <algorithm>

namespace game {

using namespace engine;

namespace {

template <typename T>
using ChoiceNames = std::initializer_list<std::pair<const char*, T>>;

// These strings are what templates write, so changing one breaks the templates that use it.
const ChoiceNames<Group> groupNames{
    {"Players", Group::Players}, {"Team", Group::Team}, {"Friends", Group::Friends}};
const ChoiceNames<SubGroup> subGroupNames{
    {"Global", SubGroup::Global}, {"Local", SubGroup::Local}, {"HallOfFame", SubGroup::HallOfFame}};

// Reads a list of names from the template and turns it into enum values, in the order given and
// with duplicates kept.
template <typename T>
void AddChoices(Fields& fields, std::string_view name, std::vector<T>& field, ChoiceNames<T> choices) {
    std::vector<std::string> chosen;
    fields.Add(name, chosen);
    // An empty list leaves the field as it was. Any other list replaces it, even if none of its
    // names is known and the field ends up empty.
    if (!chosen.empty()) field.clear();
    for (const std::string& text : chosen) {
        // The match is exact, including upper and lower case.
        const auto* const known =
            std::ranges::find_if(choices, [&](auto entry) { return text == entry.first; });
        if (known != choices.end()) {
            field.push_back(known->second);
        } else {
            foundation::Debugger::Error(std::string(name) + ": there is no choice " + text);
        }
    }
}

}  // namespace

void AddGroupsField(Fields& fields, std::string_view name, std::vector<Group>& groups) {
    AddChoices(fields, name, groups, groupNames);
}

void SwitchingButton::SetToggle(bool isOn) {
    // One image is the opposite of the other, so exactly one is switched on after each call.
    activatedImage->SetActive(isOn);
    deactivatedImage->SetActive(!isOn);
}

void SwitchingButton::Describe(Fields& fields) {
    Button::Describe(fields);
    fields.Add("activatedImage", activatedImage).Add("deactivatedImage", deactivatedImage);
}

void GroupButton::Describe(Fields& fields) {
    SwitchingButton::Describe(fields);
    fields.Choice("groupType", groupType, groupNames)
        .Choice("defaultSubGroupType", defaultSubGroupType, subGroupNames);
    AddChoices(fields, "supportSubGroupTypes", supportSubGroupTypes, subGroupNames);
}

void SubGroupButton::Describe(Fields& fields) {
    SwitchingButton::Describe(fields);
    fields.Choice("subGroupType", subGroupType, subGroupNames);
}

}  // namespace game
