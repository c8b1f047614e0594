#pragma once

#include "engine/core/listeners.h"
#include "game/ui/status/gain/gain_button.h"

namespace engine {
class TextLabel;
}

namespace game {

// Shows how many lives wait in the inbox, and is where those fly to.
class InboxButtonHandler final : public GainButton {
public:
    InboxButtonHandler();

    static bool IsValidGainUI(const RewardInfo& rewardInfo);
    // One mail for a reward of lives, however many they are.
    void GainItem(const RewardInfo& rewardInfo) override;
    void OnSavedHeartCountChanged(int count);

    void WhenEnabled() override;
    void WhenDisabled() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* badgeRoot = nullptr;
    engine::TextLabel* badgeText = nullptr;
    engine::Subscription countChanges;
};

}  // namespace game
