/*
 * Limits the update notice to one showing per target version, for installs older than that target.
 * The preference key contains the target, so raising TargetMinVersion makes the notice due again.
 */
#include "game/meta/popups/notices/update_popup.h"

#include "foundation/settings/dotted_version.h"
#include "game/board/storage/prefs_helper.h"
#include "platform/profile/profile.h"

namespace game {
namespace {

foundation::DottedVersion UpdateTarget() {
    return foundation::DottedVersion::TryParse(UpdatePopup::TargetMinVersion).value();
}

std::string UpdateShownKey() {
    return "SHOW_UPDATE_POPUP_THIS_VERSION_" + UpdateTarget().ToString();
}

}  // namespace

bool UpdatePopup::IsShown() {
    return PrefsHelper::GetBool(UpdateShownKey());
}

bool UpdatePopup::CanShowUpdatePopup() {
    const auto installed = foundation::DottedVersion::TryParse(platform::Profile::InstallVersion());
    // An unreadable install version means no popup.
    return installed && *installed < UpdateTarget() && !IsShown();
}

void UpdatePopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    // Marked on opening, so it counts as shown however it is closed.
    PrefsHelper::SetBool(UpdateShownKey(), true);
}

}  // namespace game
