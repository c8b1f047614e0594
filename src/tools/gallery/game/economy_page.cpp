/*
 * Puts the daily gift, the inbox, lives, operators' gifts, reward bundles and a shop price on one
 * page to try out. Simple buttons call the managers directly; those that must wait for a popup run
 * a coroutine in the application scope and act on the popup's answer. The status bars are added
 * before the buttons.
 */
#include "engine/core/enum_names.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/meta/economy/daily_gift/daily_gift_manager.h"
#include "game/meta/economy/gifts/custom_hollicot_helper.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/rewards/reward_manager.h"
#include "game/meta/economy/screens/daily_gift_popup.h"
#include "game/meta/economy/screens/inbox_popup.h"
#include "game/meta/economy/screens/reward_bundle_drawer.h"
#include "game/meta/economy/store/tillward_instance.h"
#include "game/ui/status/status_overlay.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"
#include "ui/popup/popup_manager.h"
#include "ui/toast/toast_message_system.h"

namespace tools {

using namespace engine;

namespace {

// As the home does it, but at any level.
Task<> OfferDailyGift() {
    using game::DailyGiftManager;
    // Both cases end here with a toast and no popup: the whole series is done, or today's gift has
    // already been taken.
    if (DailyGiftManager::IsComplete() || DailyGiftManager::IsTodayGiftReceived()) {
        ui::ToastMessageSystem::Instance().ShowMessage("No gift is due");
        co_return;
    }
    // The popup's answer decides what follows. If it holds no RewardParam, As gives null and
    // nothing is granted.
    const ui::AnyValue answer = co_await ui::PopupManager::ShowAsync(game::DailyGiftPopup::Name);
    if (const auto* gift = answer.As<game::RewardParam>())
        co_await game::RewardManager::GiveRewardsAndShowAnim(*gift);
}

Task<> ReceiveOperatorsGifts() {
    // Awaited first, so the popup is asked for only after the load has finished.
    co_await game::CustomHollicotHelper::Load();
    const auto result = co_await game::CustomHollicotHelper::ShowReceiveItemsPopup();
    ui::ToastMessageSystem::Instance().ShowMessage("Gifts: " + EnumName(result));
}

void OpenInbox() {
    ui::PopupManager::Show(game::InboxPopup::Name);
}

// The views for players who have no mails; an inbox without any would close.
void OpenInboxAs(game::InboxPopup::View view) {
    // One default mail is added only when the count is zero, so repeated clicks don't pile up
    // mails while one is still there.
    if (game::InboxSystem::MailCount() == 0) game::InboxSystem::AddDefault("gallery");
    OpenInbox();
    // Counts on Show having made the inbox current by the time it returns. If another popup or
    // none is current, the lookup is null and the view isn't changed.
    if (auto* inbox = ui::PopupManager::CurrentPopup<game::InboxPopup>()) inbox->ShowView(view);
}

}  // namespace

void ShowEconomy(SceneObject& page) {
    using game::ItemKind;
    using View = game::InboxPopup::View;
    AddStatusOverlay(page);
    // No home stands behind the bars on this page, so the first argument is null; the status page
    // passes one. The overlay has to be added before it's told to show.
    game::StatusOverlay::ShowUpFromMainPage(nullptr, &game::HeartManager::Instance());
    AddButtonPairs(page, 420,
                   {{"Daily gift", [] { foundation::ApplicationScope().Run(OfferDailyGift()); }},
                    {"Forget gifts", game::DailyGiftManager::ResetAsCheat},
                    {"Inbox", OpenInbox},
                    {"Three mails", [] { game::InboxSystem::AddHeartMail(3, "team_member"); }},
                    {"Ask view", [] { OpenInboxAs(View::Empty); }},
                    {"Join view", [] { OpenInboxAs(View::Join); }},
                    {"Use a life", [] { game::HeartManager::Instance().UseHeart(1, "gallery"); }},
                    {"Sent gifts", [] { foundation::ApplicationScope().Run(ReceiveOperatorsGifts()); }}});

    AddSprite(page, "icon_inbox", {0, -490});
    AddTemplate(page, "MailBadge", {40, -460});
    AddTray(page, {-330, -330, 660, 260});
    // One drawer for each tuple of kind, count and x, set 210 apart around the middle.
    for (const auto& [kind, count, x] :
         {std::tuple(ItemKind::Coin, 5000, -210.f), std::tuple(ItemKind::ReadyBooster, 2, 0.f),
          std::tuple(ItemKind::PlayBooster, 13, 210.f)})
        AddTemplate(page, "RewardBundleDrawer", {x, -200}).Get<game::RewardBundleDrawer>()->Init(kind, count);
    // The offer is looked up inside the reader and not while the page is built, so each reading
    // takes the name and price as they are then.
    AddReadout(page, {0, -390}, [] {
        const game::ShopItem* const offer = game::TillwardInstance::Required().GetShopItemByID("coin5000");
        return offer->name + ": " + offer->GetPriceString();
    });
}

}  // namespace tools
