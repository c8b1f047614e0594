#pragma once

#include "engine/scene/component.h"
#include "game/meta/economy/rewards/reward_info.h"

#include <optional>
#include <string>

namespace engine {
class Image;
class LayoutRect;
class TextLabel;
}  // namespace engine

namespace game {

// Shows one reward: its icon, and its amount ("x3", "1h 30m") beside it or on a ribbon.
class RewardDrawer : public engine::Component {
public:
    enum class TextType { ShowAllCount, NoTextWhenCount1, NoText };
    enum class RibbonType { None, OnlyTimerReward, All };
    enum class GlowType { None, Show };

    static constexpr float usualOffset = 15;

    // The icon is raised by the offset when the amount stands right under it. A reward of the type ETC is
    // kept and changes nothing.
    virtual void Init(const RewardInfo& rewardInfo, TextType textType, RibbonType ribbonType,
                      GlowType glowType, float offsetWhenCenter = usualOffset);
    void SetActive(bool isActive);
    // What is drawn, inside the drawer's own place in a layout.
    engine::SceneObject& CachedTransform() const;
    // None before the first Init.
    const std::optional<RewardInfo>& Reward() const { return reward; }

    static std::string GetCountString(const RewardInfo& rewardInfo, TextType textType);
    static std::string GetTimeString(const RewardInfo& rewardInfo, TextType textType);

    void Describe(engine::Fields& fields) override;

protected:
    static bool CanShowRibbon(const RewardInfo& rewardInfo, RibbonType ribbonType);
    static bool IsBottomCenter(const RewardInfo& rewardInfo, RibbonType ribbonType);

private:
    // A label, and what is shown and hidden with it.
    struct TextArea {
        engine::SceneObject* object = nullptr;
        engine::TextLabel* text = nullptr;
    };

    static std::string AmountOf(const RewardInfo& rewardInfo, TextType textType);
    void DrawSprite(const RewardInfo& rewardInfo);
    void SetTextArea(const RewardInfo& rewardInfo, TextType textType, RibbonType ribbonType);
    void SetTextAreaWithRibbon(const RewardInfo& rewardInfo, TextType textType);
    void SetTextAreaWithoutRibbon(const RewardInfo& rewardInfo, TextType textType, RibbonType ribbonType);
    void SetPos(const RewardInfo& rewardInfo, TextType textType, RibbonType ribbonType,
                float offsetWhenCenter);

    std::optional<RewardInfo> reward;
    engine::LayoutRect* root = nullptr;
    engine::Image* rewardImage = nullptr;
    engine::SceneObject* goGlow = nullptr;  // optional
    engine::SceneObject* goHeartInfinityMark = nullptr;
    engine::Image* ribbonBackImage = nullptr;
    engine::Image* ribbonFrontImage = nullptr;
    TextArea withInfinityMark, withoutInfinityMark;
    engine::SceneObject* goNoRibbon = nullptr;
    engine::TextLabel* textTopCenter = nullptr;
    engine::TextLabel* textBottomCenter = nullptr;
    engine::TextLabel* textBottomRight = nullptr;
};

}  // namespace game
