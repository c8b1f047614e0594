/*
 * Plays the app store: it reports whether an update is offered and asks the player about it on a
 * system screen. Taking an update only writes its version to storage. The constructor of a later
 * run reads it back and raises the installed version, so the check goes on reporting the update
 * for the rest of this run.
 */
#include "engine/device/desktop/desktop_app_updates.h"

#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "engine/core/tasks/completion_source.h"
#include "engine/device/desktop/system_screens.h"
#include "engine/device/device.h"

#include <fmt/format.h>

namespace engine {
namespace {

constexpr const char* updatedVersionKey = "updatedVersion";
constexpr const char* updatedCodeKey = "updatedVersionCode";

}  // namespace

DesktopAppUpdates::DesktopAppUpdates(SystemScreens& screens, Preferences& storage, DeviceFacts& installed)
    : screens(screens), storage(storage), installed(installed) {
    // A stored update counts only while it is newer than the build: with 42 stored, build 41
    // becomes 42, but build 43 keeps its own version. This writes through the parameter, as the
    // member of the same name is const.
    if (storage.GetInt(updatedCodeKey) > installed.versionCode) {
        installed.version = storage.GetString(updatedVersionKey);
        installed.versionCode = storage.GetInt(updatedCodeKey);
    }
    // Comes after the step above, so that an update taken earlier is not offered again.
    offered = {installed.version, installed.versionCode};
}

Task<AppUpdateReply> DesktopAppUpdates::GetAppUpdateInfo(CancellationToken token) {
    const PhoneFault fault = Note("GetAppUpdateInfo");
    if (fault == PhoneFault::Silence) co_await WaitForEver(token);
    co_await NextFrame(token);
    if (fault == PhoneFault::Error || !Device::IsReachable())
        co_return AppUpdateReply{"ErrorApiNotAvailable"};
    co_return AppUpdateReply{"", {offered.versionCode, offered.versionCode > installed.versionCode}};
}

Task<> DesktopAppUpdates::StartUpdate(AppUpdateInfo info, AppUpdateOptions options) {
    if (!Accept(options.type == AppUpdateType::Immediate ? "StartUpdate Immediate" : "StartUpdate Flexible"))
        co_await WaitForEver({});
    if (!info.isUpdateAvailable) throw std::runtime_error("the store has no update");
    const bool isTaken = co_await Offer(options.type);
    // A refusal ends the task normally and stores nothing; no exception tells the caller of it.
    if (!isTaken) co_return;
    storage.SetString(updatedVersionKey, offered.version);
    storage.SetInt(updatedCodeKey, offered.versionCode);
    storage.Save();
}

Task<bool> DesktopAppUpdates::Offer(AppUpdateType type) {
    // Shared, because the button actions are copied into the screen while this coroutine waits for
    // one of them.
    const auto choice = std::make_shared<CompletionSource<bool>>();
    const auto decline = [choice] { choice->SetResult(false); };
    const bool isImmediate = type == AppUpdateType::Immediate;
    screens.Show(
        {.name = isImmediate ? "ImmediateUpdate" : "FlexibleUpdate",
         .look = isImmediate ? SystemLook::App : SystemLook::Sheet,
         .title = "Update available",
         .message = isImmediate ? "To use this app, download the latest version."
                                : "You can keep playing while the update is downloaded.",
         .rows = {{{SystemItemLook::Value, fmt::format("{} {}", installed.productName, offered.version)}}},
         .buttons = {{isImmediate ? "Close" : "No thanks", decline},
                     {"Update", [choice] { choice->SetResult(true); }}},
         .onBack = decline});
    co_return co_await choice->Completion();
}

}  // namespace engine
