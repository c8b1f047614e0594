/*
 * Holds the user level with the switches that hang on it, and small facts of the run such as frame
 * rate, last stage and the edu user's code. Init feeds the stored level back through SetUserLv, so
 * a level from an earlier run passes the same filter as a new one. What lasts only for the run
 * lives in ProfileState, the rest in the preferences.
 */
#include "platform/profile/profile.h"

#include "engine/core/build_kind.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/define.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/extensions/format.h"
#include "platform/core/module_guard.h"
#include "platform/device/native_interface.h"
#include "platform/profile/profile_state.h"
#include "platform/utilities/prefs_util.h"

#include <numeric>

#include <fmt/format.h>

namespace platform {

using detail::ProfileState;
using engine::Preferences;
using foundation::QorviLogger;

namespace {

constexpr const char* userLvKey = "Profile.userLv";
constexpr const char* lastStageKey = "KELRO.LastStage";
// Without the bits for cheats and test ads.
constexpr int allowedLvBits = 0x70FFFFFF;
constexpr size_t fpsHistoryLength = 120;

void SwitchLocalLog(bool on) {
    foundation::Debugger::SetEnableLocalLog(on);
    QorviLogger::SetEnableLocalLog(on);
}

}  // namespace

engine::Task<> Profile::Init(Progress progress) {
    ModuleGuard("Profile.Init", [] {
        // The level comes first because it switches the logs that the following steps write to.
        SetUserLv(Preferences::Current().GetInt(userLvKey, UserLv()));
        foundation::ApplicationScope().Run(GetUserCountry());
        CheckCurrentVersion();
        UpdateSessionStartTime();
    });
    progress.Report(1);
    return {};
}

int Profile::UserLv() {
    return ProfileState::Instance().userLv;
}

// Keeps only the allowed bits and falls back to the default when none is left. 0x08000400 loses
// its cheat bit and becomes 0x400, an ad frequency of 4 / 4 = 1. AD_TEST alone leaves 0 and so
// becomes the default, which is 4 << 8 = 1024.
void Profile::SetUserLv(int lv) {
    ModuleGuard("Profile.SetUserLv", [lv] {
        if (lv < 1)
            QorviLogger::LogWarning(fmt::format("Profile.SetUserLv out of range set to default : {}", lv));
        ProfileState& state = ProfileState::Instance();
        state.userLv = lv > 0 && (lv & allowedLvBits) != 0 ? lv & allowedLvBits : DEFAULT_USER_LV;
        Preferences::Current().SetInt(userLvKey, state.userLv);
        // Comes after the new level is in the state, as IsLogLocal reads it from there.
        SwitchLocalLog(IsLogLocal() || state.keepsLocalLogOn);
        foundation::Define::SetEnableCheat(IsEnableCheat());
        QorviLogger::Log(fmt::format("Profile.SetUserLv: {}  {}", state.userLv, ToString()));
        // Called last, so that handlers find the level stored and the switches set.
        state.onCompleteSetUserLv.Call();
    });
}

Handlers<void()>& Profile::OnCompleteSetUserLv() {
    return ProfileState::Instance().onCompleteSetUserLv;
}

bool Profile::IsEnableCheat() {
    return engine::CurrentBuildKind() == engine::BuildKind::Tester;
}

void Profile::KeepLocalLogOn() {
    // Remembered, or the next SetUserLv without LOG_LOCAL would switch the log off again.
    ProfileState::Instance().keepsLocalLogOn = true;
    SwitchLocalLog(true);
}

std::string Profile::ToString() {
    return foundation::Format("SU({0}) LL({1}) LR({2}) EC({3}) AT({4}) DA({5}) EI({6}) IW({7}) FQ({8})",
                              IsSuperUser(), IsLogLocal(), IsLogRemote(), IsEnableCheat(), IsAdTest(),
                              IsDummyAD(), IsEchoInput(), IsIapWhale(), AdFrequency());
}

std::string Profile::LastStageName() {
    return Preferences::Current().GetString(lastStageKey, "initial");
}

void Profile::SetLastStageName(const std::string& name) {
    PrefsUtil::SetAndSave(lastStageKey, name);
}

void Profile::UpdateFPSHistory(float sample) {
    auto& history = ProfileState::Instance().fpsHistory;
    history.push_back(sample);
    // With 120 samples held, the next one makes 121 and pushes out the oldest.
    if (history.size() > fpsHistoryLength) history.pop_front();
}

float Profile::FPS() {
    const auto& history = ProfileState::Instance().fpsHistory;
    // Avoids dividing by zero, and a caller that looks for a low rate isn't alarmed before the
    // first sample.
    if (history.empty()) return 1e9f;
    return std::accumulate(history.begin(), history.end(), 0.f) / static_cast<float>(history.size());
}

float Profile::UsedMemory() {
    return NativeInterface::GetUsedMemoryByMegabytes();
}

void Profile::AuthorizeEduUser(const std::string& userCode) {
    if (userCode.empty()) return QorviLogger::LogWarning("Profile.AuthorizeEduUser::Null or Empty userCode");
    // Stored before the handlers run, so they can read it through EduUserCode. An empty code never
    // gets here and leaves an earlier one in force.
    ProfileState::Instance().eduUserCode = userCode;
    ModuleGuard("Profile.AuthorizeEduUser", [] { OnSetEduUserCode().Call(); });
}

std::string Profile::EduUserCode() {
    return ProfileState::Instance().eduUserCode;
}

Handlers<void()>& Profile::OnSetEduUserCode() {
    return ProfileState::Instance().onSetEduUserCode;
}

}  // namespace platform
