/*
 * Moves the toggle among three tab buttons and reports clicks to a parent. A click first switches
 * the toggle through SetCurrentTab, then looks up the hierarchy for a listener. SetCurrentTab on
 * its own changes the buttons and tells nobody.
 */
#include "game/social/team/widgets/team_top_node_handler.h"

#include "engine/scene/fields.h"
#include "game/social/ranking/ancestors.h"
#include "game/social/ranking/group_button.h"

namespace game::troupel {

using namespace engine;

void TeamTopNodeHandler::WhenCreated() {
    for (const TabIndex index : {TabIndex::Join, TabIndex::Search, TabIndex::Create})
        GetButton(index).AddListener([this, index] { OnClickTab(index); });
}

void TeamTopNodeHandler::SetCurrentTab(TabIndex index) {
    // Switched off before the new one goes on, so choosing the current tab again leaves it on.
    if (current) current->SetToggle(false);
    current = &GetButton(index);
    current->SetToggle(true);
}

void TeamTopNodeHandler::OnClickTab(TabIndex index) {
    SetCurrentTab(index);
    // Without a listener above, only the toggle moves.
    if (auto* listener = Extensions::GetComponentInParentRecursive<ITeamTopNodeListener>(Object()))
        listener->OnClickTab(index);
}

GroupButton& TeamTopNodeHandler::GetButton(TabIndex index) const {
    return *(index == TabIndex::Join ? joinButton : index == TabIndex::Search ? searchButton : createButton);
}

void TeamTopNodeHandler::Describe(Fields& fields) {
    fields.Add("joinButton", joinButton).Add("searchButton", searchButton).Add("createButton", createButton);
}

}  // namespace game::troupel
