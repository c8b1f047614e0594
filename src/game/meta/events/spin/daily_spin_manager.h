#pragma once

#include "engine/core/random.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/events/spin/daily_spin_data.h"
#include "game/meta/events/spin/daily_spin_reward_info.h"
#include "game/meta/home/progress/contents_open_helper.h"

#include <array>

namespace game {

// The prize wheel: six spins a day, the first one free. A spin is drawn, logged, paid, and granted when the
// player claims it.
class DailySpinManager final : public IContentsToVisitPlayPageToOpenFirst,
                               public foundation::Singleton<DailySpinManager> {
public:
    static constexpr int MaxPieCount = 8;
    static constexpr int MaxSpinIndex = DailySpinData::SpinsADay - 1;
    static constexpr int AvailableLevel = 27;

    // In the order of the wheel.
    using Table = std::array<DailySpinRewardInfo, MaxPieCount>;
    struct Pick {
        int index;
        DailySpinRewardInfo slot;
    };

    DailySpinManager();

    DailySpinData Data() const { return {}; }
    int SpinIndex() const { return Data().SpinIndex(); }

    bool IsAvailableLevel() const;
    bool IsDailySpinExhausted() const { return SpinIndex() > MaxSpinIndex; }
    bool CanShow() const;
    bool HasEverOpened() const override;
    // The home asks neither: the spin is not offered so far.
    bool CanShowIcon() const { return CanShow() && HasEverOpened(); }
    bool CanExposeUnlockPopup() const { return CanShowIcon() && !Data().HasShownUnlockPopup(); }
    void OnExposeUnlockPopup();
    void CheckFirstOpenToday() { Data().SetHasShownSpinPopupToday(true); }

    bool NeedReset() const;
    void CheckAndResetEvents();

    // -- the next spin

    const Table& CurrentTable() const;
    // The rarest first.
    std::vector<Pick> CurrentTableOrderByProb() const;
    int CurrentCost() const;
    // Before a paid wheel is shown.
    void SetCostReward();
    // An index of -1 leaves none out.
    Pick PickRewardRandomly(int exceptRewardIndex, engine::Random& random = engine::Random::Shared()) const;
    // The caller has seen to the coins. The prize is owed from here on, so a stop before the claim keeps it.
    void SpendSpin(const DailySpinRewardInfo& prize);
    void GetReward(const std::vector<RewardInfo>& rewards);

    void SendLogWhenSpin(const DailySpinRewardInfo& slot) const;
    void SendLogWhenExit() const { SendLog(LogKind::Exit); }

private:
    enum class LogKind { Exit = 0, Spin = 1 };

    void SendLog(LogKind kind, const std::string& itemIds = "", const std::string& counts = "") const;

    const Table FreeRewardsForPoor, FreeRewardsForRich;
    Table CostRewards;
};

}  // namespace game
