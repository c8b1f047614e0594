#pragma once

#include "game/meta/pass/premium_pass_params.h"
#include "game/meta/popups/notices/notice_popups.h"
#include "game/ui/rewards/reward_chest_popup.h"

namespace engine {
class Button;
class TextLabel;
}  // namespace engine

namespace game {

class ContinueMoveBadge;
class TickAnimTimerHolder;

// The usual maximum of lives beside that of the premium track.
class PremiumPassMaxHeartPicture final : public engine::Component {
public:
    // The same in words.
    static std::string Description();

    void Init();
    void Describe(engine::Fields& fields) override;

private:
    engine::TextLabel* defaultHeartCount = nullptr;
    engine::TextLabel* premiumMaxHeartCount = nullptr;
};

// The moves that an activation brings when it is offered as a continue.
struct PremiumPassMoveBadge {
    void SetBadge(bool isContinue) const;
    void Describe(engine::Fields& fields);

    engine::SceneObject* goBadge = nullptr;
    ContinueMoveBadge* continueMoveBadge = nullptr;
};

// Offers the premium track, and answers true when it was activated.
class PremiumPassPurchasePopup final : public ui::BasePopupHandler {
public:
    static constexpr const char* Name = "PremiumPassPurchasePopup";
    struct Param {
        PremiumPassBuyPlaceType buyPlaceType = PremiumPassBuyPlaceType::MainPopup;
        bool isContinue = false;
    };

    PremiumPassPurchasePopup() : BasePopupHandler(Name) {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void Describe(engine::Fields& fields) override;

private:
    void SetContents();
    void OnClickBuy() const;
    static engine::Task<> ClickBuy(PremiumPassBuyPlaceType place);

    PremiumPassMaxHeartPicture* picture = nullptr;
    TickAnimTimerHolder* popupTimer = nullptr;
    engine::TextLabel* title = nullptr;
    engine::TextLabel* description = nullptr;
    engine::TextLabel* heartDescription = nullptr;
    engine::TextLabel* priceText = nullptr;
    engine::Button* buyButton = nullptr;
    PremiumPassMoveBadge badge;
    Param cachedParam;
};

// It is opened with whether the activation was a continue.
class PremiumPassPurchaseSuccessPopup final : public BuySuccessPopup {
public:
    static constexpr const char* Name = "PremiumPassPurchaseSuccessPopup";

    PremiumPassPurchaseSuccessPopup() : BuySuccessPopup(Name) {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void Describe(engine::Fields& fields) override;

private:
    PremiumPassMoveBadge badge;
};

class PremiumPassSpecialRewardPopup final : public RewardChestPopup {
public:
    static constexpr const char* Name = "PremiumPassSpecialRewardPopup";
};

}  // namespace game
