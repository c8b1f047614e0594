#pragma once

#include "game/social/leaderboard/leaderboard_item.h"
#include "game/social/ranking/pinned_row_table.h"

#include <map>

namespace game {

// One of the two tables of a LeaderboardHandler. It keeps the player's row with the list that it belongs to,
// so that no other list's is ever pinned.
class LeaderboardTableView final : public PinnedRowTable {
public:
    LeaderboardTableView() : PinnedRowTable(Pins::WhenRowHasLeft) {}

    // Nothing is drawn before RefreshAll. The player's row may be none, or lie beyond the rows.
    void SetItemDatas(Group group, LeaderboardRows rows, LeaderboardRow myRow);
    void UpdateData(LeaderboardRows rows) { itemDatas = std::move(rows); }
    // Empties the table.
    void Abandon();

    // The pinned row of the current group.
    LeaderboardItem& MyItem();
    // Hides those of all groups.
    void PrepareMyItem();
    void UpdateMyItem();

    void OnChangedToFrontBuffer() { FocusOnTop(); }
    void OnChangedToBackBuffer() { Abandon(); }

    // It goes on answering: it is emptied while it is hidden, and must take its rows back then.
    void WhenDisabled() override {}

private:
    LeaderboardItem& CreateItem(engine::SceneObject& parent, const LeaderboardRow& data) const;

    int RowCount() const override { return static_cast<int>(itemDatas.size()); }
    std::optional<int> MyRank() const override;
    engine::SceneObject& CreateRow(int index, engine::SceneObject& parent) override;
    void DestroyRow(engine::SceneObject& row) override { LeaderboardItem::Destroy(row); }
    engine::SceneObject& PinnedRow() override { return MyItem().Object(); }

    Group groupType = Group::Players;
    LeaderboardRows itemDatas;
    LeaderboardRow myItemData;
    std::map<Group, engine::Handle<LeaderboardItem>> myItems;
};

}  // namespace game
