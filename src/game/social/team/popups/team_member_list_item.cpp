/*
 * Draws a member's row, orders the members and decides what the bubble offers. SetData keeps a
 * copy of the member, and a tap hands that copy to a listener higher up in the scene. The popup
 * listening there may open the bubble, which holds the member as its data until one of its buttons
 * is pressed and the popup reads it back.
 */
#include "game/social/team/popups/team_member_list_item.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/social/ranking/ancestors.h"
#include "game/social/ranking/gamification_item_ui_informer.h"
#include "game/social/ranking/shown_level.h"

namespace game::troupel {

using namespace engine;

// The operands are swapped so that higher values come first. Level 120 with 5 helps against level
// 100 with 50 compares (100, 50) to (120, 5), which is less, so the result is -1 and the first
// member leads. Help counts only between equal levels; 0 means that both are equal.
int TeamMemberExtension::Compare(const TeamMember& a, const TeamMember& b) {
    const auto order = std::tie(b.Level, b.HelpCount) <=> std::tie(a.Level, a.HelpCount);
    return (order > 0) - (order < 0);
}

void JobPositionTag::Initialize(MemberRank rank) {
    const bool isLeader = rank == MemberRank::Leader;
    Object().SetActive(rank >= MemberRank::CoLeader);
    leaderBadge->Object().SetActive(isLeader);
    label->SetText(EnumName(rank));
    // The leader's text moves aside for the badge. The offset is also set back to 0 for others, in
    // case the row showed a leader before.
    label->Object().SetLocalPosition({isLeader ? 35.0f : 0.0f, 0, 0});
}

void JobPositionTag::Describe(Fields& fields) {
    fields.Add("leaderBadge", leaderBadge).Add("label", label);
}

void TeamMemberListItem::SetData(int index, const TeamMember& member) {
    // The tap comes later, when the caller's list may have been rebuilt, so the row needs its own
    // copy.
    memberData = member;
    SetUi(member.UserId == Teams().MyData().UId ? Whose::Mine : Whose::Others);
    // The index starts at 0 and the shown rank at 1.
    GamificationItemUIInformer::SetRank(*rankBadge, *rank, index + 1, 100);
    memberName->SetText(ShownText(member.UserName));
    helpCount->SetText(std::to_string(member.HelpCount));
    level->SetText(ShownLevel(member.Level));
    jobPositionTag->Initialize(member.Rank);
    // Initialize has just switched the tag on or off, so it must run first: the name sits at 18
    // above a visible tag and at 5 without one.
    memberName->Object().SetLocalPosition({-215, jobPositionTag->Object().IsSwitchedOn() ? 18.0f : 5.0f, 0});
}

// Each property is set for both kinds of row, so a row that changes from the player's to another's
// keeps nothing of the old look.
void TeamMemberListItem::SetUi(Whose whose) {
    const bool isMine = whose == Whose::Mine;
    const GamificationItemUIInfo& look =
        isMine ? GamificationItemUIInformer::Me : GamificationItemUIInformer::Other;
    bg->SetSprite(look.Bg());
    rank->SetFontMaterial(look.MainOutlineTextMaterial());
    rank->SetTint(look.mainTextColor);
    memberName->SetFontMaterial(isMine ? look.MainOutlineTextMaterial() : look.DefaultOutlineTextMaterial());
    memberName->SetTint(look.mainTextColor);
    for (TextLabel* label : labelTexts)
        label->SetTint(look.subTextColor);
    helpBg->SetSprite(look.InnerBg());
    helpCount->SetTint(isMine ? look.subTextColor : look.mainTextColor);
    level->SetFontMaterial(look.SubOutlineTextMaterial());
}

void TeamMemberListItem::OnPointerClick(const PointerEvent&) {
    // The background's position goes along so that the bubble can be placed at the row. Without a
    // listener the tap does nothing.
    if (auto* listener = Extensions::GetComponentInParentRecursive<ITeamMemberClickListener>(Object()))
        listener->OnClickTeamMember(memberData, bg->Object().WorldPosition());
}

void TeamMemberListItem::Describe(Fields& fields) {
    fields.Add("bg", bg)
        .Add("rankBadge", rankBadge)
        .Add("rank", rank)
        .Add("memberName", memberName)
        .Add("helpBg", helpBg)
        .Add("helpCount", helpCount)
        .Add("level", level)
        .Add("labelTexts", labelTexts)
        .Add("jobPositionTag", jobPositionTag);
}

void HoverBubble::Show(Position position, const TeamMember& member) {
    ShowWithData(position, member);
    UpdateUI(member);
}

// A leader gets kick and demote for a co-leader, kick and promote for a member; a co-leader gets
// only kick, and only for a member.
void HoverBubble::UpdateUI(const TeamMember& target) {
    const MemberRank mine = MyRank();
    kick->SetActive(mine >= MemberRank::CoLeader && mine > target.Rank);
    makeCoLeader->SetActive(mine == MemberRank::Leader && target.Rank == MemberRank::Member);
    demoteCoLeader->SetActive(mine == MemberRank::Leader && target.Rank == MemberRank::CoLeader);
}

void HoverBubble::Describe(Fields& fields) {
    // The namespace is needed: HoverBubble alone would name this class, and the call would repeat
    // itself without end.
    game::HoverBubble::Describe(fields);
    fields.Add("kick", kick).Add("makeCoLeader", makeCoLeader).Add("demoteCoLeader", demoteCoLeader);
}

}  // namespace game::troupel
