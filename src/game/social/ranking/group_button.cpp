#include "game/social/ranking/group_button.h"

#include "engine/scene/fields.h"
#include "foundation/diagnostics/debugger.h"

#include <algorithm>

namespace game {

using namespace engine;

namespace {

const std::initializer_list<std::pair<const char*, SubGroup>> subGroupNames{
    {"Global", SubGroup::Global}, {"Local", SubGroup::Local}, {"HallOfFame", SubGroup::HallOfFame}};

}  // namespace

void SwitchingButton::SetToggle(bool isOn) {
    activatedImage->SetActive(isOn);
    deactivatedImage->SetActive(!isOn);
}

void SwitchingButton::Describe(Fields& fields) {
    Button::Describe(fields);
    fields.Add("activatedImage", activatedImage).Add("deactivatedImage", deactivatedImage);
}

void GroupButton::Describe(Fields& fields) {
    SwitchingButton::Describe(fields);
    std::vector<std::string> supported;
    fields
        .Choice("groupType", groupType,
                {{"Players", Group::Players}, {"Team", Group::Team}, {"Friends", Group::Friends}})
        .Choice("defaultSubGroupType", defaultSubGroupType, subGroupNames)
        .Add("supportSubGroupTypes", supported);
    if (!supported.empty()) supportSubGroupTypes.clear();
    for (const std::string& name : supported) {
        const auto* const known =
            std::ranges::find_if(subGroupNames, [&](auto entry) { return name == entry.first; });
        if (known != subGroupNames.end()) {
            supportSubGroupTypes.push_back(known->second);
        } else {
            foundation::Debugger::Error(Object().FullName() + ": there is no sub-group " + name);
        }
    }
}

void SubGroupButton::Describe(Fields& fields) {
    SwitchingButton::Describe(fields);
    fields.Choice("subGroupType", subGroupType, subGroupNames);
}

}  // namespace game
