/*
 * Registers six component classes with the engine under text names equal to their class names. The
 * strings are separate from the types, so renaming a class leaves its registered name as it was.
 */
#include "game/meta/economy/screens/components.h"

#include "engine/scene/scene.h"
#include "game/meta/economy/screens/daily_gift_popup.h"
#include "game/meta/economy/screens/inbox_popup.h"
#include "game/meta/economy/screens/mail_views.h"
#include "game/meta/economy/screens/reward_bundle_drawer.h"

namespace game {

void RegisterEconomyComponents() {
    engine::RegisterComponent<DailyGiftItem>("DailyGiftItem");
    engine::RegisterComponent<DailyGiftPopup>("DailyGiftPopup");
    engine::RegisterComponent<InboxPopup>("InboxPopup");
    engine::RegisterComponent<MailCount>("MailCount");
    engine::RegisterComponent<MailItem>("MailItem");
    engine::RegisterComponent<RewardBundleDrawer>("RewardBundleDrawer");
}

}  // namespace game
