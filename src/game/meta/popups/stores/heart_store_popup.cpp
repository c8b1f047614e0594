/*
 * Offers ways to get lives back: coins, a video, or the inbox. It keeps a snapshot of the heart
 * count and the unlimited state; a loop each second and the wallet's callback compare it with the
 * present and redraw the view when it differs. Refill, video and inbox mail all end in
 * AnimateHeartGain, which grants first, then closes the popup and plays the animation. That task
 * outlives the popup, so it runs in the application scope.
 */
#include "game/meta/popups/stores/heart_store_popup.h"

#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/guard.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/lives/inbox_system.h"
#include "game/meta/economy/screens/frozen_bars.h"
#include "game/meta/economy/store/item_id.h"
#include "game/meta/economy/store/store_constants.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/shop/banners/base_popup_bottom_banner_handler.h"
#include "game/meta/shop/popups/shop_popup.h"
#include "game/meta/shop/video/reward_video_ads.h"
#include "game/ui/pages/page_utility.h"
#include "game/ui/status/heart_status.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "platform/time/utility/timer_manager.h"
#include "services/team/team_db_controller.h"
#include "ui/popup/popup_manager.h"

namespace game {
namespace {

constexpr const char* lifeZone = "life";
// The panel is 250 lower when there are no offers to hold.
constexpr engine::Vec2 sizeWithOffers{580, 780}, sizeWithoutOffers{580, 530};

}  // namespace

engine::Task<> HeartStorePopup::Show(ui::BasePopupHandler* caller, PopupUtility::Callback callback) {
    // The caller is passed twice: once for the popup system, and once as the parameter that
    // OnWillEnter reads back into popupFrom.
    co_await PopupUtility::ShowSpuriously(Name, caller, std::move(callback),
                                          engine::Handle<ui::BasePopupHandler>(caller));
}

bool HeartStorePopup::IsHeartFull() {
    return HeartManager::Instance().IsFull();
}

bool HeartStorePopup::IsInfinityHeart() {
    return HeartManager::Instance().IsInfiniteHeart();
}

void HeartStorePopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    // Has to precede Init, whose choice of buttons depends on which popup opened this one.
    popupFrom = param.Or<engine::Handle<ui::BasePopupHandler>>();
    Init();
    popupBottomBannerHandler->InitBannersWithChanceInfo(LogHelper::How::ICON_TOUCH);
    LogHelper::CreateChanceLoggerIfNotExist(lifeZone, LogHelper::How::ICON_TOUCH);
    StatusOverlay::ShowUpOnPopup(CoinStatusParam(true), HeartStatusParam(false, false));
}

void HeartStorePopup::OnWillLeave() {
    BasePopupHandler::OnWillLeave();
    LogHelper::RemoveChanceProcessIfExist(lifeZone);
    StatusOverlay::ShowDownUnderPopup();
}

void HeartStorePopup::OnDidLeave() {
    popupBottomBannerHandler->UnInit();
}

void HeartStorePopup::WhenEnabled() {
    StartRoutine(CoCountDown());
    // Catches changes between two ticks of the countdown. The callback captures this, so the
    // subscription must not outlive the popup.
    walletChanges = Wallet::ItemChangedCallback().Add(
        [this](const InventoryItem& item, int, ItemCount) { OnItemChanged(item); });
}

// -- what it shows

void HeartStorePopup::Init() {
    // These two values are the snapshot Refresh compares with, so each full redraw also renews it.
    initialHeartCount = HeartManager::Instance().GetHeart();
    initialInfinityHeart = IsInfinityHeart();
    UpdateToSetButtonsActive();
    currentHeartCountText->SetText(std::to_string(initialHeartCount));
    refillCostText->SetText(std::to_string(RefillPrice()));
    heartRoot->SetActive(!initialInfinityHeart);
    infinityRoot->SetActive(initialInfinityHeart);
}

