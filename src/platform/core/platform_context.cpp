/*
 * Sets up the platform's context, records when the game was installed and last played, and reacts
 * to pause, resume and quit. Initialize publishes the instance, reads the times, starts the
 * background loops and only then joins the application events. Pause and quit write lastPlayedKey,
 * which the next start reads; its absence is what marks a first run. Whether a resume counts as a
 * return from the background depends on recoverPoint being empty.
 */
#include "platform/core/platform_context.h"

#include "engine/core/clock.h"
#include "engine/core/preferences.h"
#include "engine/device/device.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/date_text.h"
#include "foundation/extensions/format.h"
#include "platform/core/platform.h"
#include "platform/device/native_interface.h"
#include "platform/profile/profile.h"
#include "platform/utilities/prefs_util.h"

#include <cmath>

#include <fmt/format.h>

namespace platform {
namespace {

using engine::Clock;
using engine::Moment;
using engine::Preferences;
using foundation::QorviLogger;

constexpr const char* lastPlayedKey = "lastPlayed";
constexpr const char* installedKey = "installed";
constexpr const char* migrationKey = "PC_DATETIME_COMPLETED_MIGRATION";
constexpr double frameRatePeriod = 2;

struct CurrentContext : foundation::Singleton<CurrentContext> {
    PlatformContext* instance = nullptr;
};

// Rewrites a time from text through PrefsUtil. A text that can't be parsed is deleted, so
// ReadTimes then takes the current time in its place, though isFirstRun stays false.
void MigrationDateTime(const std::string& key) {
    Preferences& preferences = Preferences::Current();
    QorviLogger::Log("MigrationDateTime::" + key);
    if (!preferences.HasKey(key)) return QorviLogger::Log("MigrationDateTime::" + key + " not found");
    if (const auto time = foundation::ParseDateTime(preferences.GetString(key))) {
        PrefsUtil::SetDateTime(key, *time);
    } else {
        QorviLogger::Log("MigrationDateTime::" + key + " migration parse fail");
        preferences.DeleteKey(key);
    }
}

void SaveNowUnder(const std::string& key) {
    PrefsUtil::SetDateTime(key, Clock::UtcNow().ToUtc());
    // Saved at once, since the system may end a paused game without another call.
    Preferences::Current().Save();
}

// Logs only the first touch of a frame, in pixels. The order of `phases` must follow the numbers
// of the touch phase enum, which index it. The scene is fetched anew each frame, so a change of
// scene is followed.
engine::Task<> EchoTouches() {
    static constexpr const char* phases[] = {"Began", "Moved", "Stationary", "Ended", "Cancelled"};
    for (;;) {
        engine::Scene& scene = engine::Scene::Current();
        if (const auto& touches = scene.Input().Touches(); !touches.empty()) {
            const engine::Vec2 pixel = scene.Screen().ToPixels(touches.front().position);
            QorviLogger::Log(fmt::format("EI] {} ({},{})", phases[static_cast<int>(touches.front().phase)],
                                         pixel.x, pixel.y));
        }
        co_await engine::NextFrame();
    }
}

engine::Task<> SampleFrameRate() {
    const engine::FrameLoop& loop = engine::FrameLoop::Current();
    for (;;) {
        const long firstFrame = loop.FrameCount();
        const double start = loop.UnscaledTime();
        co_await engine::Delay(frameRatePeriod);
        // Divides by the time that really passed, as the wait can overrun: 150 frames in 2.5
        // seconds give 60, while the nominal 2 would give 75.
        const double rate =
            static_cast<double>(loop.FrameCount() - firstFrame) / (loop.UnscaledTime() - start);
        Profile::UpdateFPSHistory(static_cast<float>(std::lrint(rate)));
    }
}

}  // namespace

PlatformContext::~PlatformContext() {
    // A newer context that has taken the place keeps it.
    if (Instance() == this) CurrentContext::Instance().instance = nullptr;
}

PlatformContext* PlatformContext::Instance() {
    return CurrentContext::Instance().instance;
}

std::string PlatformContext::AppDisplayName() {
    return engine::Device::Facts().productName;
}

bool PlatformContext::IsCompletedMigration() {
    return PrefsUtil::GetBool(migrationKey);
}

void PlatformContext::SetCompletedMigration(bool completed) {
    PrefsUtil::SetBool(migrationKey, completed);
    Preferences::Current().Save();
}

void PlatformContext::Initialize() {
    ModuleGuard("PlatformContext.Initialize", [this] {
        QorviLogger::Log("qorviplatform.core :: PlatformContext Awake Start");
        CurrentContext::Instance().instance = this;
        ReadTimes();
        LogBanner();
        // The player's level is read only after the modules have started.
        levelChange = Profile::OnCompleteSetUserLv().Add([this] { StartEchoIfWanted(); });
        // Covers a level that is already known. It has to follow the subscription, or
        // StartEchoIfWanted would have none to cancel and a later level event could start a second
        // echo.
        StartEchoIfWanted();
        loops.Run(SampleFrameRate());
        // Joined after ReadTimes, since a pause writes lastPlayedKey and would make a first run
        // look like a later one.
        ApplicationEventHelper::AddListener(*this);
        ApplicationEventHelper::AddGuiListener(*this);
        QorviLogger::Log("qorviplatform.core :: PlatformContext Awake End");
    });
}

void PlatformContext::StartEchoIfWanted() {
    if (!Profile::IsEchoInput()) return;
    levelChange.Cancel();
    QorviLogger::Log("IsEchoInput");
    loops.Run(EchoTouches());
}

void PlatformContext::ReadTimes() {
    isFirstRun = !Preferences::Current().HasKey(lastPlayedKey);
    if (!isFirstRun && !IsCompletedMigration()) {
        MigrationDateTime(lastPlayedKey);
        MigrationDateTime(installedKey);
        SetCompletedMigration(true);
    }
    // On a first run this is the present time. The key itself is left for pause or quit to write,
    // so a start that ends without either is followed by another first run.
    lastPlayed = Moment::FromUtc(PrefsUtil::GetDateTime(lastPlayedKey, Clock::UtcNow().ToUtc()));
    if (!Preferences::Current().HasKey(installedKey)) SaveNowUnder(installedKey);
    installed = Moment::FromUtc(PrefsUtil::GetDateTime(installedKey));
}

void PlatformContext::LogBanner() const {
    QorviLogger::Log("Initialize Debugger");
    QorviLogger::Log(foundation::Format("QorviLogger.EnableLocalLog:{0}", QorviLogger::EnableLocalLog()));
    // If there is no scene yet, a default area supplies the numbers.
    const engine::ScreenArea screen =
        engine::Scene::HasCurrent() ? engine::Scene::Current().Screen() : engine::ScreenArea();
    // Without the vendor id, which is the key to the wallet.
    QorviLogger::Log(
        fmt::format("{0}\n    {1} ({2}) Version: {3}[r{4}/{5}]\n\tScreen - Width: {6}, Height: {7}\n{0}",
                    std::string(60, '='), AppID(), NativeInterface::GetBundleIdentifier(),
                    NativeInterface::GetBundleVersion(), revision, sharedRevision, screen.PixelWidth(),
                    screen.PixelHeight()));
}

// A recoverPoint outlasts the pause and is used up by the resume: after it is set, the first
// resume tells no handler, and the one after that does. UpdateSessionStartTime runs on either kind
// of resume.
void PlatformContext::OnApplicationPause(bool paused) {
    ModuleGuard("PlatformContext.OnApplicationPause", [&] {
        QorviLogger::Log(
            foundation::Format("OnApplicationPause: {0} recoverPoint: {1}", paused, recoverPoint));
        if (paused) return SaveNowUnder(lastPlayedKey);
        // Cleared first: a handler may open the next screen of the system.
        if (std::exchange(recoverPoint, "").empty()) Platform::InvokeOnEnterFromApplicationPause();
        Profile::UpdateSessionStartTime();
    });
}

void PlatformContext::OnApplicationQuit() {
    ModuleGuard("PlatformContext.OnApplicationQuit", [this] {
        QorviLogger::Log("OnApplicationQuit : recoverPoint:" + recoverPoint);
        SaveNowUnder(lastPlayedKey);
    });
}

}  // namespace platform
