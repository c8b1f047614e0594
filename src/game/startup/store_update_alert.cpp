/*
 * Asks the remote configuration whether a newer version is on offer for the current one, and puts
 * a native alert to the player if so. A mandatory offer goes round between alert and store, while
 * an optional one is asked once and ends in the store, in a recorded skip or in nothing.
 */
#include "game/startup/store_update_alert.h"

#include "engine/core/frame_loop.h"
#include "game/meta/economy/store/iap_helper.h"
#include "platform/device/awaited_alert.h"
#include "platform/device/native_interface.h"
#include "platform/profile/profile.h"
#include "platform/remote_config/store_update.h"

namespace game {
namespace {

using platform::NativeInterface;
using platform::remote_config::StoreUpdate;
using platform::remote_config::StoreUpdateHelper;

std::string TextOr(const std::string& text, const char* otherwise) {
    return text.empty() ? otherwise : text;
}

engine::Task<std::optional<bool>> AskToUpdate(const StoreUpdate& update) {
    // The lambda copies the update, so it does not depend on the caller's reference when it runs.
    return platform::AwaitAlert([update](platform::AnswerCallback answer) {
        NativeInterface::ShowAlert(
            TextOr(update.Title(), "Update Available!"),
            TextOr(update.Message(), "A new version is ready!\nUpdate now for a better experience"),
            TextOr(update.Button(), "Update"), update.IsOptionalUpdate() ? "Later" : "", std::move(answer));
    });
}

}  // namespace

engine::Task<> CheckAndShowStoreUpdatePopupAsync() {
    const auto offer =
        co_await StoreUpdateHelper::CheckForStoreUpdateAsync(platform::Profile::CurrentVersion());
    if (!offer.isOffered) co_return;
    const StoreUpdate& update = offer.record.value();
    // The answer is ignored here, since either way the store opens and the alert returns after a
    // delay of 1.
    while (!update.IsOptionalUpdate()) {
        co_await AskToUpdate(update);
        IAPHelper::OpenStore();
        co_await engine::Delay(1);
    }
    const std::optional<bool> isWanted = co_await AskToUpdate(update);
    // An offer that the player never saw is made again at the next start.
    if (!isWanted) co_return;
    if (*isWanted) {
        IAPHelper::OpenStore();
    } else {
        // Only an explicit refusal records the version.
        StoreUpdateHelper::SetLastSkippedVersion(update.Version());
    }
}

}  // namespace game
