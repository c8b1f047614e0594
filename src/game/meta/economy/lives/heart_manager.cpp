#include "game/meta/economy/lives/heart_manager.h"

#include "engine/core/clock.h"
#include "engine/core/console.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/extensions/date_text.h"
#include "game/board/setup/define.h"
#include "game/board/setup/game_parameters_manager.h"
#include "game/board/setup/tillward_where.h"
#include "game/board/storage/prefs_helper.h"
#include "game/meta/economy/alarm_manager.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/lives/inbox_system.h"
#include "game/meta/economy/server_timers.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/play/play_page.h"
#include "platform/analytics/common_log/tillward_logger.h"
#include "platform/notifications/alarm.h"
#include "platform/time/server_time_manager.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {
namespace {

using engine::Preferences;
using foundation::ToExactString;

constexpr const char* hasCheckedHeartZeroKey = "HasCheckedHeartZero";
constexpr std::chrono::minutes chargeTime(HeartManager::HeartChargeMinute);

// A count that the wallet takes for infinite, as it does a negative one, is never refilled.
int HeartsInWallet() {
    const int count = Wallet::GetItemCount(ItemId::Heart);
    return IsInfiniteCount(count) ? HeartManager::Instance().MaxHeart() : count;
}

void SetHeartTimer(engine::Moment end) {
    ServerTimers::Set(HeartManager::TimerHeartKey, end);
    DataSyncHelper::UploadHeartData();
}

void LogHearts(const std::string& text) {
    engine::Console::Write(engine::ConsoleEntry::Log, "<color=white>" + text + "</color>");
}

}  // namespace

engine::Moment HeartManager::StandardTime() {
    return platform::ServerTimeManager::GetUtcCurrentServerTime();
}

// -- refilling

int HeartManager::GetHeart() {
    if (!Wallet::IsValid()) return HeartsInWallet();
    if (!GetHeartTimer()) {
        SetUpFirstTimerAtInstallation();
        hasCheckedWallet = false;
        return MaxHeart();
    }
    if (!hasCheckedWallet) CheckInfiniteHeartInWallet();
    return HeartsInWallet() + DueLives();
}

int HeartManager::DueLives() {
    const int missing = MaxHeart() - HeartsInWallet();
    const TimerPtr timer = GetHeartTimer();
    if (missing <= 0 || !timer || !timer->IsDone()) return 0;
    return static_cast<int>(std::min<int64_t>(missing, 1 - timer->Span() / chargeTime));
}

void HeartManager::SetUpFirstTimerAtInstallation() {
    LogHearts("SetUpFirstTimerAtInstallation");
    const Preferences::Batch oneWrite;
    SetHeartTimer(StandardTime());
    SetMaxHeartStatus("game_start");
}

void HeartManager::Refill() {
    // Without a wallet the timer would run on for lives that nobody gets.
    const int due = Wallet::IsValid() ? GetHeart() - HeartsInWallet() : 0;
    if (due <= 0) return;
    const engine::Moment dueTime = GetHeartTimer()->End();
    LogHearts("Timer Charged: " + ToExactString(dueTime.ToLocal()) + ", " +
              ToExactString(engine::Clock::Now()));
    const Preferences::Batch oneWrite;
    // From the old end, so that no time of an absence is lost.
    if (HeartsInWallet() + due < MaxHeart()) SetHeartTimer(dueTime + due * chargeTime);
    Wallet::Gain(ItemId::Heart, due, TimerHeartKey);
    Wallet::Save();
    LogHelper::SendEarnLog(ItemId::Heart, due, TillwardWhere::MainScene);
}

engine::Moment HeartManager::GetHeartFullTime() {
    const bool isFull = IsFull();
    const TimerPtr timer = GetHeartTimer();
    if (isFull || !timer) return {};
    return timer->End() + (MaxHeart() - HeartsInWallet() - 1) * chargeTime;
}

HeartManager::TimerPtr HeartManager::GetHeartTimer() {
    const TimerPtr timer = ServerTimers::Get(TimerHeartKey);
    // No life takes longer: an earlier version has set the timer by a wrong clock.
    if (timer && timer->Span() > chargeTime) SetHeartTimer(StandardTime() + chargeTime);
    return timer;
}

// -- using and adding

void HeartManager::UseHeart(int useCount, const std::string& where) {
    // A level that is only being tried out costs nothing.
    if (Define::IsTesting() && PlayPage::Instance() && PlayPage::Instance()->IsFromEdit()) return;
    if (!Wallet::IsValid() || IsInfiniteHeart()) return;
    const Preferences::Batch oneWrite;
    Refill();
    const int lives = GetHeart();
    // Minutes that waited in the wallet have only now become time.
    if (IsInfiniteHeart()) return;
    if (lives == MaxHeart()) SetHeartTimer(StandardTime() + chargeTime);
    const int used = std::min(useCount, lives);
    if (used > 0) {
        Wallet::Use(ItemId::Heart, used, where);
        Wallet::Save();
        LogHelper::SendUseLog(ItemId::Heart, used, where);
        foundation::Debugger::Verbose(fmt::format("<color=white>UseHeart: {}, {}</color>", HeartsInWallet(),
                                                  GetHeartTimer()->DestTimeString()));
    }
    if (GetHeart() == 0) SendHeartZeroLog();
    if (useCount > used) InboxSystem::GetRidOfMainFromFirst(useCount - used);
}

