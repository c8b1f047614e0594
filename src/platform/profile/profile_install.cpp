/*
 * Keeps the facts of the installation: ids, versions, prefix, install time and where the player
 * came from. Most are stored in the preferences, and ProfileState holds copies of some for the
 * run. Its constructor reads the versions before CheckCurrentVersion overwrites the stored one,
 * and the detection of an update rests on that order.
 */
#include "engine/core/clock.h"
#include "engine/core/guid.h"
#include "engine/core/preferences.h"
#include "engine/device/device.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/extensions/date_text.h"
#include "platform/core/platform.h"
#include "platform/device/native_interface.h"
#include "platform/profile/profile_state.h"
#include "platform/utilities/prefs_util.h"

#include <array>

#include <fmt/format.h>

namespace platform {

using detail::ProfileState;
using engine::Preferences;
using foundation::QorviLogger;

namespace {

constexpr const char* uuidKey = "UUID";
constexpr const char* installVersionKey = "InstallVersion";
constexpr const char* currentVersionKey = "CurrentVersion";
constexpr const char* installPrefixKey = "InstallPrefix";
constexpr const char* installTimeKey = "InstallTime";

// "yyyy-MM-dd HH:mm:ss GMT" as it is stored, and as other escapers write it.
constexpr std::array<std::string_view, 3> installTimeForms{"yyyy-MM-dd'+'HH'%3a'mm'%3a'ss'+GMT'",
                                                           "yyyy-MM-dd'+'HH'%3A'mm'%3A'ss'+GMT'",
                                                           "yyyy-MM-dd HH:mm:ss 'GMT'"};

// Takes the first form that fits: "2024-01-02+03%3A04%3A05+GMT" fails the first and fits the
// second. Nothing stored is normal and stays silent, while unreadable text is logged.
std::optional<engine::Moment> StoredInstallTimeUtc() {
    const std::string text = Preferences::Current().GetString(installTimeKey);
    for (const std::string_view form : installTimeForms) {
        if (const auto time = foundation::ParseUtc(text, form)) return time;
    }
    if (!text.empty()) QorviLogger::LogWarning("Profile.InstallTime parse Error : " + text);
    return std::nullopt;
}

}  // namespace

// On a first run the current version becomes the install version, and the old one falls back to
// it, so no update is seen. After 1.0 was the last to run, 1.1 finds "1.0" as the old version.
// Only functions that leave ProfileState alone may be called here, as its instance is still being
// built.
ProfileState::ProfileState() {
    Preferences& preferences = Preferences::Current();
    if (!preferences.HasKey(installVersionKey))
        PrefsUtil::SetAndSave(installVersionKey, Profile::CurrentVersion());
    installVersion = preferences.GetString(installVersionKey);
    oldVersion = preferences.GetString(currentVersionKey, installVersion);
}

std::string Profile::VID() {
    auto& vid = ProfileState::Instance().vid;
    // An empty id is kept as well, so the device is asked, and the warning given, once a run.
    if (vid) return *vid;
    vid = NativeInterface::VendorIdentifier();
    if (vid->empty()) QorviLogger::LogWarning("Profile.VID not found");
    return *vid;
}

std::string Profile::UUID() {
    // Made on first use and saved at once, so that later runs find the same id.
    if (!Preferences::Current().HasKey(uuidKey)) PrefsUtil::SetAndSave(uuidKey, engine::NewGuid() + "_GUID");
    return Preferences::Current().GetString(uuidKey);
}

std::string Profile::InstallVersion() {
    return ProfileState::Instance().installVersion;
}

void Profile::SetInstallVersion(const std::string& version) {
    // InstallVersion reads this copy, not the preferences, so both have to be set.
    ProfileState::Instance().installVersion = version;
    PrefsUtil::SetAndSave(installVersionKey, version);
}

std::string Profile::CurrentVersion() {
    return engine::Device::Facts().version;
}

std::string Profile::OldVersion() {
    return ProfileState::Instance().oldVersion;
}

void Profile::CheckCurrentVersion() {
    if (IsVersionChanged()) {
        QorviLogger::Log(fmt::format("Profile.OnAppVersionChanged {} => {}", OldVersion(), CurrentVersion()));
        Platform::BroadcastMessage("OnAppVersionChanged", std::array{OldVersion(), CurrentVersion()});
    }
    // Makes the next run of this version see no change. OldVersion keeps its value for this run,
    // so a second call after an update would broadcast again.
    Preferences::Current().SetString(currentVersionKey, CurrentVersion());
}

std::string Profile::GetPrefix() {
    return ProfileState::Instance().prefix;
}

void Profile::SetPrefix(std::string prefix) {
    // Set before the handlers run, which may ask GetPrefix for the new value.
    ProfileState::Instance().prefix = std::move(prefix);
    ModuleGuard("Profile.SetPrefix", [] { OnSetPrefix().Call(); });
}

Handlers<void()>& Profile::OnSetPrefix() {
    return ProfileState::Instance().onSetPrefix;
}

std::string Profile::InstallPrefix() {
    // While the install version runs, each call stores the prefix anew. Once the version differs,
    // the last stored one stays: with "a" stored under 1.0, 1.1 still gets "a" after a change to
    // "b".
    if (CurrentVersion() == InstallVersion()) PrefsUtil::SetAndSave(installPrefixKey, GetPrefix());
    return Preferences::Current().GetString(installPrefixKey, GetPrefix());
}

// Zero stands for not yet known. The stored time is tried first, and failing that, the present
// becomes the install time and is saved. As a reference into the state, the variable shows what
// SetInstallTimeUtc has just written.
engine::Moment Profile::InstallTimeUtc() {
    engine::Moment& time = ProfileState::Instance().installTimeUtc;
    if (time.IsZero()) time = StoredInstallTimeUtc().value_or(engine::Moment());
    if (time.IsZero()) SetInstallTimeUtc(engine::Clock::UtcNow());
    return time;
}

void Profile::SetInstallTimeUtc(engine::Moment time) {
    ProfileState::Instance().installTimeUtc = time;
    QorviLogger::Log("Profile.InstallTime is set to " + foundation::ToGeneralText(time.ToUtc()));
    // Written in the first form, the one StoredInstallTimeUtc tries first.
    PrefsUtil::SetAndSave(installTimeKey, foundation::ToText(time.ToUtc(), installTimeForms.front()));
}

std::string Profile::InstallTimeStr() {
    return foundation::ToText(InstallTimeUtc().ToUtc(), installTimeForms.front());
}

int16_t Profile::DaysAfterInstall() {
    // Counted from midnight, not from the hour of installing: installed at 23:50, the game is at
    // day 1 by 00:10, since 24 h 10 min hold one whole day.
    const engine::DateTime firstMidnight = InstallTimeUtc().ToUtc().Midnight();
    return static_cast<int16_t>((engine::Clock::UtcNow().ToUtc() - firstMidnight) / std::chrono::days(1));
}

// Here and in the pairs below, getter and setter each spell out the key. Change both together, or
// the stored value is no longer found.
std::string Profile::Campaign() {
    return Preferences::Current().GetString("Campaign");
}

void Profile::SetCampaign(const std::string& campaign) {
    PrefsUtil::SetAndSave("Campaign", campaign);
}

std::string Profile::AFSiteID() {
    return Preferences::Current().GetString("AFSiteID");
}

void Profile::SetAFSiteID(const std::string& siteId) {
    PrefsUtil::SetAndSave("AFSiteID", siteId);
}

std::string Profile::MediaSource() {
    return Preferences::Current().GetString("MediaSource");
}

void Profile::SetMediaSource(const std::string& source) {
    PrefsUtil::SetAndSave("MediaSource", source);
}

std::string Profile::AFKeywords() {
    return Preferences::Current().GetString("AFKeywords");
}

void Profile::SetAFKeywords(const std::string& keywords) {
    PrefsUtil::SetAndSave("AFKeywords", keywords);
}

}  // namespace platform
