#pragma once

#include "game/meta/economy/screens/daily_gift_item.h"
#include "ui/popup/base_popup_handler.h"

namespace game {

// Shows the seven days and opens today's chest; there is no way out but to claim it. It closes with a
// RewardParam, which whoever opened it hands to RewardManager.
class DailyGiftPopup final : public ui::BasePopupHandler {
public:
    static constexpr const char* Name = "DailyGiftPopup";

    DailyGiftPopup() : BasePopupHandler(Name) {}

    static DailyGiftItemStatus GetDayStatus(int position, int dayIndex);
    void OnClickClaim();

    void Show() override;
    void Describe(engine::Fields& fields) override;

private:
    std::string PopupInSFX() const override { return "reward_appear"; }
    bool CanEscape() const override;

    void UpdateItems();
    static engine::Task<> Claim(engine::Handle<DailyGiftPopup> popup);

    engine::SceneObject* panel = nullptr;
    bool isClaiming = false;
};

}  // namespace game
