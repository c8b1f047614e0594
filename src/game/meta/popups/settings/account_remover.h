#pragma once

#include "engine/core/tasks/task.h"
#include "engine/scene/component.h"
#include "foundation/diagnostics/result.h"

namespace game {

// The button that deletes the player's account. The game then quits, and starts anew as if just installed.
class AccountRemover final : public engine::Component {
public:
    static constexpr const char* AccountDeletedKey = "ACCOUNT_DELETED";

    // At the start, before anyone reads a preference.
    static void CheckAccountDeletion();
    // This game ends with its account, whoever has ended that.
    static bool HasBegun();
    static engine::Task<> ShowDeleteAccountPopup();
    static engine::Task<foundation::ErrorReason> ProcessDeleteAccount();
    static void OnClickButton();

    void Describe(engine::Fields& fields) override;
};

}  // namespace game
