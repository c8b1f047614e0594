#pragma once

#include "engine/scene/component.h"

#include <string>

namespace engine {
class Button;
class Image;
class LayoutRect;
class TextLabel;
}  // namespace engine

namespace game {

class BundleDataModel_HardLevel;
class ContinueMoveBadge;
class StoreItem;

// One offer at the bottom of a popup. A tap on its price goes to the strip above it, which buys.
class PopupBundleBanner : public engine::Component {
public:
    virtual std::string BundleId() const = 0;
    virtual bool CanShow() const = 0;
    // It tells of the moves that a purchase brings in the continue popup.
    virtual bool GiveContinueMove() const = 0;
    // Just before the grant.
    virtual void OnPurchaseSuccess() = 0;
    // "banner_lucky": its place in the logs.
    std::string Where() const;

    // For a bundle that is on sale.
    virtual void Setup();
    virtual void Release() {}

    void WhenCreated() override { SetDefaultButton(); }
    void Describe(engine::Fields& fields) override;

protected:
    // Adds the handler of the buy button.
    virtual void SetDefaultButton();

    engine::Button* buyButton = nullptr;
    StoreItem* storeItemBundle = nullptr;
    ContinueMoveBadge* continueMoveBadge = nullptr;  // optional
};

class PopupHardLevelBundleBanner : public PopupBundleBanner {
public:
    std::string BundleId() const override;
    bool CanShow() const override;
    bool GiveContinueMove() const override { return false; }
    void OnPurchaseSuccess() override;

protected:
    virtual BundleDataModel_HardLevel& Manager() const;
};

class PopupSuperHardLevelBundleBanner final : public PopupHardLevelBundleBanner {
public:
    std::string BundleId() const override;

private:
    BundleDataModel_HardLevel& Manager() const override;
};

// One that counts down. When its time is over it stays, grey, and answers a tap with a notice.
class PopupTimerBundleBanner : public PopupBundleBanner {
public:
    void Setup() override;
    void Release() override;

    void Describe(engine::Fields& fields) override;

private:
    enum class Offer { Live, Finished };

    void SetButton(Offer offer);
    void ShowExpiredNotice() const;

    engine::Image* buyButtonBg = nullptr;
    engine::TextLabel* buyButtonText = nullptr;
    engine::LayoutRect* rectTransform = nullptr;
};

class PopupLuckyBundleBanner final : public PopupTimerBundleBanner {
public:
    std::string BundleId() const override;
    bool CanShow() const override;
    bool GiveContinueMove() const override { return true; }
    void OnPurchaseSuccess() override;
};

}  // namespace game
