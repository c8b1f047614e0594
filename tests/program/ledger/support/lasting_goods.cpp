/*
 * Notes what the game gains, loses and waits for by time, and measures what is left of it. Changes
 * in the wallet reach Note through a callback, other events through AskTeam and NoteAlone. Note
 * takes the oldest marker, puts its goods in the wallet and appends the event, which stays in the
 * list until Events hands it out. Markers have to be supplied beforehand: with none left, an event
 * goes without. Note doesn't save, so whoever calls it sees to it that the marker goes out with
 * the change.
 */
#include "support/lasting_goods.h"

#include "engine/core/preferences.h"
#include "engine/core/scope_guards.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/daily_gift/daily_gift_manager.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/rewards/reward_manager.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/social/team/chat/team_chat_ui.h"
#include "game/social/timers/timer_datasource.h"
#include "platform/time/client_time.h"

#include <algorithm>

#include <fmt/format.h>

namespace program::ledger {
namespace {

using namespace game;

double Seconds(engine::TimeSpan span) {
    return std::chrono::duration<double>(span).count();
}

// Whole days since the default DateTime, with the rest cut off: 36 hours give 1.
int64_t DayNumber(engine::DateTime time) {
    return (time - engine::DateTime()) / std::chrono::days(1);
}

// One number for both parts: period 3 and season 7 give 307. It stays unambiguous while the
// season's number is below 100.
int Season() {
    const PremiumPassUserData pass = PremiumPassHelper::LoadUserDataOnDataSync();
    return pass.playingPeriodNumber * 100 + pass.playingSeasonLocalNumber;
}

// Measured by the game's own time, which may be a guess, and not by the truth. An end that has
// passed gives 0, never less.
double SecondsTo(engine::Moment end) {
    return std::max(0.0, Seconds(end - HeartManager::StandardTime()));
}

double SecondsLeft(const ServerTimers::TimerPtr& timer) {
    return timer ? SecondsTo(timer->End()) : 0;
}

}  // namespace

LastingGoods::LastingGoods(std::function<engine::Moment()> truth) : truth(std::move(truth)) {
    // The callback holds this object's address, so the object must stay where it was made.
    walletChanges =
        Wallet::ItemChangedCallback().Add([this](const InventoryItem& item, int amount, ItemCount meaning) {
            // The marker's own gain in Note comes through here too. Without the flag it could be
            // taken for an event and use up another marker.
            if (meaning != ItemCount::Change || isMarking) return;
            const bool isTime =
                item.id == ItemId::InfiniteHeart || RewardInfo::IsInfiniteReadyBooster(item.id);
            // Time counts when it is gained and hearts when they are lost: 30 minutes give an
            // event of 30, a used heart one of -1, and a heart that comes back gives none.
            if (isTime && amount > 0) Note(item.id, amount);
            if (item.id == ItemId::Heart && amount < 0) Note(item.id, amount);
        });
}

void LastingGoods::Supply(const Json& more) {
    markers.insert(markers.end(), more.begin(), more.end());
}

// Records the true time, and whether the phone had only a guess then, so that a reader of the
// event can allow for its error.
void LastingGoods::Note(const std::string& what, int amount) {
    Json event{{"what", what},
               {"amount", amount},
               {"at", Seconds(truth() - engine::Moment())},
               {"by guess", !platform::ClientTime::GetTrustedTime()}};
    if (!markers.empty()) {
        event["marker"] = markers.front();
        markers.pop_front();
        const engine::RaisedFlag marking(isMarking);
        Wallet::Gain(event["marker"].at("item"), event["marker"].at("count"), "ledger");
    }
    events.push_back(std::move(event));
}

// Notes nothing itself, and neither does LoseLife: both leave that to the callback on the wallet,
// and a Note here would come on top of it.
void LastingGoods::Gain(const std::string& item, int minutes) {
    RewardManager::GiveReward(TillwardStatus::EARN, item, minutes, "ledger", RewardType::TIME,
                              RewardSave::Now);
}

void LastingGoods::LoseLife() {
    HeartManager::Instance().UseHeart(1, "playscene");
}

void LastingGoods::AskTeam() {
    const platform::TimerType wait = TimerTypeImpl::TeamRequestHeartCooltime.type;
    if (platform::TimerManager::Instance().IsRunning(wait)) return;
    // Starting the wait changes no goods, so it is noted by hand below. The batch keeps the timer,
    // the upload and the marker in one write.
    const engine::Preferences::Batch oneWrite;
    platform::TimerManager::Instance().AddTimer(wait, troupel::TeamChatUI::RequestHeartCoolTime);
    DataSyncHelper::UploadTeamData();
    Note(teamsWait, troupel::TeamChatUI::RequestHeartCoolTime);
    Wallet::Save();
}

void LastingGoods::NotePass() {
    if (!PremiumPassHelper::IsPremiumUser()) return;
    NoteAlone("pass");
    // The event just noted is the last one, because the marker's gain adds none of its own.
    events.back()["season"] = Season();
}

void LastingGoods::NoteAll() {
    // Lets Look note once more that the phone is ahead.
    isAhead = false;
    NoteAlone("all");
    events.back()["left"] = Left();
}

void LastingGoods::NoteAlone(const std::string& what) {
    const engine::Preferences::Batch oneWrite;
    Note(what, 0);
    Wallet::Save();
}

// Time is listed under the same names that Note uses for its events, so that the two can be
// matched. What has no timer counts as 0 seconds.
LastingGoods::Json LastingGoods::Left() {
    HeartManager& hearts = HeartManager::Instance();
    Json seconds{{ItemId::InfiniteHeart, SecondsLeft(hearts.GetInfiniteHeartTimer())},
                 {teamsWait, SecondsTo(platform::TimerManager::Instance().GetEndTime(
                                 TimerTypeImpl::TeamRequestHeartCooltime.type))}};
    for (const ReadyBoosterInfo& booster : BoosterData::ReadyBoosterInfoValues())
        seconds[BoosterData::GetBoosterInfinityItemId(booster.boosterType)] =
            SecondsLeft(BoosterData::GetInfiniteBoosterTimer(booster.boosterType));
    return {{"seconds", seconds},
            {"lives", hearts.GetHeart()},
            {"most lives", hearts.MaxHeart()},
            {"next life", SecondsLeft(hearts.GetHeartTimer())}};
}

LastingGoods::Json LastingGoods::Look() {
    const bool knowsTime = platform::ClientTime::GetTrustedTime().has_value();
    const double error = Seconds(HeartManager::StandardTime() - truth());
    // From then on lives may have come early.
    if (!knowsTime && error > 10 && !std::exchange(isAhead, true)) NoteAlone("ahead");
    return {{"now", Seconds(truth() - engine::Moment())},
            {"left", Left()},
            {"knows the time", knowsTime},
            {"error", error},
            {"gift day", DayNumber(DailyGiftManager::LastGainGift())},
            {"today", DayNumber(truth().ToLocal())},
            {"season", Season()},
            {"has pass", PremiumPassHelper::IsPremiumUser()}};
}

}  // namespace program::ledger
