#pragma once

#include "engine/core/listeners.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/economy/lives/heart_status_mediator.h"

#include <string>

namespace game {

struct InventoryItem;

// The player's lives: they are the wallet's item "heart", refill by the server's clock, and may be unlimited
// for a while. Those that don't fit go to the inbox.
class HeartManager final : public IHeartStatusMediator, public foundation::Singleton<HeartManager> {
public:
    static constexpr const char* TimerHeartKey = "TIMER_HEART";
    static constexpr const char* TimerInfiniteHeartKey = "TIMER_INFINITE_HEART";
    static constexpr int DefaultMaxHeart = 5;
    static constexpr int HeartChargeMinute = 30;

    static engine::Moment StandardTime();

    // With those that are due. The first call of an installation fills them all.
    int GetHeart() override;
    // Gives all that are due, in one step. Whoever shows the timer calls it once a second.
    void Refill() override;
    bool IsFull() override { return GetHeart() >= MaxHeart(); }
    bool CanUseHeart(int useCount) { return IsInfiniteHeart() || GetHeart() >= useCount; }
    // What the wallet lacks is taken from the inbox.
    void UseHeart(int useCount, const std::string& where);
    void AddHeart(int amount, const std::string& where);
    // Fills them up.
    void SetMaxHeartStatus(const std::string& where);
    // "Never" while they are full.
    engine::Moment GetHeartFullTime();
    // Ends when the next life comes; stays, done, while they are full.
    TimerPtr GetHeartTimer() override;

    int MaxHeart() const override { return userCustomMaxHeart ? customMaxHeart : DefaultMaxHeart; }
    // For this run. Lives above it are used; the caller saves the wallet.
    void ChangeMaxHeartValue(int maxHeart, const std::string& where);
    void ChangeMaxHeartValueToDefault(const std::string& where) {
        ChangeMaxHeartValue(DefaultMaxHeart, where);
    }
    void UpdateTimer() { UseExcess("Bonus max heart time over"); }

    bool IsInfiniteHeart() override;
    // Also fills the lives.
    void AddInfiniteHeartTime(int addMinute) override;
    TimerPtr GetInfiniteHeartTimer() override;

    // For restored progress.
    void InitHeartTimer(engine::DateTime startTime, engine::DateTime destTime,
                        platform::utility::Timer::UtcOffset offset);
    void InitInfiniteHeartTimer(engine::DateTime startTime, engine::DateTime destTime,
                                platform::utility::Timer::UtcOffset offset);
    // For the developers' time tool.
    void OnResetTime();
    void RegisterAlarms();

    // Once per install.
    static void SendHeartZeroLog();
    // Whether a use has ever left the player without lives.
    static bool HasCheckedHeartZero();
    static void SetHasCheckedHeartZero(bool checked);

private:
    void SetUpFirstTimerAtInstallation();
    int DueLives();
    void UseExcess(const std::string& where);
    void CheckInfiniteHeartInWallet();
    void UseLeftInfiniteHeart(const InventoryItem& item, int amount);

    int customMaxHeart = 0;
    bool userCustomMaxHeart = false;
    bool hasCheckedWallet = false;
    engine::Subscription walletChanges;
};

}  // namespace game
