#pragma once

#include "engine/scene/scene_object.h"
#include "game/social/ranking/competition/vantrell_rush_item.h"
#include "game/social/ranking/pinned_row_table.h"
#include "services/competition/data/vantrell_my_data.h"

namespace game {

// The rows of one group. The event says whose they are, and which is the player's.
class VantrellRushTableView : public PinnedRowTable {
public:
    using ItemDatas = std::vector<std::shared_ptr<vantrell::VantrellItemData>>;

    // Nothing is drawn before RefreshAll.
    void SetItemDatas(ItemDatas rows) { itemDatas = std::move(rows); }
    void UpdateData(ItemDatas rows) { SetItemDatas(std::move(rows)); }
    // Empties the table.
    void Abandon();

    // The pinned row.
    VantrellRushItem& MyItem();
    void PrepareMyItem() { PinnedRow().SetActive(false); }
    void UpdateMyItem();

    virtual bool IsSeasonEnd() const = 0;

protected:
    VantrellRushTableView() : PinnedRowTable(Pins::AsRowLeaves) {}

    virtual const VantrellRushItemCreator& ItemCreator() const = 0;
    // None unless the player has joined.
    virtual vantrell::SharedMyData MyData() const = 0;

private:
    VantrellRushItem::SharedData MyItemData() const;
    bool HasRank() const { return MyItemData() != nullptr; }

    int RowCount() const override { return static_cast<int>(itemDatas.size()); }
    std::optional<int> MyRank() const override;
    engine::SceneObject& CreateRow(int index, engine::SceneObject& parent) override;
    void DestroyRow(engine::SceneObject& row) override { ItemCreator().Destroy(row); }
    engine::SceneObject& PinnedRow() override { return MyItem().Object(); }

    engine::Handle<VantrellRushItem> myItem;
    ItemDatas itemDatas;
};

}  // namespace game
