/*
 * Sends the app to the background and checks which reminders are then scheduled, and for when.
 * ScheduleWhileAway makes the whole trip: it leaves, reads the schedule as lines of day, time and
 * message, and comes back. The tests set up progress, settings or the clock first, and since the
 * clock is simulated the due times can be compared exactly.
 */
#include "game/meta/economy/alarm_manager.h"

#include "foundation/extensions/date_text.h"
#include "game/board/progress/player_info.h"
#include "game/meta/economy/daily_gift/daily_gift_manager.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/events/core/collect_event_controller.h"
#include "game/meta/popups/settings/account_remover.h"
#include "game/startup/splash_handler.h"
#include "game/ui/widgets/setting_manager.h"
#include "support/economy_fixture.h"

namespace game {
namespace {

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::HasSubstr;

class AlarmManagerTest : public EconomyTest {
protected:
    AlarmManagerTest() {
        time.SetTimeZone("UTC");
        // Consent is given before the manager joins the scene, so it is in place from the
        // manager's first frame.
        SplashHandler::SetCheckedQJConsent();
        scene.Root().AddChild("Alarms").Add<AlarmManager>();
    }

    // The game began on 1 March at noon.
    std::vector<std::string> ScheduleWhileAway() {
        phone.ToggleBackground();
        loop.RunFrame();
        std::vector<std::string> lines;
        // The schedule must be read before the return, which empties it.
        for (const auto& entry : phone.notifications.Scheduled())
            lines.push_back(foundation::ToText(entry.dueUtc.ToUtc(), "d HH:mm ") + entry.message);
        phone.ToggleBackground();
        loop.RunFrame();
        return lines;
    }
};

TEST_F(AlarmManagerTest, RemindsThePlayerOnlyWhileHeIsAway) {
    StayAway(4 * 24h);
    // Four days after the start it is noon on the 5th. Three lives are back at 13:30, so 30
    // minutes each, counted from their use and not from leaving at 12:10.
    HeartManager::Instance().UseHeart(3, "playscene");
    time.Advance(10min);
    EXPECT_THAT(
        ScheduleWhileAway(),
        ElementsAre("5 13:30 Your lives are full! ❤❤❤❤❤ Come and play now!", HasSubstr("6 11:00 Tap,tap!"),
                    HasSubstr("8 11:00 Need more fun?"), HasSubstr("8 18:00 This game is GLINT!"),
                    HasSubstr("12 18:00 Zadar want to see you.")));
    EXPECT_THAT(phone.notifications.Scheduled(), testing::IsEmpty());
    EXPECT_FALSE(PlayerInfo::LastOnlineLoginDate().IsZero());
}

TEST_F(AlarmManagerTest, RemindsOfNothingOnceThePlayerHasSwitchedThatOff) {
    SettingManager::SetIsNotifOn(false);
    EXPECT_THAT(ScheduleWhileAway(), testing::IsEmpty());
    // Leaving still records the login date, although no reminder is set.
    EXPECT_FALSE(PlayerInfo::LastOnlineLoginDate().IsZero());
}

TEST_F(AlarmManagerTest, RemindsOfNothingOnceTheAccountIsDeleted) {
    engine::Preferences::Current().SetInt(AccountRemover::AccountDeletedKey, 1);
    EXPECT_THAT(ScheduleWhileAway(), testing::IsEmpty());
}

TEST_F(AlarmManagerTest, RemindsOfTheDailyGiftOnceItIsOpen) {
    PlayerInfo::SetHighestClearedLevelIndex(7);
    const auto times = [this] {
        std::vector<std::string> found;
        for (const std::string& line : ScheduleWhileAway()) {
            // The first seven characters hold a one-digit day and the time, as in "1 18:00"; a
            // two-digit day would lose its last digit.
            if (line.find("daily reward") != line.npos) found.push_back(line.substr(0, 7));
        }
        return found;
    };
    // The player is asked back on the evenings of the 4th and the 8th.
    EXPECT_THAT(times(), ElementsAre("1 18:00", "2 18:00", "3 18:00", "5 18:00", "6 18:00", "7 18:00"));
    // Claiming takes away today's reminder, and the later days stay as they were.
    DailyGiftManager::SetClaim();
    EXPECT_THAT(times(), ElementsAre("2 18:00", "3 18:00", "5 18:00", "6 18:00", "7 18:00"));
    // It is now past 20:00 on the same day, so the list still begins with the 2nd.
    time.Advance(8h + 10min);
    EXPECT_THAT(times(), ElementsAre("2 18:00", "3 18:00", "5 18:00", "6 18:00", "7 18:00"));
    DailyGiftManager::SetDailyGiftIndex(0);
    EXPECT_THAT(times(), testing::IsEmpty()) << "all seven were had";
}

TEST_F(AlarmManagerTest, TellsOfTheComingWeekendsCake) {
    PlayerInfo::SetHighestClearedLevelIndex(35);
    CollectEventController::InitEventList();
    StayAway(2 * 24h);
    // Other reminders are scheduled as well, so the two for the event need only be among them.
    EXPECT_THAT(ScheduleWhileAway(),
                testing::IsSupersetOf({HasSubstr("7 13:00 Join the zedo zariz"),
                                       HasSubstr("9 17:00 Zedo zariz is nearly over!")}));
}

}  // namespace
}  // namespace game
