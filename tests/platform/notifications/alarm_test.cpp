/*
 * Registers alarms by key and follows them into the phone's notification centre and the stored
 * list. Registering gives a key an index, schedules a notification under it and saves the entry,
 * so a later run can still cancel it. The list is kept in one preference, and each key's index in
 * another of its own, and the two must agree. Tests move time with Sleep and use Restart to load
 * the saved state again.
 */
#include "platform/notifications/alarm.h"

#include "engine/core/json/json_record.h"
#include "platform/notifications/notification_helper.h"
#include "platform/time/server_time.h"
#include "support/platform_fixture.h"

namespace platform {
namespace {

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::Field;
using testing::IsEmpty;

class AlarmTest : public PlatformTest {
protected:
    static void Register(const std::string& key, double hours = 1) {
        Alarm::Register(key, key, "Come back", hours);
    }
    static auto Titled(const std::string& title) {
        return Field(&engine::DesktopNotifications::Entry::title, title);
    }
    // -1 means that no index is stored, since 0 is a valid one.
    int IndexOf(const std::string& key) const { return preferences.GetInt(Alarm::PREFIX + key, -1); }

    engine::DesktopNotifications& centre = phone.notifications;
};

TEST_F(AlarmTest, ItShowsAtItsLocalTimeAndIsStoredWithIt) {
    time.SetTimeZone("Asia/Seoul");
    const engine::DateTime due = engine::Clock::Now() + 90min;
    Alarm::Register("FullHearts", "Lives", "All five are back", due, {.shouldKeep = true});
    // The centre is set up by the first registration, not at launch, and the due time is passed on
    // in local time: 21:00 in Seoul plus 90 min.
    EXPECT_THAT(centre.TakeCalls(), ElementsAre("Initialize Glintberry 6", "Schedule 0 03/01/2025 22:30:00"));
    // The two numbers are one 64-bit count split in halves: 405 * 2^32 + 1406445120 =
    // 1740868200000, the milliseconds from 1970 to 22:30 local time, read as if it were UTC.
    EXPECT_EQ(preferences.GetString("Alarm"),
              R"([{"key":"QJ_ALARM_FullHearts","index":0,"title":"Lives","msg":"All five are back",)"
              R"("shouldKeep":true,"dateTimeLowBits":1406445120,"dateTimeHighBits":405}])");

    time.Sleep(90min - 1s);
    EXPECT_FALSE(centre.Banner());
    time.Sleep(1s);
    EXPECT_THAT(centre.Banner(), testing::Pointee(Titled("Lives")));

    Alarm::Entry later;
    later.SetDate(due + 15 * 24h);
    // 15 days add 1296000000 ms, which takes the low half to 2702445120, above the signed 32-bit
    // limit, so it is stored as a negative number. Date() must read it as unsigned, or the result
    // would be 2^32 ms too early.
    EXPECT_LT(later.dateTimeLowBits, 0);
    EXPECT_EQ(later.Date(), due + 15 * 24h);
}

TEST_F(AlarmTest, AMomentIsTheSameHoweverWrongThePhonesClockIs) {
    // The server's answer is what reveals the error of the phone's clock. The due time is then
    // shifted by that error, so that 2 h remain on a clock 30 h slow or fast.
    ServerTime::Instance().TakeAnswer(time.TrueNow());
    for (const engine::TimeSpan error : {-30h, 30h}) {
        time.SetUtcNow(time.TrueNow() + error);
        Alarm::Register("end", "The race", "is over", time.TrueNow() + 2h);
        ASSERT_THAT(centre.Scheduled(), ElementsAre(Titled("The race")));
        EXPECT_EQ(centre.Scheduled().front().dueUtc - engine::Clock::UtcNow(), 2h);
    }
}

// "a" to "d" take 0 to 3. Removing "c" frees 2, which "e" gets. Registering "a" again replaces its
// own entry and keeps 0. A due time that isn't in the future is refused and leaves the earlier "b"
// in place.
TEST_F(AlarmTest, AKeyHasOneNotificationWithTheLowestFreeIndex) {
    for (const char* key : {"a", "b", "c", "d"})
        Register(key);
    Alarm::Unregister("c");
    Alarm::Unregister("never registered");
    Register("e");
    Register("a", 2);
    Alarm::Register("b", "now", "is too late", engine::Clock::Now());
    EXPECT_EQ(IndexOf("e"), 2);
    EXPECT_EQ(IndexOf("a"), 0);
    EXPECT_THAT(centre.Scheduled(), ElementsAre(Titled("b"), Titled("d"), Titled("e"), Titled("a")));
}

TEST_F(AlarmTest, TheNextRunCancelsWhatHasNotShownYet) {
    Register("soon", 1);
    Register("late", 3);
    time.Sleep(2h);
    Restart();
    // The count comes from the saved list, which still includes "soon", although it has already
    // been shown.
    EXPECT_EQ(Alarm::AlarmCount(), 2);
    Alarm::AllUnregister();
    time.Sleep(2h);
    EXPECT_THAT(centre.Delivered(), ElementsAre(Titled("soon")));
    EXPECT_EQ(preferences.GetString("Alarm"), "[]");
    // The keys' own index preferences have to go along with the list, or they would point to
    // indexes that others may use later.
    EXPECT_THAT(preferences.Keys(), testing::Each(testing::Not(testing::StartsWith(Alarm::PREFIX))));
}

TEST_F(AlarmTest, TheIndexOfALostListCancelsNobodyElse) {
    // One list is broken JSON, the other is valid JSON with an index of the wrong type. Both must
    // count as empty.
    for (const char* damaged : {"[{", R"([{"index":"first"}])"}) {
        Register("old");
        preferences.SetString("Alarm", damaged);
        Restart();
        Register("new");
        // "old" had index 0, and "new" now gets the lowest free one, 0 as well. Cancelling by the
        // index remembered for "old" would remove the notification of "new".
        Alarm::Unregister("old");
        EXPECT_THAT(centre.Scheduled(), ElementsAre(Titled("new"))) << damaged;
        EXPECT_EQ(IndexOf("old"), -1);
        Alarm::AllUnregister();
    }
}

TEST_F(AlarmTest, TheRegisterGoesOnWhenThePhoneFailsAndTheSetUpIsTriedAgain) {
    centre.SetFault(engine::PhoneFault::Error);
    Register("a");
    // The entry is kept even though the phone refused it, so the game can go on counting and
    // removing alarms.
    EXPECT_EQ(Alarm::AlarmCount(), 1);
    EXPECT_TRUE(NotificationHelper::GetNotificationSettingsEnabled().HasError());
    Alarm::Unregister("a");
    EXPECT_EQ(Alarm::AlarmCount(), 0);

    centre.SetFault(engine::PhoneFault::None);
    // A failed set-up isn't remembered as final; the next Init tries again and can succeed.
    EXPECT_TRUE(NotificationHelper::Init());
    EXPECT_EQ(NotificationHelper::GetNotificationSettingsEnabled().message, "NotRequested");
}

TEST_F(AlarmTest, NothingShowsOnceThePlayerHasTurnedThemOff) {
    // Without this grant the first check below would fail, as the permission starts out not
    // requested.
    phone.permissions.Set("android.permission.POST_NOTIFICATIONS", engine::PermissionState::Granted);
    Register("a");
    EXPECT_TRUE(NotificationHelper::GetNotificationSettingsEnabled().data);
    EXPECT_FALSE(NotificationHelper::OpenNotificationSettings("Glintberry").HasError());
    ASSERT_TRUE(phone.screens.Press("Turn off"));
    EXPECT_FALSE(NotificationHelper::GetNotificationSettingsEnabled().data);
    // The alarm was scheduled while notifications were allowed, so what counts is the setting at
    // the time it falls due.
    time.Sleep(2h);
    EXPECT_THAT(centre.Delivered(), IsEmpty());
}

}  // namespace
}  // namespace platform
