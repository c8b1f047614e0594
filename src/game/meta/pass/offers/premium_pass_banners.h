#pragma once

#include "game/meta/pass/premium_pass_params.h"
#include "game/meta/shop/banners/base_popup_bottom_banner_handler.h"
#include "game/meta/shop/banners/popup_bundle_banner.h"
#include "ui/popup/base_popup_handler.h"

namespace game {

class PremiumPassMaxHeartPicture;

// Offers the premium track below a popup, which steps aside for the offer. Its button does not go to the
// strip, for no store is called.
class PremiumPassPopupBanner : public PopupTimerBundleBanner {
public:
    std::string BundleId() const final;
    void OnPurchaseSuccess() final {}

private:
    void SetDefaultButton() final;
    void OnClickBuy() const;
    // It outlives the banner, and does nothing unless the banner's popup is on top.
    virtual engine::Task<> Buy() const = 0;
};

// An activation also buys the moves. What follows it is shown at home.
class PremiumPassContinuePopupBanner final : public PremiumPassPopupBanner {
public:
    bool CanShow() const override;
    bool GiveContinueMove() const override { return true; }

private:
    engine::Task<> Buy() const override;
};

class PremiumPassHeartStorePopupBanner final : public PremiumPassPopupBanner {
public:
    bool CanShow() const override;
    bool GiveContinueMove() const override { return false; }
    void Setup() override;

    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> Buy() const override;
    static engine::Task<> ProcessAfterBuy(PremiumPassPopupCloseParam closeParam,
                                          engine::Handle<ui::BasePopupHandler> heartStore);

    engine::TextLabel* heartDescription = nullptr;
    PremiumPassMaxHeartPicture* picture = nullptr;
};

// The heart store's strip. Its one banner takes its taps itself.
class HeartStorePopupBottomBannerHandler final : public BasePopupBottomBannerHandler {
    engine::Task<> ButtonAction(std::string) override { return {}; }
};

}  // namespace game
