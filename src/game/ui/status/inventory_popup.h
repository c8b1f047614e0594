#pragma once

#include "game/board/match/booster_type.h"
#include "game/ui/status/gain/gain_button.h"
#include "ui/popup/base_popup_handler.h"

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace game {

// How far the player has come, and the boosters that he owns.
class InventoryPopup final : public ui::BasePopupHandler {
public:
    static constexpr const char* Name = "InventoryPopup";

    InventoryPopup() : BasePopupHandler(Name) {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::TextLabel* levelText = nullptr;
    engine::TextLabel* averageStarText = nullptr;  // shows their sum
};

// The row of one booster.
class InventoryPopupItem final : public engine::Component {
public:
    void WhenStarted() override;
    void WhenEnabled() override;
    void Describe(engine::Fields& fields) override;

private:
    BoosterType type = BoosterType::ROCKET;
    engine::Image* itemImage = nullptr;
    engine::TextLabel* countText = nullptr;
};

class InventoryPopupButton final : public GainButton {
public:
    InventoryPopupButton();

    static void OnClickInventory();
    static bool IsValidGainUI(const RewardInfo& rewardInfo);
    // Into the wallet, which it saves.
    void GainItem(const RewardInfo& rewardInfo) override;

    void Describe(engine::Fields& fields) override;
};

}  // namespace game
