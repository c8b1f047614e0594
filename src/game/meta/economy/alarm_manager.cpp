#include "game/meta/economy/alarm_manager.h"

#include "engine/core/application.h"
#include "engine/core/clock.h"
#include "engine/core/preferences.h"
#include "engine/core/random.h"
#include "foundation/diagnostics/guard.h"
#include "game/board/setup/game_parameters_manager.h"
#include "game/meta/economy/daily_gift/daily_gift_manager.h"
#include "game/meta/economy/last_online_login.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/events/cake/zedo_zariz_manager.h"
#include "game/meta/events/rockets/zazovi_zarer_manager.h"
#include "game/meta/events/treats/vuzez_ariro_manager.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/social/race/devad_ovizu_helper.h"
#include "game/social/rush/dazezi_deda_helper.h"
#include "game/startup/splash_handler.h"
#include "game/ui/widgets/setting_manager.h"
#include "platform/notifications/alarm.h"
#include "platform/profile/profile.h"
#include "platform/time/time_helper.h"

#include <map>

#include <fmt/format.h>

namespace game {
namespace {

using platform::Alarm;

// By the day after the installation.
const std::map<int, const char*> InstallDayPush{{1, "Time to play the Glintberry!💖"},
                                                {2, "Zadar needs your help to beat levels!✨"},
                                                {3, "Come on! It's time to play Glintberry!🍭"},
                                                {5, "Tap,tap! Zadar waiting for you! 💖"},
                                                {7, "Need more fun? PLAY NOW!⭐"}};
// By the days of absence.
const std::map<int, const char*> ComeBackPush{{3, "This game is GLINT! Come back and see!🍬 ✨"},
                                              {7, "Zadar want to see you. Come back and Play!🐶 💖"}};
constexpr const char* dailyRewardSentences[] = {
    "Don't forget to claim your daily reward!🎁", "Your daily reward is ready! Come and get!🎁",
    "Play Glintberry, and get daily reward!🎁", "Don't miss out on your daily reward!🎁"};
constexpr const char* heartSentences[] = {"Your lives are full!", "Come and play now!"};

engine::DateTime DaysAhead(int days, int hour) {
    return engine::Clock::Now().Midnight() + std::chrono::days(days) + std::chrono::hours(hour);
}

// By the phone's clock. None for an event that the player hasn't reached, or that has no period.
std::optional<engine::DateTime> EndOf(const CollectEventController& event) {
    if (!event.IsAvailableLevel()) return {};
    const auto timer = event.GetUserEventTimer();
    if (!timer) return {};
    return engine::Clock::Now() + (timer->DestTime() - event.Now());
}

void RemindIfAhead(const char* key, const char* title, const char* message, engine::DateTime time) {
    if (time > engine::Clock::Now()) Alarm::Register(key, title, message, time);
}

}  // namespace

void AlarmManager::WhenEnabled() {
    pausing = engine::Application::OnPause(ToggleAlarms);
    // What the last run has left.
    UnregisterAlarms();
}

void AlarmManager::ToggleAlarms(bool enable) {
    if (!SplashHandler::CheckedQJConsent()) return;
    if (!enable) return UnregisterAlarms();
    RegisterAlarms();
    UpdateLastOnlineLoginDate();
}

void AlarmManager::RegisterAlarms() {
    if (!SettingManager::IsNotifOn()) return;
    const engine::Preferences::Batch oneWrite;
    UnregisterAlarms();
    for (const auto group :
         {RegisterInstallDayAlarm, RegisterDailyRewardAlarms, RegisterComeBackAlarm, RegisterHeartAlarm,
          RegisterVuzezAriroAlarm, RegisterZedoZarizAlarm, RegisterDazeziDedaAlarm, RegisterPremiumPassAlarm,
          RegisterZazoviZarerAlarm, RegisterDevadOvizuAlarm})
        foundation::Guard("AlarmManager.RegisterAlarms", group);
}

void AlarmManager::UnregisterAlarms() {
    Alarm::AllUnregister();
}

void AlarmManager::RegisterInstallDayAlarm() {
    const int age = platform::Profile::DaysAfterInstall();
    for (const auto& [day, text] : InstallDayPush) {
        if (day < age) continue;
        Alarm::Register(fmt::format("DaysAfterInstall_{}", day), Title, text,
                        DaysAhead(day - age, InstallDayAlarmHour));
    }
}

void AlarmManager::RegisterDailyRewardAlarms() {
    if (!DailyGiftManager::IsAvailableLevel()) return;
    for (int day = 0; day < DailyGiftManager::DayCount; ++day) {
        if (ComeBackPush.contains(day + 1)) continue;
        Alarm::Register(fmt::format("DailyReward_{}", day), Title, GetRandomSentence(dailyRewardSentences),
                        GetAlarmDate(day, DailyRewardAlarmHour, 0));
    }
}

void AlarmManager::RegisterComeBackAlarm() {
    for (const auto& [days, text] : ComeBackPush)
        Alarm::Register(fmt::format("ComeBack_{}", days), Title, text, DaysAhead(days, ComeBackAlarmHour));
}

void AlarmManager::RegisterHeartAlarm() {
    HeartManager& hearts = HeartManager::Instance();
    if (!GameParametersManager::Instance().useHeartSystem || hearts.IsFull()) return;
    const engine::DateTime fullTime = hearts.GetHeartFullTime();
    if (fullTime.IsZero()) return;
    // Lives refill by the server's clock, which need not be the phone's.
    Alarm::Register("FullHearts", Title, fmt::format("{} ❤❤❤❤❤ {}", heartSentences[0], heartSentences[1]),
                    engine::Clock::Now() + (fullTime - HeartManager::StandardTime()));
}

void AlarmManager::RegisterDazeziDedaAlarm() {
    using namespace std::chrono_literals;
    const DazeziDedaHelper& rush = DazeziDedaHelper::Instance();
    if (!rush.CurrentRanking() || rush.IsSeasonEnd()) return;
    if (rush.CanJoin()) {
        RemindIfAhead("DazeziDedaJoin", "🏁 Dazezi Deda has been held! 🏁",
                      "The more levels you play, the more Hats you get!", (rush.StartTime() + 18h).ToLocal());
    }
    if (!rush.HasJoined()) return;
    RemindIfAhead("DazeziDedaEnd", "Dazezi Deda will be over soon! ⏰",
                  "Collect more hats and get greater rewards!", (rush.EndTime() - 6h).ToLocal());
    RemindIfAhead("DazeziDedaFinish", "Dazezi Deda Finished! ⌛", "Come and check your result! 🏅🎁",
                  rush.EndTime().ToLocal());
}

void AlarmManager::RegisterZedoZarizAlarm() {
    using platform::TimeHelper;
    const ZedoZarizManager& cake = ZedoZarizManager::Instance();
    if (!cake.IsAvailableLevel()) return;
    if (cake.IsClearAllStep(ProgressType::Popup) && cake.IsAllReceivedReward() && cake.IsAvailableDay())
        return;
    const engine::DateTime now = engine::Clock::Now();
    const auto thisWeek = [now](std::chrono::weekday day, int hour) {
        return DaysAhead(TimeHelper::DayOfWeekIndex(day) - TimeHelper::DayOfWeekIndex(now.DayOfWeek()), hour);
    };
    if (const engine::DateTime open = thisWeek(std::chrono::Friday, 13); open > now) {
        Alarm::Register("ZedoZarizSaturdayOpen", "🍰 Zedo Zariz has started!! 🍰",
                        "Join the zedo zariz to enjoy amazing rewards! 🎁", open);
    }
    if (const engine::DateTime end = thisWeek(std::chrono::Sunday, 17); end > now) {
        Alarm::Register("ZedoZarizEnd", "Zedo Zariz is ending soon! ⏰",
                        "Zedo zariz is nearly over! Don’t miss amazing rewards!⌛", end);
    }
}

void AlarmManager::RegisterVuzezAriroAlarm() {
    using namespace std::chrono;
    const VuzezAriroManager& event = VuzezAriroManager::Instance();
    const auto end = EndOf(event);
    if (!end) return;
    Alarm::Register("VuzezAriroOpen", "🦴Time to collect Vuze'z Ariro!🦴",
                    "Collect Vuze'z ariro to enjoy amazing rewards! 🐶 🎁", *end + days(3) + hours(13));
    if (event.IsAllClear()) return;
    Alarm::Register("VuzezAriroEnd", "Vuze'z ariro is ending soon!⏰",
                    "Vuze'z ariro is nearly over! Don’t miss amazing rewards!⌛", *end - hours(7));
}

void AlarmManager::RegisterZazoviZarerAlarm() {
    const ZazoviZarerManager& event = ZazoviZarerManager::Instance();
    const auto end = EndOf(event);
    if (!end) return;
    Alarm::Register("ZazoviZarerOpen", "🚀 Time to zazovi zarer!🚀",
                    "Join the zazovi zarer and get amazing rewards!  🐶🎁", *end + std::chrono::hours(12));
    if (!event.HasProgress()) return;
    Alarm::Register("ZazoviZarerEnd", "Last 1 day for zazovi zarer!⌛",
                    "The more rocket you collect, the more rewards you get! !🚀⌛",
                    *end - std::chrono::hours(5));
}

void AlarmManager::RegisterDevadOvizuAlarm() {
    using namespace std::chrono_literals;
    if (!DevadOvizuHelper::CanRegisterLocalPush()) return;
    if (DevadOvizuHelper::CanJoin()) {
        RemindIfAhead("DevadOvizuJoin", "🐶 Devad Ovizu has been held! 🐶",
                      "Help Duze reach the finish line faster than anyone else!",
                      (DevadOvizuHelper::StartTime() + 18h).ToLocal());
    }
    if (!DevadOvizuHelper::IsJoinedTable()) return;
    RemindIfAhead("DevadOvizuEnd", "Devad Ovizu will be over soon! ⏰",
                  "Get your rewards before the race is over!", (DevadOvizuHelper::EndTime() - 6h).ToLocal());
    RemindIfAhead("DevadOvizuFinish", "Devad Ovizu  Finished! ⌛", "Come and check your result! 🏅🎁",
                  DevadOvizuHelper::EndTime().ToLocal());
}

void AlarmManager::RegisterPremiumPassAlarm() {
    using std::chrono::days, std::chrono::hours;
    if (!PremiumPassHelper::CanSendLocalPush()) return;
    const PremiumPassController& pass = PremiumPassHelper::Manager();
    const std::string& season = pass.CurrentPlayingSeasonalUIData().title;
    if (pass.CanGetStartReward(PremiumPassStep::Type::Free) ||
        pass.CanGetStartReward(PremiumPassStep::Type::Premium)) {
        Alarm::Register("PremiumPassOpen", fmt::format("🔑 {} has started!! 🔑", season),
                        fmt::format("Join the {} to enjoy amazing rewards! 🎁", season),
                        pass.StartTime() + days(1) + hours(13));
    }
    if (!pass.HasEverGotAnyReward() || pass.IsAllClear(ProgressType::Total)) return;
    Alarm::Register("PremiumPassEnd_1", fmt::format("Last 7 day for {}!⏰", season),
                    fmt::format("{} is nearly over! Don’t miss amazing rewards! ⌛", season),
                    pass.EndTime() - days(7) + hours(18));
    Alarm::Register("PremiumPassEnd_2", fmt::format("Last 1 day for {}!⌛", season),
                    "The more keys you collect, the more rewards you get! 🔑🎁",
                    pass.EndTime() - days(1) + hours(18));
}

engine::DateTime AlarmManager::GetAlarmDate(int day, int hour, int minute) {
    const std::tm now = engine::Clock::Now().Fields();
    const bool hasPassed = now.tm_hour > hour && now.tm_min > minute;
    return DaysAhead(hasPassed ? day + 1 : day, hour) + std::chrono::minutes(minute);
}

const char* AlarmManager::GetRandomSentence(std::span<const char* const> sentences) {
    return sentences[static_cast<size_t>(
        engine::Random::Shared().Next(0, static_cast<int>(sentences.size())))];
}

}  // namespace game
