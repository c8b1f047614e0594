/*
 * Feeds the pinned-row table from a list of item data and keeps the copy of the player's own row
 * up to date. Rows come from the event's ItemCreator, and the copy is made once, on first use.
 */
#include "game/social/ranking/competition/vantrell_rush_table_view.h"

#include "engine/scene/scene_object.h"

namespace game {

void VantrellRushTableView::Abandon() {
    itemDatas.clear();
    ClearAllCells();
    PrepareMyItem();
}

VantrellRushItem& VantrellRushTableView::MyItem() {
    if (!myItem) {
        myItem = ItemCreator().Create(MyItemsRoot());
        Pin(myItem->Object());
    }
    return *myItem;
}

void VantrellRushTableView::UpdateMyItem() {
    // Without data of the player's own the copy is hidden. Otherwise it is filled first, and then
    // its place in the list decides whether it shows.
    if (!HasRank()) return PrepareMyItem();
    MyItem().SetData(MyItemData());
    CheckAndActiveMyItem();
}

VantrellRushItem::SharedData VantrellRushTableView::MyItemData() const {
    const vantrell::SharedMyData myData = MyData();
    return myData ? myData->myItemData : nullptr;
}

std::optional<int> VantrellRushTableView::MyRank() const {
    const VantrellRushItem::SharedData mine = MyItemData();
    return mine ? std::optional(mine->Rank()) : std::nullopt;
}

engine::SceneObject& VantrellRushTableView::CreateRow(int index, engine::SceneObject& parent) {
    // An index outside itemDatas throws from at().
    return ItemCreator().Create(parent, itemDatas.at(index)).Object();
}

}  // namespace game
