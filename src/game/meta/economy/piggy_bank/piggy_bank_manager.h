#pragma once

#include "foundation/diagnostics/singleton.h"
#include "game/meta/economy/contents_to_visit_play_page_to_open_first.h"
#include "game/meta/economy/piggy_bank/piggy_bank_data.h"

namespace game {

class ShopItem;

// The piggy bank fills as levels are cleared, and can be taken once it is half full.
class PiggyBankManager final : public IContentsToVisitPlayPageToOpenFirst,
                               public foundation::Singleton<PiggyBankManager> {
public:
    enum class Status { CannotBuy, CanBuy, Full };

    static constexpr int FullCoin = PiggyBankData::FullCoin;
    static constexpr int CoinToStartBuy = 2000;
    // Shown when so many levels are cleared; it collects from the next one on.
    static constexpr int AvailableLevel = 12;
    static constexpr const char* ShopId = "piggybank";
    static constexpr const char* Where = "iap_piggybank";

    PiggyBankData& Data() { return data; }
    game::ShopItem* ShopItem() const;

    bool CanShow() const;
    bool CanCollect() const;
    bool HasEverOpened() const override;
    bool CanBuy() const { return TotalProgressStatus() != Status::CannotBuy; }

    int GetCoinCount(ProgressType type) const { return data.GetCoin(type); }
    Status GetStatus(ProgressType type) const;
    Status TotalProgressStatus() const { return GetStatus(ProgressType::Total); }
    Status IconProgressStatus() const { return GetStatus(ProgressType::Icon); }
    Status PopupProgressStatus() const { return GetStatus(ProgressType::Popup); }

    // After a cleared level: five times its reward.
    void AddCoin(int clearReward);
    // After its coins were given.
    void Reset();
    // As if icon and popup had shown it.
    void WritePiggyCoin(int coin);
    void SetMaxForCheat() { data.SetMaxForCheat(); }

    // The icon catches up with the total, the popup with the icon.
    bool CanAnimIcon() const { return LagsBehind(ProgressType::Icon, ProgressType::Total); }
    bool CanAnimPopupGauge() const { return LagsBehind(ProgressType::Popup, ProgressType::Icon); }
    void AddCoinInIcon() { data.UpdateIconProgress(); }
    void AddCoinInPopup() { data.UpdatePopupProgress(); }

    bool IsUnlockPopup() const { return CanShow() && data.TotalCount() == 0; }
    bool CanExposeOpenPopup() const { return CanShow() && !HasShownOpenPopup(); }
    bool CanExposeFullPopup() const;
    bool HasShownOpenPopup() const { return data.HasShownOpenPopup(); }
    bool HasShowFullPopup() const { return data.HasShownFullPopup(); }
    void OnShownOpenPopup();
    void OnExposeFullPopup();

private:
    bool LagsBehind(ProgressType shown, ProgressType ahead) const;

    PiggyBankData data;
};

}  // namespace game
