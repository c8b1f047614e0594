#pragma once

#include "game/meta/economy/boosters/booster_info.h"
#include "ui/popup/base_popup_handler.h"

#include <optional>

namespace engine {
class Button;
class Image;
class TextLabel;
}  // namespace engine

namespace game {

class TitleHolder;

// Presents one booster: as the gift of its level, or for sale. It is opened with a BoosterItemInfo, and
// answers whether the player has bought it.
class BoosterStoreUnlockPopup final : public ui::BasePopupHandler {
public:
    static constexpr const char* Name = "BoosterStoreUnlockPopup";
    static constexpr int GainAmount = 3;

    BoosterStoreUnlockPopup() : BasePopupHandler(Name) {}

    // None, and reported, for what has no price.
    static std::optional<int> GetBoosterPrice(BoosterType type);

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnWillLeave() override;
    ui::AnyValue DefaultCloseParam() const override { return false; }
    void OnClickCurtain() override {}
    void OnClickBuyBooster();
    void OnClickClaim();
    void OnClickQuit();
    void Describe(engine::Fields& fields) override;

private:
    void SetView(const BoosterItemInfo& info);
    void UpdateWhenFree();
    void UpdateWhenBuy();
    void ShowBooster(engine::Image& picture, engine::TextLabel& description) const;
    void TryToBuyBooster();
    void GainBooster(const std::string& itemId, int amount);
    engine::Task<> QuitPopup(bool hasBought);

    engine::SceneObject* goFree = nullptr;
    engine::Image* freeBoosterSprite = nullptr;
    engine::TextLabel* freeBoosterNameText = nullptr;
    engine::TextLabel* freeBoosterDescriptionText = nullptr;
    engine::SceneObject* goBuy = nullptr;
    engine::Image* buyBoosterSprite = nullptr;
    engine::Button* buyButton = nullptr;
    engine::TextLabel* buyButtonText = nullptr;
    engine::TextLabel* buyBoosterDescriptionText = nullptr;
    TitleHolder* title = nullptr;
    engine::Button* quitButton = nullptr;

    BoosterItemInfo boosterInfo;
    bool hasBarAbove = false;
};

}  // namespace game