engine::Task<> HeartStorePopup::CoCountDown() {
    for (;;) {
        foundation::Guard("HeartStorePopup.Refresh", [this] {
            // Lives that have come due are added first, so that Refresh shows them in the same
            // tick.
            HeartManager::Instance().Refill();
            Refresh();
        });
        co_await engine::Delay(1);
    }
}

void HeartStorePopup::OnItemChanged(const InventoryItem& item) {
    if (item.id == ItemId::Heart) Refresh();
}

void HeartStorePopup::Refresh() {
    // With a snapshot of 3 and 4 hearts now, Init redraws and stores 4; the next tick finds no
    // difference and just moves the timer on.
    if (HeartManager::Instance().GetHeart() != initialHeartCount || IsInfinityHeart() != initialInfinityHeart)
        Init();
    ShowTimer();
}

void HeartStorePopup::ShowTimer() {
    HeartManager& lives = HeartManager::Instance();
    // Tested before the full state, since unlimited lives have their own text and timer whatever
    // the count is.
    if (IsInfinityHeart()) {
        messageText->SetText("Unlimited Life:");
        if (const auto timer = lives.GetInfiniteHeartTimer()) {
            const auto format = platform::utility::TimerManager::GetHeartTimeFormat(timer->Span());
            remainTimerText->SetText(timer->DisplayByFormat(format));
        }
        return;
    }
    messageText->SetText("Next life in:");
    if (IsHeartFull()) return remainTimerText->SetText("Full!");
    // In the running program the format reads mm\:ss, the doubled backslash being one character.
    if (const auto timer = lives.GetHeartTimer()) remainTimerText->SetText(timer->DisplayByFormat("mm\\:ss"));
}

void HeartStorePopup::UpdateToSetButtonsActive() {
    const bool hasMail = InboxSystem::MailCount() > 0;
    // After a failed level a mail can be used at once, without going through the inbox.
    const bool takesFromInbox = hasMail && IsOpenedFrom("FailPopup");
    const bool hasInbox = hasMail || services::team::TeamDBController::Instance().IsOpen();
    // The inbox can be opened just from the main page, and not when the player was on the way into
    // a level through ReadyPopup.
    const bool leadsToInbox = hasInbox && PageUtility::IsOn("MainPage") && !IsOpenedFrom("ReadyPopup");
    const bool lacksLives = !IsInfinityHeart() && !IsHeartFull();
    goButtonRoot->SetActive(lacksLives);
    panel->SetSize(lacksLives ? sizeWithOffers : sizeWithoutOffers);
    refillButton->SetActive(lacksLives);
    useOneInboxButton->SetActive(lacksLives && takesFromInbox);
    viewInboxButton->SetActive(lacksLives && leadsToInbox);
    // The video is offered when neither inbox button is. For example, 2 of 5 hearts, no mail and a
    // closed team service give refill and video; one mail with FailPopup as the opener, away from
    // the main page, gives refill and the take-one button.
    watchAdButton->SetActive(lacksLives && !takesFromInbox && !leadsToInbox);
}

bool HeartStorePopup::IsOpenedFrom(std::string_view popupName) const {
    // The handle is tested first, as the popup that opened this one may be gone or there may have
    // been none.
    return popupFrom && popupFrom->GetName() == popupName;
}

// -- the offers

void HeartStorePopup::OnClickRefill() {
    Refill();
}

void HeartStorePopup::Refill() {
    const int maxHeart = HeartManager::Instance().MaxHeart();
    // With a maximum of 5 and 3 hearts this is 2. It is taken before the grant, because the log
    // needs the amount bought and afterwards the difference would be gone.
    const int missing = maxHeart - HeartManager::Instance().GetHeart();
    // The last one may have come since the button was drawn.
    if (missing <= 0) return;
    // Too few coins lead to the shop with nothing spent; exactly the price is enough.
    if (Wallet::GetItemCount(ItemId::Coin) < RefillPrice()) return ShopPopup::Show(this);
    // Held until Refill returns, so the batch spans the payment and whatever part of the heart
    // gain runs before then.
    const engine::Preferences::Batch oneWrite;
    Wallet::Use(ItemId::Coin, RefillPrice(), Name);
    Wallet::Save();
    SFXSoundIntervalHelper::Play("coin_use");
    // The grant captures just the number and not the popup, which is closed while the task is
    // still running.
    foundation::ApplicationScope().Run(AnimateHeartGain(maxHeart, ExposeCount::Yes, [missing] {
        HeartManager::Instance().SetMaxHeartStatus("buy_heart");
        LogRefill(RefillPrice(), missing);
    }));
}

