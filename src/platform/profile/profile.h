#pragma once

#include "engine/core/moment.h"
#include "engine/core/tasks/task.h"
#include "platform/core/handlers.h"
#include "platform/core/progress.h"

#include <cstdint>
#include <string>

namespace platform {

// Who plays on this device, since when and how much. Main thread only.
class Profile {
public:
    // Of the user level, which the control centre sets for single players.
    static constexpr int SUPERUSER = 1 << 30;
    static constexpr int LOG_LOCAL = 1 << 29;
    static constexpr int LOG_REMOTE = 1 << 28;
    static constexpr int ENABLE_CHEAT = 1 << 27;
    static constexpr int AD_TEST = 1 << 26;
    static constexpr int DUMMY_AD = 1 << 24;
    static constexpr int ECHO_INPUT = 1 << 23;
    static constexpr int BIG_MOUTH = 1 << 22;
    static constexpr int IAP_WHALE = 1 << 14;
    static constexpr int AD_FREQ = 0xF00;
    // What the AD_FREQ field may hold, in quarters.
    static constexpr int F_QUARTER = 1, F_HALF = 2, F_ONE = 4, F_TWO = 8, F_THREE = 12;
    static constexpr int DEFAULT_USER_LV = F_ONE << 8;
    static constexpr const char* DEFAULT_COUNTRY = "ZZ";

    // A step of the platform's start-up. Does not wait for the country.
    static engine::Task<> Init(Progress progress);

    // The device's id. It is the key to the wallet: never log it.
    static std::string VID();
    // The installation's id.
    static std::string UUID();

    static std::string InstallVersion();
    static void SetInstallVersion(const std::string& version);
    static std::string CurrentVersion();
    // The one that ran last before this run.
    static std::string OldVersion();
    static bool IsVersionChanged() { return OldVersion() != CurrentVersion(); }
    // After an update broadcasts "OnAppVersionChanged", with a std::array of the old and the current version.
    static void CheckCurrentVersion();

    // Of the data set in use.
    static std::string GetPrefix();
    static void SetPrefix(std::string prefix);
    static Handlers<void()>& OnSetPrefix();
    // Follows the prefix until the first update.
    static std::string InstallPrefix();

    static engine::Moment InstallTimeUtc();
    static void SetInstallTimeUtc(engine::Moment time);
    // Ready to stand in an address: "2024-01-02+03%3a04%3a05+GMT".
    static std::string InstallTimeStr();
    // In days of UTC, from 0 on the day itself.
    static int16_t DaysAfterInstall();

    static std::string LastStageName();
    static void SetLastStageName(const std::string& name);

    // Seconds of game time. A session begins at the start and at every resume.
    static float ElapseTime();
    static void UpdateSessionStartTime();
    // Adds the time since it was last asked, and saves. Days are those of UTC.
    static float DailySessionTime();
    static int DailySessionCount();
    static void SetDailySessionCount(int count);
    // With the running session.
    static float AccumSessionTime();
    static void SetAccumSessionTime(float seconds);
    static int AccumSessionCount();
    static void SetAccumSessionCount(int count);
    static bool IsServerReportDate();

    // How the player came to the game.
    static std::string Campaign();
    static void SetCampaign(const std::string& campaign);
    static std::string AFSiteID();
    static void SetAFSiteID(const std::string& siteId);
    static std::string MediaSource();
    static void SetMediaSource(const std::string& source);
    static std::string AFKeywords();
    static void SetAFKeywords(const std::string& keywords);

    // As the back end sees it.
    static std::string UserCountry();
    static void SetUserCountry(std::string country);
    // Asks for it, unless the phone is offline or an answer is awaited.
    static engine::Task<> GetUserCountry();
    static bool IsCountryDataDownloading();

    static int UserLv();
    // Also turns the console on or off.
    static void SetUserLv(int lv);
    static Handlers<void()>& OnCompleteSetUserLv();
    // For developers: the console shows the log in this run whatever the level.
    static void KeepLocalLogOn();

    static bool IsSuperUser() { return UserLv() & SUPERUSER; }
    static bool IsLogLocal() { return UserLv() & LOG_LOCAL; }
    static bool IsLogRemote() { return UserLv() & LOG_REMOTE; }
    // In the testers' program alone: no level that is stored or sent opens the cheats.
    static bool IsEnableCheat();
    static bool IsAdTest() { return UserLv() & AD_TEST; }
    static bool IsDummyAD() { return UserLv() & DUMMY_AD; }
    static bool IsEchoInput() { return UserLv() & ECHO_INPUT; }
    static bool IsBigMouth() { return UserLv() & BIG_MOUTH; }
    static bool IsIapWhale() { return UserLv() & IAP_WHALE; }
    static float AdFrequency() { return GetFloat4Bit((UserLv() & AD_FREQ) >> 8); }
    static float GetFloat4Bit(int value) { return static_cast<float>(value) / 4; }
    static std::string ToString();

    static void UpdateFPSHistory(float sample);
    // The mean of the last 120 samples; 1e9 before the first.
    static float FPS();
    // In megabytes.
    static float UsedMemory();

    // For this run only.
    static void AuthorizeEduUser(const std::string& userCode);
    static std::string EduUserCode();
    static bool IsEduUser() { return !EduUserCode().empty(); }
    static Handlers<void()>& OnSetEduUserCode();
};

}  // namespace platform
