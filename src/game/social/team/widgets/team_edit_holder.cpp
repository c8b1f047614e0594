/*
 * Lets a player edit a team's name, description, badge, type and required level, and holds the
 * working record in teamData. Setup puts a record into the widgets. From then on the handlers
 * hooked up in WhenCreated write each edit into teamData and refresh the label that shows it.
 * Changes of the two texts also go to the listener, the other edits do not.
 */
#include "game/social/team/widgets/team_edit_holder.h"

#include "engine/core/encoding/utf8.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text_field.h"
#include "game/social/team/popups/popup_utility.h"
#include "game/social/team/widgets/bad_word_filter.h"

#include <algorithm>

#include <fmt/format.h>

namespace game::troupel {

using namespace engine;

namespace {

// Counted in UTF-16 units, so an emoji outside the basic plane counts as two: alone in a field
// with a limit of 20 it gives "2/20".
std::string LengthText(const std::string& text, const TextField& field) {
    return fmt::format("{}/{}", Utf16Length(text), field.Limit());
}

}  // namespace

bool TeamEditHolder::CheckWords(const Team& team) {
    // The name goes first: when both texts are bad, only the name is reported.
    const bool hasBadName = BadWordFilter::IsContainBadWord(team.Name);
    if (!hasBadName && !BadWordFilter::IsContainBadWord(team.Description)) return true;
    Toast(hasBadName ? texts::invalidName : "Invalid description. Please type another one.");
    return false;
}

void TeamEditHolder::WhenCreated() {
    // Both subscriptions are kept in members, because the fields are answered only for as long as
    // they are held.
    nameChanges = teamName->OnChange([this](const std::string& text) { OnChangedTeamName(text); });
    descriptionChanges = teamDesc->OnChange([this](const std::string& text) { OnChangedDescription(text); });
    badgeBrowseButton->AddListener([this] { OnClickBadgeBrowse(); });
    reqLevelDownButton->AddListener([this] { OnClickRequiredLevel(Direction::Left); });
    reqLevelUpButton->AddListener([this] { OnClickRequiredLevel(Direction::Right); });
    // The type has just two values, so either arrow flips it and no direction is passed.
    for (Button* button : {teamTypeDownButton, teamTypeUpButton})
        button->AddListener([this] { OnClickTeamType(); });
}

void TeamEditHolder::Setup(Team team, ITeamEditListener& newListener) {
    // The record must be in place first, as the other Setup fills the widgets from teamData.
    teamData = std::move(team);
    Setup(newListener);
}

void TeamEditHolder::Setup(ITeamEditListener& newListener) {
    listener = &newListener;
    teamName->SetText(teamData.Name);
    // Called directly, so that the length label and the listener get the first text whether or not
    // SetText reports a change.
    OnChangedTeamName(teamData.Name);
    teamDesc->SetText(teamData.Description);
    OnChangedDescription(teamData.Description);
    UpdateBadgeImage();
    UpdateTeamTypeText();
    UpdateReqLevelText();
}

void TeamEditHolder::UpdateInfoToDefault() {
    teamData.MinLevel = 0;
    teamData.IsClosed = false;
    teamName->SetText("");
    teamDesc->SetText("");
    // Level and type are plain values without a change event, so their labels are redrawn by hand
    // once the values are set.
    UpdateReqLevelText();
    UpdateTeamTypeText();
}

void TeamEditHolder::SetBadgeIndex(int badgeIndex) {
    teamData.BadgeIndex = badgeIndex;
    UpdateBadgeImage();
}

// The text is a copy, so it stays intact while teamData.Name, which Setup passes in, is assigned.
void TeamEditHolder::OnChangedTeamName(std::string text) {
    teamData.Name = text;
    nameTextLength->SetText(LengthText(text, *teamName));
    // There is no listener before the first Setup; an edit made until then is still kept in
    // teamData.
    if (listener) listener->OnChangedTeamName(text);
}

void TeamEditHolder::OnChangedDescription(std::string text) {
    teamData.Description = text;
    descTextLength->SetText(LengthText(text, *teamDesc));
    if (listener) listener->OnChangedDescription(text);
}

void TeamEditHolder::OnClickBadgeBrowse() {
    // The form may be gone by the time a badge is chosen, so the callback tests a Handle instead
    // of relying on this. A result that is not an int leaves the badge alone.
    PopupUtility::Show("SelectBadgePopup", {}, [form = Handle(this)](const ui::AnyValue& chosen) {
        if (form && chosen.Is<int>()) form->SetBadgeIndex(*chosen.As<int>());
    });
}

void TeamEditHolder::OnClickTeamType() {
    teamData.IsClosed = !teamData.IsClosed;
    UpdateTeamTypeText();
}

void TeamEditHolder::OnClickRequiredLevel(Direction direction) {
    // Computed in 64 bits, so that a step from a value near the end of the int range can't
    // overflow.
    const int64_t next = int64_t{teamData.MinLevel} + (direction == Direction::Left ? -levelStep : levelStep);
    // Only raising is held to the player's own level. At level 120 with a limit of 100, next is
    // 150: the message names 150 and the limit stays 100.
    if (direction == Direction::Right && Teams().MyData().Level < next)
        return Toast(fmt::format("You have to reach level {}\nto increase required level limit.", next));
    // Lowering stops at zero: from 30 a step gives -20, which becomes 0.
    teamData.MinLevel = static_cast<int>(std::max<int64_t>(next, 0));
    UpdateReqLevelText();
}

void TeamEditHolder::UpdateBadgeImage() {
    // An index out of range shows the blank badge, while teamData keeps the number it was given.
    badgeFlag->SetSprite(BadgeSprite(teamData.BadgeIndex));
}

void TeamEditHolder::UpdateTeamTypeText() {
    teamType->SetText(TeamTypeText(teamData));
}

void TeamEditHolder::UpdateReqLevelText() {
    requiredLevelText->SetText(std::to_string(teamData.MinLevel));
}

void TeamEditHolder::Describe(Fields& fields) {
    fields.Add("teamName", teamName)
        .Add("nameTextLength", nameTextLength)
        .Add("teamDesc", teamDesc)
        .Add("descTextLength", descTextLength)
        .Add("teamType", teamType)
        .Add("requiredLevelText", requiredLevelText)
        .Add("badgeFlag", badgeFlag)
        .Add("badgeBrowseButton", badgeBrowseButton)
        .Add("teamTypeDownButton", teamTypeDownButton)
        .Add("teamTypeUpButton", teamTypeUpButton)
        .Add("reqLevelDownButton", reqLevelDownButton)
        .Add("reqLevelUpButton", reqLevelUpButton);
}

}  // namespace game::troupel
