#pragma once

#include "game/meta/events/core/quest_button.h"

namespace game {

// The treats' icon on the home: the current bowl, and how many steps wait to be claimed.
class VuzezAriroBanner final : public QuestButton {
public:
    static constexpr const char* CompleteBGName = "bg_btn_complete_VuzezAriro";
    static constexpr const char* NormalBGName = "btn_mainiconbg_VuzezAriro";

    CollectEventController& TargetEvent() const override;
    int Priority() const override { return 4; }
    bool CanShow() const override;
    void Initialize() override { Redraw(); }
    // A player who never opens the popup still moves up the ladder.
    void UnInitialize() override;
    engine::Task<ui::AnyValue> ShowPopup() override;

    void Describe(engine::Fields& fields) override;

private:
    void InitGainIcon(int count) override;
    void SetAlert() override;
    void SetSprite() override;

    engine::Image* bgImage = nullptr;
    engine::Image* bowlImage = nullptr;
    engine::SceneObject* goRewardCountBadge = nullptr;
    engine::TextLabel* badgeCount = nullptr;
};

}  // namespace game
