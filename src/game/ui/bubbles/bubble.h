#pragma once

#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"
#include "game/meta/economy/rewards/reward_info.h"

#include <string>
#include <vector>

namespace engine {
class Image;
class LayoutRect;
class TextLabel;
}  // namespace engine

namespace game {

class RewardDrawerHolderBubble;

// Where the tail stands under the body. Custom takes the controller's own fractions.
enum class HorizontalBubbleType { Custom, Center, Left, Right };
// Where the body stands, seen from its requester. Auto is Top unless there is no room.
enum class VerticalBubbleType { Auto, Bottom, Top };

// Marks what a bubble belongs to. A press on its collider, which it makes from its rectangle if it has none,
// closes that bubble for good.
class BubbleRequester final : public engine::Component {
public:
    static constexpr const char* BubbleRequesterLayerName = "BubbleRequester";

    void WhenStarted() override;
};

// A speech bubble: a body, and a tail that points at the bubble's own position.
class Bubble : public engine::Component {
public:
    // Onto the requester, and in front of every popup.
    void Init(const BubbleRequester& requester);
    // Pivot and anchor are the same fractions of the body: of a point outside it, where the tail points.
    void SetBody(float distanceY, engine::Vec2 pivot, VerticalBubbleType verticalType);
    virtual void SetTail(engine::Vec2 anchor, VerticalBubbleType verticalType) = 0;

    float BodyHeight() const;
    float TailHeight() const;

    void Describe(engine::Fields& fields) override;

protected:
    engine::SceneObject& Tail() const;
    void PlaceTail(engine::Vec2 anchor, float offsetY);
    // For tails that have a picture for each way.
    void ChooseTailSprite(VerticalBubbleType verticalType);
    // As wide as the widest of them.
    void FitAround(std::initializer_list<const RewardDrawerHolderBubble*> rows);

private:
    void SetFrontLayer();

    engine::Canvas* canvas = nullptr;
    engine::LayoutRect* bodyRectTf = nullptr;
    engine::LayoutRect* tailRectTf = nullptr;
};

class RewardBubble final : public Bubble {
public:
    void SetView(const std::vector<RewardInfo>& rewardInfos);
    void SetTail(engine::Vec2 anchor, VerticalBubbleType verticalType) override;

    void Describe(engine::Fields& fields) override;

private:
    RewardDrawerHolderBubble* rewardsHolder = nullptr;
};

class RewardBubbleTwoLines final : public Bubble {
public:
    void SetView(const std::vector<RewardInfo>& firstRowRewardInfos,
                 const std::vector<RewardInfo>& secondRowRewardInfos);
    void SetTail(engine::Vec2 anchor, VerticalBubbleType verticalType) override;

    void Describe(engine::Fields& fields) override;

private:
    RewardDrawerHolderBubble* firstRowRewardsHolder = nullptr;
    RewardDrawerHolderBubble* secondRowRewardsHolder = nullptr;
};

class TextBubble final : public Bubble {
public:
    void SetView(std::string description);
    void SetTail(engine::Vec2 anchor, VerticalBubbleType verticalType) override;

    void Describe(engine::Fields& fields) override;

private:
    engine::TextLabel* descriptionText = nullptr;
};

}  // namespace game