void HeartManager::AddHeart(int amount, const std::string& where) {
    const Preferences::Batch oneWrite;
    Refill();
    const int room = MaxHeart() - GetHeart();
    const int added = std::min(std::max(room, 0), amount);
    LogHearts(fmt::format("AddHeart: {}, addableCount: {}, realAddCount: {}", amount, room, added));
    if (added > 0) {
        Wallet::Gain(ItemId::Heart, added, where);
        Wallet::Save();
    }
    if (amount > added) InboxSystem::AddHeartMail(amount - added, where);
}

void HeartManager::SetMaxHeartStatus(const std::string& where) {
    const int lives = HeartsInWallet();
    if (lives >= MaxHeart()) return;
    Wallet::Gain(ItemId::Heart, MaxHeart() - lives, where);
    Wallet::Save();
}

void HeartManager::ChangeMaxHeartValue(int maxHeart, const std::string& where) {
    customMaxHeart = maxHeart;
    userCustomMaxHeart = maxHeart != DefaultMaxHeart;
    UseExcess(where);
}

void HeartManager::UseExcess(const std::string& where) {
    if (const int lives = HeartsInWallet(); lives > MaxHeart())
        Wallet::Use(ItemId::Heart, lives - MaxHeart(), where);
}

void HeartManager::SendHeartZeroLog() {
    if (HasCheckedHeartZero()) return;
    LogHelper::SendCustomLog("Heartzero", {platform::commonlog::TillwardStage::StageName()});
    SetHasCheckedHeartZero(true);
}

bool HeartManager::HasCheckedHeartZero() {
    return PrefsHelper::GetBool(hasCheckedHeartZeroKey);
}

void HeartManager::SetHasCheckedHeartZero(bool checked) {
    PrefsHelper::SetBool(hasCheckedHeartZeroKey, checked);
}

// -- unlimited lives

bool HeartManager::IsInfiniteHeart() {
    const TimerPtr timer = GetInfiniteHeartTimer();
    return timer && !timer->IsDone();
}

HeartManager::TimerPtr HeartManager::GetInfiniteHeartTimer() {
    return ServerTimers::Get(TimerInfiniteHeartKey);
}

void HeartManager::AddInfiniteHeartTime(int addMinute) {
    const Preferences::Batch oneWrite;
    ServerTimers::AddMinutes(TimerInfiniteHeartKey, addMinute);
    SetMaxHeartStatus("infinite");
    DataSyncHelper::UploadHeartData();
}

void HeartManager::CheckInfiniteHeartInWallet() {
    if (const InventoryItem* const minutes = Wallet::Get(ItemId::InfiniteHeart))
        UseLeftInfiniteHeart(*minutes, minutes->count);
    // A restored count is minutes that were never turned into time, so it is treated like a gain.
    walletChanges = Wallet::ItemChangedCallback().Add(
        [this](const InventoryItem& item, int amount, ItemCount) { UseLeftInfiniteHeart(item, amount); });
    hasCheckedWallet = true;
}

void HeartManager::UseLeftInfiniteHeart(const InventoryItem& item, int amount) {
    if (item.id != ItemId::InfiniteHeart || amount < 1) return;
    // The stored wallet must not keep minutes that the stored timer has.
    const Preferences::Batch oneWrite;
    if (Wallet::Use(item.id, amount)) AddInfiniteHeartTime(amount);
    Wallet::Save();
}

// -- restoring and tools

void HeartManager::InitHeartTimer(engine::DateTime startTime, engine::DateTime destTime,
                                  platform::utility::Timer::UtcOffset offset) {
    ServerTimers::InitTimer(TimerHeartKey, startTime, destTime, offset);
}

void HeartManager::InitInfiniteHeartTimer(engine::DateTime startTime, engine::DateTime destTime,
                                          platform::utility::Timer::UtcOffset offset) {
    ServerTimers::InitTimer(TimerInfiniteHeartKey, startTime, destTime, offset);
}

void HeartManager::OnResetTime() {
    ServerTimers::Remove(TimerInfiniteHeartKey);
    SetHeartTimer(StandardTime() + chargeTime);
}

void HeartManager::RegisterAlarms() {
    if (!GameParametersManager::Instance().useHeartSystem || IsFull()) return;
    const engine::Moment fullTime = GetHeartFullTime();
    if (fullTime.IsZero()) return;
    platform::Alarm::Register("FullHearts", AlarmManager::Title,
                              "Your lives are full! ❤❤❤❤❤ Come and play now!", fullTime);
}

}  // namespace game
