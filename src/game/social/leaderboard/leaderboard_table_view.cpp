/*
 * Holds the rows of one list together with the player's own row, and builds row objects for the
 * table on request. A pinned row is made when its group first needs it, and is then hidden or
 * refilled.
 */
#include "game/social/leaderboard/leaderboard_table_view.h"

#include "engine/scene/scene_object.h"

#include <stdexcept>

namespace game {
namespace {

constexpr float pinnedRowMargin = 10;

}  // namespace

void LeaderboardTableView::SetItemDatas(Group group, LeaderboardRows rows, LeaderboardRow myRow) {
    groupType = group;
    myItemData = std::move(myRow);
    UpdateData(std::move(rows));
}

void LeaderboardTableView::Abandon() {
    // The group stays, so MyItem still finds the same pinned row afterwards.
    SetItemDatas(groupType, {}, nullptr);
    ClearAllCells();
    PrepareMyItem();
}

LeaderboardItem& LeaderboardTableView::MyItem() {
    // A reference into the map: a new group gets an empty slot, and the row made below is stored
    // there.
    engine::Handle<LeaderboardItem>& item = myItems[groupType];
    if (!item) {
        item = CreateItem(MyItemsRoot(), nullptr);
        Pin(item->Object(), pinnedRowMargin);
        item->Object().SetActive(false);
    }
    return *item;
}

void LeaderboardTableView::PrepareMyItem() {
    for (const auto& [group, item] : myItems) {
        if (item) item->Object().SetActive(false);
    }
}

void LeaderboardTableView::UpdateMyItem() {
    if (!myItemData) return PrepareMyItem();
    MyItem().SetData(myItemData);
    CheckAndActiveMyItem();
}

std::optional<int> LeaderboardTableView::MyRank() const {
    return myItemData ? std::optional(myItemData->Rank()) : std::nullopt;
}

engine::SceneObject& LeaderboardTableView::CreateRow(int index, engine::SceneObject& parent) {
    // An index past the end takes row 0: with 3 rows, index 5 shows the first. With no rows, at()
    // throws.
    return CreateItem(parent, itemDatas.at(index < RowCount() ? index : 0)).Object();
}

LeaderboardItem& LeaderboardTableView::CreateItem(engine::SceneObject& parent,
                                                  const LeaderboardRow& data) const {
    LeaderboardItem* const item = LeaderboardItem::Create(parent, groupType, data);
    if (!item) throw std::runtime_error(Object().FullName() + ": a row could not be made");
    return *item;
}

}  // namespace game
