#pragma once

#include "engine/scene/component.h"

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace game {

class RewardDrawerHolder;

enum class DailyGiftItemStatus { NONE, RECEIVED, TODAY, TODAY_RECEIVED };

// One day of the daily gift: its chest while it is to come, then what was in it and a tick.
class DailyGiftItem final : public engine::Component {
public:
    void UpdateDailyRewardItem(int dayIndex, DailyGiftItemStatus status);

    void Describe(engine::Fields& fields) override;

private:
    void UpdateDayTitle(DailyGiftItemStatus status, int dayIndex);
    void UpdateContent(DailyGiftItemStatus status, int dayIndex);
    void UpdateRewardContent(int dayIndex);
    void SetChest(int dayIndex);

    engine::TextLabel* dayTitleText = nullptr;
    RewardDrawerHolder* rewardDrawerHolder = nullptr;
    engine::SceneObject* todayFrame = nullptr;
    engine::SceneObject* giftHolder = nullptr;
    engine::Image* topChestImage = nullptr;
    engine::Image* bottomChestImage = nullptr;
    engine::SceneObject* rewardContent = nullptr;
    engine::SceneObject* clearBackground = nullptr;
};

}  // namespace game
