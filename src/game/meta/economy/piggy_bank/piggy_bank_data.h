#pragma once

#include "game/meta/economy/progress_type.h"

#include <string>

namespace game {

// The piggy bank as the preferences keep it. Each change is saved.
class PiggyBankData {
public:
    static constexpr int FullCoin = 4000;

    static std::string CoinKey(ProgressType type);
    int GetCoin(ProgressType type) const;
    // All but Delta stay between 0 and FullCoin.
    void SetCoin(ProgressType type, int coin);

    int DeltaCount() const { return GetCoin(ProgressType::Delta); }
    int TotalCount() const { return GetCoin(ProgressType::Total); }
    int IconCount() const { return GetCoin(ProgressType::Icon); }
    int PopupCount() const { return GetCoin(ProgressType::Popup); }

    void UpdateProgress(int deltaCount);
    // The icon, or the popup, has shown all.
    void UpdateIconProgress();
    void UpdatePopupProgress() { SetCoin(ProgressType::Popup, TotalCount()); }
    // Empty, and ready to be announced as full again.
    void Reset();
    void SetMaxForCheat();

    bool HasShownOpenPopup() const;
    void SetHasShownOpenPopup(bool hasShown);
    bool HasShownFullPopup() const;
    void SetHasShownFullPopup(bool hasShown);
};

}  // namespace game
