/*
 * Fills the popup that offers the premium track and the one that confirms its purchase. Opening
 * the offer keeps its parameter, starts the countdown and writes the season's texts, the
 * comparison of life maximums and the price. A tap on the buy button runs ClickBuy, which waits
 * for PremiumPassHelper::Buy and closes the popup by name with the outcome. Both popups hold a
 * PremiumPassMoveBadge, which is shown only when the pass is offered as a continue.
 */
#include "game/meta/pass/popups/activation_popups.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/store/shop_item.h"
#include "game/meta/home/main_page.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/shop/store/store_data.h"
#include "game/play/continues/continue_helper.h"
#include "game/play/continues/move_badges.h"
#include "game/ui/widgets/timers/tick_timer_holders.h"
#include "ui/page/page_manager.h"
#include "ui/popup/popup_manager.h"

#include <fmt/format.h>

namespace game {

std::string PremiumPassMaxHeartPicture::Description() {
    return fmt::format("{0} Lives instead of {1}", PremiumPassHelper::MaxHeart,
                       HeartManager::DefaultMaxHeart);
}

void PremiumPassMaxHeartPicture::Init() {
    defaultHeartCount->SetText(std::to_string(HeartManager::DefaultMaxHeart));
    premiumMaxHeartCount->SetText(std::to_string(PremiumPassHelper::MaxHeart));
}

void PremiumPassMaxHeartPicture::Describe(engine::Fields& fields) {
    fields.Add("defaultHeartCount", defaultHeartCount).Add("premiumMaxHeartCount", premiumMaxHeartCount);
}

void PremiumPassMoveBadge::SetBadge(bool isContinue) const {
    goBadge->SetActive(isContinue);
    // The number of moves is read anew at each opening as a continue; otherwise the badge is
    // hidden and its old text does no harm.
    if (isContinue) continueMoveBadge->SetBadgeText(ContinueHelper::CurrentAddMove());
}

void PremiumPassMoveBadge::Describe(engine::Fields& fields) {
    fields.Add("goBadge", goBadge).Add("continueMoveBadge", continueMoveBadge);
}

// -- the offer

void PremiumPassPurchasePopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    // Opened without a Param, the popup goes on with the last one, at first the defaults:
    // MainPopup and no continue.
    cachedParam = param.Or(cachedParam);
    // The timer's callback may have disabled the button in an earlier opening. This has to come
    // before StartTimer, or it could undo a callback that has already run.
    buyButton->SetInteractable(true);
    if (const auto timer = PremiumPassHelper::Timer())
        popupTimer->StartTimer(*timer, [this] { buyButton->SetInteractable(false); });

    const PremiumPassSeasonalUIData& season = PremiumPassHelper::CurrentPlayingSeasonalUIData();
    title->SetText(season.title);
    description->SetText("Activate " + season.StyleTitleInPurchasePopup() +
                         " to get\nrewards until the event ends!");
    SetContents();
    badge.SetBadge(cachedParam.isContinue);
}

void PremiumPassPurchasePopup::SetContents() {
    heartDescription->SetText(PremiumPassMaxHeartPicture::Description());
    picture->Init();
    // If the store has no such item, the label keeps the text it had.
    if (const ShopItem* const item = StoreData::FindShopItem(PremiumPassController::BundleId))
        priceText->SetText(item->GetPriceString());
}

void PremiumPassPurchasePopup::OnClickBuy() const {
    // ClickBuy is static and takes the place by value, so a purchase under way uses no member of
    // this popup and can finish without it.
    foundation::ApplicationScope().Run(ClickBuy(cachedParam.buyPlaceType));
}

engine::Task<> PremiumPassPurchasePopup::ClickBuy(PremiumPassBuyPlaceType place) {
    using CloseParam = PremiumPassPopupCloseParam;
    CloseParam purchase{CloseParam::Type::Purchase};
    // Made before the wait for Buy, and only over the main page. When the purchase fails, the
    // default CloseParam is sent instead and these lives go nowhere.
    if (ui::PageManager::CurrentPage<MainPage>()) purchase.livesToFly = std::make_shared<FrozenLives>();
    const bool isActivated = co_await PremiumPassHelper::Buy(place);
    ui::PopupManager::CloseByName(Name, isActivated ? purchase : CloseParam());
}

void PremiumPassPurchasePopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    badge.Describe(fields);
    fields.Add("picture", picture)
        .Add("popupTimer", popupTimer)
        .Add("title", title)
        .Add("description", description)
        .Add("heartDescription", heartDescription)
        .Add("priceText", priceText)
        .Add("buyButton", buyButton)
        .Operation("OnClickBuy", [this] { OnClickBuy(); });
}

// -- the success

void PremiumPassPurchaseSuccessPopup::OnWillEnter(const ui::AnyValue& param) {
    BuySuccessPopup::OnWillEnter(param);
    // The parameter here is a bare bool, not the offer's Param. With anything else the badge stays
    // as it was.
    if (const bool* const isContinue = param.As<bool>()) badge.SetBadge(*isContinue);
}

void PremiumPassPurchaseSuccessPopup::Describe(engine::Fields& fields) {
    BuySuccessPopup::Describe(fields);
    badge.Describe(fields);
}

}  // namespace game