void HeartStorePopup::LogRefill(int price, int amount) {
    LogHelper::ChanceClassification(lifeZone, LogHelper::Classification::USECOIN, ItemId::Heart);
    LogHelper::EndChanceProcessIfExist(lifeZone, store::Constants::SUCCESS);
    LogHelper::SendBuyWithCoins(ItemId::Heart, amount, price, lifeZone);
}

void HeartStorePopup::OnClickWatchAd() {
    foundation::ApplicationScope().Run(WatchAd());
}

engine::Task<> HeartStorePopup::WatchAd() {
    // Without a completed video there is no heart, and the popup stays open.
    if (!co_await RewardVideoAds::ShowVideoAd(lifeZone)) co_return;
    co_await AnimateHeartGain(1, ExposeCount::No, [] {
        HeartManager::Instance().AddHeart(1, lifeZone);
        LogHelper::SendEarnLog(ItemId::Heart, 1, lifeZone, Earned::ByAd);
    });
}

void HeartStorePopup::OnClickTake1HeartInbox() {
    // Receiving the mail is itself the grant, so the heart comes from the mail and is not added a
    // second time.
    foundation::ApplicationScope().Run(
        AnimateHeartGain(1, ExposeCount::No, InboxSystem::ReceiveFirstHeartMail));
}

engine::Task<> HeartStorePopup::AnimateHeartGain(int count, ExposeCount exposeCount,
                                                 std::function<void()> grant) {
    // Has to be made before the grant, so that the bars do not jump to the new count ahead of the
    // animation. As a local of the coroutine it lasts until the animation has ended.
    const FrozenBars frozen;
    grant();
    // The popup closes here, and what follows uses just the task's own parameters and no member.
    OnEscapeKey();
    co_await StatusOverlay::AnimateGetHeart(RewardInfo::Heart(count), {}, exposeCount);
}

void HeartStorePopup::OnClickViewInbox() {
    // The inbox is not opened here; the close parameter asks whoever receives it to do that.
    ui::PopupManager::Close(HeartStatus::CloseParam::ShowInboxPopup);
}

void HeartStorePopup::OnClickClose() {
    OnEscapeKey();
}

void HeartStorePopup::OnEscapeKey() {
    ui::PopupManager::CloseByName(Name);
}

void HeartStorePopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("panel", panel)
        .Add("popupBottomBannerHandler", popupBottomBannerHandler)
        .Add("goButtonRoot", goButtonRoot)
        .Add("refillButton", refillButton)
        .Add("watchAdButton", watchAdButton)
        .Add("viewInboxButton", viewInboxButton)
        .Add("useOneInboxButton", useOneInboxButton)
        .Add("currentHeartCountText", currentHeartCountText)
        .Add("remainTimerText", remainTimerText)
        .Add("refillCostText", refillCostText)
        .Add("messageText", messageText)
        .Add("heartRoot", heartRoot)
        .Add("infinityRoot", infinityRoot)
        .Operation("OnClickRefill", [this] { OnClickRefill(); })
        .Operation("OnClickWatchAd", [this] { OnClickWatchAd(); })
        .Operation("OnClickTake1HeartInbox", [this] { OnClickTake1HeartInbox(); })
        .Operation("OnClickViewInbox", [this] { OnClickViewInbox(); });
}

}  // namespace game
