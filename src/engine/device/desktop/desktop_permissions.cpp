/*
 * Plays the phone's permission dialogs and keeps each permission's state in the preferences. A
 * permission starts as MayAsk; the first refusal only leaves a mark beside that state, and the
 * second turns it into Denied. Request shows its screen only while the state is MayAsk.
 */
#include "engine/device/desktop/desktop_permissions.h"

#include "engine/core/preferences.h"
#include "engine/device/desktop/system_screens.h"
#include "engine/device/device.h"

#include <fmt/format.h>

namespace engine {
namespace {

// Matches endings, so that a prefix does not matter and the read and write storage permissions
// share one text.
std::string WishOf(const std::string& permission) {
    if (permission.ends_with("POST_NOTIFICATIONS")) return "send you notifications";
    if (permission.ends_with("EXTERNAL_STORAGE")) return "reach photos and files on this phone";
    if (permission.ends_with("CAMERA")) return "take pictures";
    return "use " + permission;
}

}  // namespace

PermissionState DesktopPermissions::StateOf(const std::string& permission) {
    Accept("StateOf " + permission);
    return Stored(permission);
}

void DesktopPermissions::Request(const std::string& permission, std::function<void(PermissionState)> answer) {
    if (!Accept("Request " + permission)) return;
    // A settled permission is answered at once, before Request returns, and without a screen.
    if (Stored(permission) != PermissionState::MayAsk) return answer(Stored(permission));
    // Reads the state when it is called, after the choice was stored. Leaving with back stores
    // nothing, so it answers MayAsk and does not count as a refusal.
    const auto tell = [this, permission, answer] { answer(Stored(permission)); };
    const auto allow = [this, permission, tell] {
        Set(permission, PermissionState::Granted);
        tell();
    };
    const auto refuse = [this, permission, tell] {
        Refuse(permission);
        tell();
    };
    screens.Show({.name = "Permission",
                  .title = fmt::format("Allow {} to {}?", Device::Facts().productName, WishOf(permission)),
                  .rows = {{{SystemItemLook::Choice, "Allow", allow}},
                           {{SystemItemLook::Choice, "Don't allow", refuse}}},
                  .onBack = tell});
}

void DesktopPermissions::Set(const std::string& permission, PermissionState state) {
    storage.SetInt("permission " + permission, static_cast<int>(state));
    // Dropping the mark lets a permission that is set back to MayAsk be refused twice again.
    storage.DeleteKey("refused " + permission);
    storage.Save();
}

PermissionState DesktopPermissions::Stored(const std::string& permission) const {
    return PermissionState(
        storage.GetInt("permission " + permission, static_cast<int>(PermissionState::MayAsk)));
}

bool DesktopPermissions::WasRefused(const std::string& permission) const {
    return storage.HasKey("refused " + permission);
}

void DesktopPermissions::Refuse(const std::string& permission) {
    // On the second refusal Set stores Denied and removes the mark, so WasRefused is false for a
    // denied permission.
    if (WasRefused(permission)) return Set(permission, PermissionState::Denied);
    storage.SetInt("refused " + permission, 1);
    storage.Save();
}

}  // namespace engine
