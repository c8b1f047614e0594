#pragma once

#include "engine/core/tasks/task.h"
#include "foundation/diagnostics/result.h"

#include <vector>

namespace platform::consent {

class ICancelablePopup {
public:
    virtual ~ICancelablePopup() = default;
    virtual void Cancel() = 0;
};

// The popups around the deletion of an account; the deletion itself is the caller's. They lock the screen and
// take the back key. One that can't be shown ends its task at once.
class AccountDeletionHelper {
public:
    // Whether the player is sure. By then the popups are gone and the screen is free.
    static engine::Task<bool> Show();
    // The reason is not shown.
    static engine::Task<> ShowFailPopup(foundation::ErrorReason error);
    // The popup and the lock stay after OK: the caller quits.
    static engine::Task<> ShowCompleteAndQuitPopup();

    // The back action: cancels the popup on top.
    static void ClosePopup();
    // The active popups, the top one last.
    static const std::vector<ICancelablePopup*>& CancelablePopups();
    static void AddCancelablePopup(ICancelablePopup& popup);
    // Wherever it stands; that it isn't on top is reported.
    static void RemoveCancelablePopup(ICancelablePopup& popup);
    static void Dispose();
};

}  // namespace platform::consent
