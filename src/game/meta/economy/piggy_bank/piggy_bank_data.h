#pragma once

#include "game/meta/economy/progress_type.h"

#include <string>

namespace game {

// The piggy bank as the preferences keep it. Each change is saved.
class PiggyBankData final : public ICollectProgress {
public:
    static constexpr int FullCoin = 4000;

    static std::string CoinKey(ProgressType type);
    int GetCoin(ProgressType type) const;
    // All but Delta stay between 0 and FullCoin.
    void SetCoin(ProgressType type, int coin);

    int DeltaCount() const override { return GetCoin(ProgressType::Delta); }
    int TotalCount() const override { return GetCoin(ProgressType::Total); }
    int IconCount() const override { return GetCoin(ProgressType::Icon); }
    int PopupCount() const override { return GetCoin(ProgressType::Popup); }

    void UpdateProgress(int deltaCount) override;
    // The icon, or the popup, has shown all.
    void UpdateIconProgress();
    void UpdatePopupProgress() override { SetCoin(ProgressType::Popup, TotalCount()); }
    // Empty, and ready to be announced as full again.
    void Reset();
    void SetMaxForCheat();

    bool HasShownOpenPopup() const;
    void SetHasShownOpenPopup(bool hasShown);
    bool HasShownFullPopup() const;
    void SetHasShownFullPopup(bool hasShown);
};

}  // namespace game
