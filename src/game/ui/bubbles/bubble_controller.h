#pragma once

#include "engine/scene/handle.h"
#include "engine/scene/layout_rect.h"
#include "game/ui/bubbles/bubble.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

enum class BubbleEntrance { AtOnce, Growing };

// Where a bubble stands and how long.
struct BubblePlacement {
    engine::Handle<BubbleRequester> requester = {};
    float distanceYFromRequester = 0;
    HorizontalBubbleType horizontalBubbleType = HorizontalBubbleType::Center;
    VerticalBubbleType verticalBubbleType = VerticalBubbleType::Auto;
    // For Custom: fractions of the body, see Bubble::SetBody.
    engine::Vec2 anchorPosRatio = {};
    // For Auto: the bubble goes below its requester rather than over this one's upper edge.
    engine::Handle<engine::LayoutRect> areaToCompare = {};
    // It also closes by itself, after three seconds.
    bool hasDuration = false;
    // 1 for rewards and 0.8 for a text, unless given.
    std::optional<float> scale = {};
};

// Describes a bubble to the BubbleHelper:
//
//     BubbleHelper::Instance().ShowRewardBubble({rewards, {.requester = chest, .distanceYFromRequester =
//     40}});
class BubbleController {
public:
    virtual ~BubbleController() = default;

    const BubblePlacement& Placement() const { return placement; }
    void SetRequester(BubbleRequester& requester) { placement.requester = requester; }
    // From the pool, under the requester, which has to exist.
    Bubble& CreateBubble(BubbleEntrance entrance = BubbleEntrance::AtOnce) const;

protected:
    // Where the tails of a kind of bubble point, in fractions of its body.
    struct TailRatios {
        float left, right, belowBody;
    };

    BubbleController(BubblePlacement placement, TailRatios ratios)
        : placement(std::move(placement)), ratios(ratios) {}
    BubbleController(const BubbleController&) = default;
    BubbleController& operator=(const BubbleController&) = default;

    virtual std::string TemplateName() const = 0;
    virtual void SetView(Bubble& bubble) const = 0;

    BubblePlacement placement;

private:
    float Scale() const { return placement.scale.value_or(1); }
    VerticalBubbleType GetVerticalType(const Bubble& bubble) const;
    engine::Vec2 GetAnchorPosRatio(VerticalBubbleType verticalType) const;

    TailRatios ratios;
};

class RewardBubbleController final : public BubbleController {
public:
    RewardBubbleController(std::vector<RewardInfo> rewardInfos, BubblePlacement placement = {});

    const std::vector<RewardInfo>& RewardInfos() const { return rewardInfos; }
    bool NeedToTwoLine() const { return rewardInfos.size() > 5; }

private:
    std::string TemplateName() const override { return "RewardBubble"; }
    void SetView(Bubble& bubble) const override;

    std::vector<RewardInfo> rewardInfos;
};

class TwoLineRewardBubbleController final : public BubbleController {
public:
    // Coins and the boosters to start with above, tools and unlimited lives below; anything else is left out.
    explicit TwoLineRewardBubbleController(const RewardBubbleController& oneLine);
    // So many above, and the rest below.
    TwoLineRewardBubbleController(const RewardBubbleController& oneLine, int firstRowCount);

private:
    explicit TwoLineRewardBubbleController(BubblePlacement placement);
    std::string TemplateName() const override;
    void SetView(Bubble& bubble) const override;

    std::vector<RewardInfo> firstRowRewardInfos, secondRowRewardInfos;
};

class TextBubbleController final : public BubbleController {
public:
    TextBubbleController(std::string description, BubblePlacement placement,
                         std::string templateName = "TextBubble");

private:
    std::string TemplateName() const override { return templateName; }
    void SetView(Bubble& bubble) const override;

    std::string description, templateName;
};

}  // namespace game
