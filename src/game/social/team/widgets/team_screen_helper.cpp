/*
 * Gives the team screens their common answers: ranks, messages for failures, presentable texts,
 * badge sprites and table cells from the pool. Nothing is stored here; ranks are looked up in the
 * controller's current team data at each call. Failures end in Toast, and texts written by players
 * pass through ShownText, on which ShownAmongTags builds.
 */
#include "game/social/team/widgets/team_screen_helper.h"

#include "engine/core/encoding/utf8.h"
#include "engine/scene/layout_rect.h"
#include "foundation/diagnostics/debugger.h"
#include "game/social/ranking/team_delegate.h"
#include "platform/profile/profile.h"
#include "resources/pool/pool.h"
#include "ui/lists/table_view.h"

#include <algorithm>

#include <fmt/format.h>

namespace game::troupel {

using namespace engine;
using resources::Pool;

MemberRank RankOf(const std::string& userId) {
    // Goes through the members one by one, so the cost grows with the team; an empty member list
    // gives None.
    for (const auto& [id, member] : Teams().TeamData().Members) {
        if (id == userId) return member.Rank;
    }
    return MemberRank::None;
}

MemberRank MyRank() {
    return RankOf(Teams().MyData().UId);
}

void Toast(const std::string& text, ui::MessagePos position) {
    // Trimming serves the test alone; the text is shown with its blanks.
    if (!Trim(text).empty()) ui::ToastMessageSystem::Instance().ShowMessage(text, position);
}

void ReportFailure(DBErrorCode error) {
    using enum DBErrorCode;
    // Logged before the choice of text, since several codes share one message and only the log
    // tells them apart.
    foundation::Debugger::Verbose(EnumName(error));
    switch (error) {
        case TeamIsFull:
            return Toast(texts::teamIsFull);
        case PendingJoinRequest:
            return Toast(texts::requestIsPending);
        case LevelIsNotEnough:
            return Toast("Your level is not enough\nfor this team!");
        case KickedMemberID:
            return Toast("This team doesn't let you\njoin it any more.");
        case AlreadyHasJoinedTeam:
            return Toast(texts::hasTeamAlready);
        case NoAuthority:
            return Toast("You may not do this\nin your team any more.");
        case NotExistUserID:
        case NotExistMemberID:
        case UserNotJoinTeam:
            return Toast("This is only possible\nfor members of the team.");
        // WhileLoading also returns TransactionFail for a call that took too long.
        case TransactionFail:
        case NotExistTeamID:
            return Toast(texts::networkIsUnstable);
        default:
            return Toast(platform::Profile::IsEnableCheat() ? EnumName(error) : texts::networkIsUnstable);
    }
}

bool HasThreeCharacters(std::string_view name) {
    // "  ab " counts as 2 and fails, while a letter and an emoji of two units reach 3.
    return Utf16Length(Trim(name)) >= 3;
}

std::string ShownText(std::string_view written) {
    // More than any field lets a player type.
    constexpr size_t longest = 300;
    // A view into the original, so comparing the two sizes below tells whether anything was cut:
    // 305 plain letters become the first 300 and an ellipsis.
    const std::string_view kept = Utf16Prefix(written, longest);
    std::string shown = ToValidUtf8(kept);
    // Line breaks and tabs become spaces. The byte is taken as unsigned because, where char is
    // signed, the bytes of multi-byte characters are negative and would be replaced too.
    std::ranges::replace_if(
        shown, [](unsigned char byte) { return byte < ' '; }, ' ');
    return kept.size() < written.size() ? shown + "…" : shown;
}

std::string ShownAmongTags(std::string_view written) {
    std::string shown;
    // Reads the finished result of ShownText, not the string being built, so the brackets added
    // here are not treated again. "<i>" becomes "<<b></b>i>".
    for (const char byte : ShownText(written)) {
        shown += byte;
        // A bracket that a tag follows is only a bracket.
        if (byte == '<') shown += "<b></b>";
    }
    return shown;
}

std::string MemberCountText(const Team& team) {
    return fmt::format("{}/{}", team.CurrentMemberCount, team.MaxMemberCount);
}

std::string TeamTypeText(const Team& team) {
    return team.IsClosed ? "Closed" : "Open";
}

SpriteRef BadgeSprite(int badgeIndex) {
    // Valid indexes run from 0 to 94; 95 or -3 becomes -1.
    return TeamDelegate::GetTeamBadgeSprite(badgeIndex >= 0 && badgeIndex < TotalBadgeCount ? badgeIndex
                                                                                            : -1);
}

std::vector<Subscription> AnswerTable(ui::TableView& table, PooledCells cells) {
    std::vector<Subscription> answers;
    answers.push_back(table.OnGetTotalCellItemCount(cells.count));
    answers.push_back(table.OnGetCellItemSize(cells.size));
    // The table is captured by reference and must outlive the subscriptions; the name and the
    // callbacks are copied.
    answers.push_back(table.OnGetCellItem([&table, itemName = cells.itemName, fill = cells.fill](int index) {
        SceneObject& cell = Pool::GetItem(itemName, &table.Content()->Object());
        // A pooled cell may bring a scale from earlier use. The reset comes before fill, so fill
        // can still set its own.
        cell.SetLocalScale(1);
        fill(cell, index);
        return &cell;
    }));
    answers.push_back(table.OnReleaseCellItem([empty = cells.empty](SceneObject& cell) {
        // Only this callback may be left out; calling an empty std::function throws, so count,
        // size and fill must be set.
        if (empty) empty(cell);
        Pool::AbandonImmediate(cell);
    }));
    return answers;
}

}  // namespace game::troupel
