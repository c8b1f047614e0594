#pragma once

#include "game/meta/home/flow/base_checkable_popup.h"

// The checks that belong to no larger feature. The others stand in their features' folders.
namespace game {

class DailyGiftPopupCheck final : public BaseCheckablePopup {
public:
    std::string PopupName() const override { return "DailyGiftPopup"; }
    bool CanShow() const override;
};

// Asks whether the player enjoys the game, and then for a rating or for his feedback.
class RateUsPopupCheck final : public BaseCheckablePopup {
public:
    std::string PopupName() const override { return "HavingFunPopup"; }
    bool CanShow() const override;
    engine::Task<ResultsOfFlow> ProcessAfterClosePopup(ui::AnyValue closeParam) override;
};

// When the player comes home from the last level that there is.
class ComingSoonPopupCheck final : public BaseCheckablePopup {
public:
    std::string PopupName() const override { return "ComingSoonPopup"; }
    bool CanShow() const override;
};

// These two stand in no list: nothing opens their popups so far.
class UpdatePopupCheck final : public BaseCheckablePopup {
public:
    std::string PopupName() const override { return "UpdatePopup"; }
    bool CanShow() const override;
};

class WelcomeBackPopupCheck final : public BaseCheckablePopup {
public:
    std::string PopupName() const override { return "WelcomeBackPopup"; }
    bool CanShow() const override;
};

}  // namespace game
