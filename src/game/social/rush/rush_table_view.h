/*
 * Fits the shared ranking table to this rush: the view supplies the season's state and the
 * player's data, the creator handles the rows, and each row adds a reward chest to the common
 * look.
 */
#pragma once

#include "game/social/ranking/competition/vantrell_rush_table_view.h"

namespace game {

class SmallRewardChest;

class RushItem final : public VantrellRushItem {
public:
    RushItem() : VantrellRushItem("Rush", 100) {}
    void Describe(engine::Fields& fields) override;

private:
    void PlayClickSound() const override;
    void Draw(const CompetitionItemData& data) override;
    void SetUI(bool isMe);
    void SetRewardChest(int rankValue);

    // Both are null until bound through Describe, which registers them after the base's fields.
    engine::Image* innerBg = nullptr;
    SmallRewardChest* rewardChest = nullptr;
};

class RushItemCreator final : public VantrellRushItemCreator {
public:
    RushItemCreator() : VantrellRushItemCreator("RushItem") {}
    // It closes the open bubble, which may hang on that row's chest.
    void Destroy(engine::SceneObject& item) const override;
};

class RushTableView final : public VantrellRushTableView {
public:
    bool IsSeasonEnd() const override;

private:
    // The reference is to a member, so it is valid only as long as the view lives.
    const VantrellRushItemCreator& ItemCreator() const override { return itemCreator; }
    vantrell::SharedMyData MyData() const override;

    RushItemCreator itemCreator;
};

}  // namespace game
