/*
 * Shows a team's record in the labels that are bound. Setup adds up figures over the members,
 * shortens and repairs the written texts, and remembers the team's id, which OnClickTeamId later
 * puts on the clipboard. MyTeamUI runs Setup with the player's own team each time it is enabled.
 */
#include "game/social/team/widgets/team_info_holder.h"

#include "engine/core/encoding/utf8.h"
#include "engine/scene/clipboard.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "game/social/team/popups/team_info_popup.h"

namespace game::troupel {

using namespace engine;

void TeamInfoHolder::WhenCreated() {
    // The button is optional; without it the holder only displays.
    if (infoButton) infoButton->AddListener([this] { OnClickInfo(); });
}

void TeamInfoHolder::Setup(const Team& team) {
    if (team.UId.empty()) return;
    // Score and helps are sums over the members: levels 120 and 80 show a score of 200.
    int64_t score = 0, helps = 0;
    for (const auto& [id, member] : team.Members) {
        score += member.Level;
        helps += member.HelpCount;
    }
    // Skips a label that is not bound. The badge image has no such test and must be there.
    const auto show = [](TextLabel* label, std::string text) {
        if (label) label->SetText(std::move(text));
    };
    teamId = team.UId;
    badgeImage->SetSprite(BadgeSprite(team.BadgeIndex));
    show(teamNameText, ShownText(team.Name));
    show(memberCountText, MemberCountText(team));
    // It keeps its line breaks.
    show(descriptionText, ToValidUtf8(Utf16Prefix(team.Description, 300)));
    show(teamScoreText, std::to_string(score));
    show(reqLevelText, std::to_string(team.MinLevel));
    show(teamTypeText, TeamTypeText(team));
    show(helpText, std::to_string(helps));
    // The label gets the cleaned and possibly shortened id, while teamId keeps it whole for
    // copying.
    show(teamIDText, ShownText(teamId));
}

void TeamInfoHolder::OnClickInfo() {
    TeamInfoPopup::OpenPopup(Teams().TeamData().UId, "ByTeams");
}

void TeamInfoHolder::OnClickTeamId() {
    // The message appears only when the clipboard reports success.
    if (Clipboard::SetText(teamId)) ui::ToastMessageSystem::Instance().ShowMessage("Team ID copied!", 250.0f);
}

// WhenCreated hooks up no button for OnClickTeamId; it is offered by name as an operation instead.
void TeamInfoHolder::Describe(Fields& fields) {
    fields.Add("badgeImage", badgeImage)
        .Add("teamNameText", teamNameText)
        .Add("memberCountText", memberCountText)
        .Add("infoButton", infoButton)
        .Add("descriptionText", descriptionText)
        .Add("teamScoreText", teamScoreText)
        .Add("reqLevelText", reqLevelText)
        .Add("teamTypeText", teamTypeText)
        .Add("helpText", helpText)
        .Add("teamIDText", teamIDText)
        .Operation("OnClickTeamId", [this] { OnClickTeamId(); });
}

void MyTeamUI::Describe(Fields& fields) {
    fields.Add("teamInfoHolder", teamInfoHolder);
}

}  // namespace game::troupel
