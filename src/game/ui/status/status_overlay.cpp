/*
 * Decides how the heart and coin bars stand, from the main page, a stack of wishes made for
 * popups, and the rewards still flying to a bar. Pages, tabs and popups change that state and then
 * call Arrange, which works out a Stand for each bar and applies it, opening or closing the
 * overlay as needed. Hiding and showing move the bars themselves and leave a mark in outSince for
 * the next Arrange to read. Until SetUpMediators has run there is no inited overlay, and the
 * static calls leave the bars alone.
 */
#include "game/ui/status/status_overlay.h"

#include "engine/core/tasks/waits.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/play/play_page.h"
#include "game/ui/status/coin_status.h"
#include "game/ui/status/gain/gain_item_helper.h"
#include "game/ui/status/heart_status.h"
#include "ui/lock/screen_lock.h"
#include "ui/page/page_manager.h"
#include "ui/popup/popup_manager.h"

namespace game {

using namespace engine;
using ui::OverlayManager;
using ui::PopupManager;

namespace {

// For infinite hearts and for those that go to the inbox; other hearts keep the scale of 1 that
// Start gives them.
constexpr float largeHeartScale = 1.3f;

struct InitedOverlay : foundation::Singleton<InitedOverlay> {
    // Filled by SetUpMediators and not on entry, so Inited gives nothing until the mediators have
    // come.
    Handle<StatusOverlay> instance;
};

template <typename Param>
Param TiedToTopPopup(Param param) {
    // The popup on top at the time of the call is remembered, and the callback is skipped once
    // that popup is gone. Without a popup or a callback there is nothing to tie.
    const Handle<ui::PopupHandler> popup = PopupManager::CurrentPopup<ui::PopupHandler>();
    if (!popup || !param.onPopupShowUpAgain) return param;
    param.onPopupShowUpAgain = [popup, callback = std::move(param.onPopupShowUpAgain)] {
        if (popup) callback();
    };
    return param;
}

// The bar is passed only to pick the overload, so that StandOf can be one template for both bars.
CoinStatusParam ParamOnPage(const CoinStatus&, bool takesTaps) {
    return CoinStatusParam(takesTaps, true);
}

HeartStatusParam ParamOnPage(const HeartStatus&, bool takesTaps) {
    return HeartStatusParam(takesTaps, takesTaps, true);
}

bool MayTap(const CoinStatus&) {
    // While the coin bar's updates are switched off it takes no taps; AnimateGetCoin switches them
    // on again at its end.
    return CoinStatus::AutoUpdate();
}

// In a level there is nothing to do about lives unless some are missing.
bool MayTap(const HeartStatus&) {
    if (!ui::PageManager::CurrentPage<PlayPage>()) return true;
    return !HeartManager::Instance().IsFull() && !HeartManager::Instance().IsInfiniteHeart();
}

// While something flies to a bar.
class [[nodiscard]] Landing {
public:
    // The bar must exist here but may be destroyed during the flight, hence the check in the
    // destructor. A copy would take the same flight off twice.
    explicit Landing(Handle<StatusBar> bar) : bar(bar) { bar->AddFlights(1); }
    Landing(const Landing&) = delete;
    Landing& operator=(const Landing&) = delete;
    ~Landing() {
        if (bar) bar->AddFlights(-1);
    }

private:
    Handle<StatusBar> bar;
};

Task<> HoldScreenFor(Handle<StatusBar> bar, Task<> flight, std::function<void()> afterwards) {
    // Held to the end of the coroutine, so the screen is still locked while the bars are arranged.
    const ui::ScreenLock lock;
    {
        // The inner block takes the flight off the count before Arrange runs. Otherwise StandOf
        // would still see it and refuse taps, and a bar that nobody asks for would stay up.
        const Landing landing(bar);
        co_await foundation::Guard("StatusOverlay.Animate", std::move(flight));
    }
    // This comes before Arrange because for coins it switches the updates back on, which MayTap
    // reads.
    if (afterwards) afterwards();
    StatusOverlay::Arrange();
}

Task<> FlyToItsEnd(StatusBar& bar, Task<> flight, std::function<void()> afterwards = {}) {
    return WithCancellation(HoldScreenFor(bar, std::move(flight), std::move(afterwards)), {},
                            foundation::ApplicationScope());
}

}  // namespace

StatusOverlay* StatusOverlay::Inited() {
    return InitedOverlay::Instance().instance.Get();
}

// -- how the bars stand

template <typename Bar>
StatusOverlay::Stand<typename Bar::Param> StatusOverlay::StandOf(const Bar& bar) const {
    using Param = typename Bar::Param;
    // On the shop's own tab a tap could lead nowhere.
    Stand<Param> stand{isOnMainPage, outSince.has_value(), {}, ParamOnPage(bar, !isOnShopTab), false};
    // The main page is the ground, and each later wish that has a param for this bar replaces what
    // lies below it, so the topmost one wins. Depth counts from 1 to match outSince, which holds
    // the number of wishes at the time of hiding: with outSince 2, wishes 1 and 2 are out, while a
    // third made afterwards is in sight.
    for (size_t depth = 1; depth <= wishes.size(); ++depth) {
        const Wish& wish = wishes[depth - 1];
        const auto& param = std::get<std::optional<Param>>(wish.params);
        // A wish for the other bar only leaves this one as it stood.
        if (!param) continue;
        stand = {true, outSince >= depth, wish.layer.value_or(stand.layer), *param, false};
    }
    if (!stand.isSeen && bar.HasFlights() && bar.Object().IsSwitchedOn()) {
        // Nobody asks for it any more, but it stays until all has landed.
        const Canvas& canvas = bar.DrawRoot();
        // These are the bar's present values, so arranging it changes nothing but whether it takes
        // taps.
        stand = {true, bar.IsOut(), {canvas.SortingLayer(), canvas.SortingOrder()}, bar.StatusParam(), false};
    }
    // The param may allow taps, but a flight or the state of the game can still forbid them.
    stand.takesTaps = stand.param.willInteract && !bar.HasFlights() && MayTap(bar);
    return stand;
}

void StatusOverlay::Arrange() {
    StatusOverlay* const overlay = Inited();
    if (!overlay) return;
    // Both stands are worked out before either bar is touched, as StandOf reads layers and flights
    // from the bars themselves.
    const auto hearts = overlay->StandOf(*overlay->heartStatus);
    const auto coins = overlay->StandOf(*overlay->coinStatus);
    const bool isNeeded = hearts.isSeen || coins.isSeen;
    // Opened before the bars are arranged and closed only after, since OnDidLeave switches both
    // off.
    if (isNeeded) OverlayManager::Show(Name);
    ArrangeBar(*overlay->heartStatus, hearts);
    ArrangeBar(*overlay->coinStatus, coins);
    if (!isNeeded) OverlayManager::Close(Name);
}

template <typename Bar>
void StatusOverlay::ArrangeBar(Bar& bar, const Stand<typename Bar::Param>& stand) {
    bar.DrawRoot().SetSortingLayer(stand.layer.name);
    bar.DrawRoot().SetSortingOrder(stand.layer.order);
    // A slide that is under way goes on.
    if (bar.IsOut() != stand.isOut) stand.isOut ? bar.HideDirectly() : bar.ShowDirectly();
    bar.SetActive(stand.isSeen);
    // The bar is told whether to block, hence the negation.
    bar.ToggleToBlockInteraction(stand.param, !stand.takesTaps);
}

// -- the main page

void StatusOverlay::ShowUpFromMainPage(ICoinStatusMediator* mainPage, IHeartStatusMediator* heartManager) {
    const StatusOverlayParam param{mainPage, heartManager};
    // A popup that has it open must not leave the bars with the page that was before.
    if (Inited() && OverlayManager::IsActive(Name)) return Inited()->SetUpMediators(param);
    OverlayManager::Show(Name, param);
}

void StatusOverlay::ShowDownFromMainPage() {
    if (!Inited()) return;
    // Only the ground is taken away: bars that a popup's wish asks for stay up.
    Inited()->isOnMainPage = false;
    Arrange();
}

void StatusOverlay::OnWillEnter(const ui::AnyValue& param) {
    foundation::Debugger::Log("Status Inited");
    // Arrange opens the overlay by name alone. No mediators come then, so the bars keep those they
    // have and the main page does not count as open.
    if (const auto* mediators = param.As<StatusOverlayParam>()) SetUpMediators(*mediators);
    GainItemHelper::AddAsListener(GainItemHelper::CoinKey, *coinStatus);
    GainItemHelper::AddAsListener(GainItemHelper::HeartKey, *heartStatus);
}

void StatusOverlay::SetUpMediators(const StatusOverlayParam& param) {
    heartStatus->InitOverlay(*this, param.heartManager);
    coinStatus->InitOverlay(*this, param.mainPage);
    foundation::Debugger::Log("StatusOverlay Inited");
    // Has to be set before Arrange, which does nothing without an inited overlay. The mediators go
    // in first, so the bars have them when they are arranged.
    InitedOverlay::Instance().instance = this;
    isOnMainPage = true;
    Arrange();
}

// Also when it was closed from elsewhere.
void StatusOverlay::OnDidLeave() {
    // The wishes are kept, so a later Arrange opens the overlay again if one of them is left.
    isOnMainPage = false;
    heartStatus->SetActive(false);
    coinStatus->SetActive(false);
    GainItemHelper::ReleaseFromListener(GainItemHelper::CoinKey);
    GainItemHelper::ReleaseFromListener(GainItemHelper::HeartKey);
}

void StatusOverlay::ShopOnShopTab(bool isEnter) {
    if (!Inited()) return;
    // Changes only the params used on the main page; a wish brings its own.
    Inited()->isOnShopTab = isEnter;
    Arrange();
}

// -- above popups

std::optional<StatusOverlay::Layer> StatusOverlay::LayerAboveTopPopup() {
    // Of whatever kind, chests too: the bars' own layer lies under every curtain.
    const auto* const popup = PopupManager::CurrentPopup<ui::PopupHandler>();
    if (!popup) return {};
    // A group on the popup itself goes before a canvas, and one order higher puts the bars just
    // above it: 20 becomes 21. With neither, StandOf keeps the layer from below.
    if (const auto* const group = popup->Object().Get<SortingGroup>())
        return Layer{group->SortingLayer(), group->SortingOrder() + 1};
    if (const auto* const canvas = popup->Object().GetBelow<Canvas>())
        return Layer{canvas->SortingLayer(), canvas->SortingOrder() + 1};
    return {};
}

void StatusOverlay::ShowUpOnPopup(CoinStatusParam coinStatusParam, HeartStatusParam heartStatusParam,
                                  SelectStatus selectStatus) {
    if (!Inited()) return;
    // The layer is read now and not followed later, so the popup has to be on top already when
    // this is called.
    Wish wish{LayerAboveTopPopup(), {}};
    // Each test shuts out the other bar's choice, so any further value of SelectStatus sets both.
    // Hearts are at index 0 and coins at 1, the reverse of the parameters.
    if (selectStatus != SelectStatus::CoinStatus)
        std::get<0>(wish.params) = TiedToTopPopup(std::move(heartStatusParam));
    if (selectStatus != SelectStatus::HeartStatus)
        std::get<1>(wish.params) = TiedToTopPopup(std::move(coinStatusParam));
    Inited()->wishes.push_back(std::move(wish));
    Arrange();
}

// Takes back the latest wish, whoever made it, so calls must pair with ShowUpOnPopup in reverse
// order. If the bars were hidden at 2 wishes and 1 is left, the mark is dropped and they return;
// hidden at 0, they stay out.
void StatusOverlay::ShowDownUnderPopup() {
    StatusOverlay* const overlay = Inited();
    if (!overlay || overlay->wishes.empty()) return;
    overlay->wishes.pop_back();
    // Whoever hid them has gone without showing them again.
    if (overlay->outSince > overlay->wishes.size()) overlay->outSince.reset();
    Arrange();
}

// -- flights

Task<> StatusOverlay::AnimateGetCoin(int count, std::optional<Vec3> startPos) {
    CoinStatus* const bar = CoinStatus::Instance();
    if (!bar) {
        // Even with no bar to fly to, the updates are switched on again, so a caller that had
        // switched them off is not left waiting.
        CoinStatus::EnableAutoUpdate();
        return {};
    }
    return FlyToItsEnd(
        *bar,
        startPos ? bar->AnimateGroupCoinAtSpecificStartPos(count, *startPos) : bar->AnimateGroupCoin(count),
        CoinStatus::EnableAutoUpdate);
}

Task<> StatusOverlay::AnimateGetHeart(const RewardInfo& rewardInfo, Vec3 startPos, ExposeCount exposeCount) {
    HeartStatus* const bar = HeartStatus::Instance();
    // Infinite hearts have their own call below; here they end at once without a flight.
    if (!bar || rewardInfo.itemId != ItemId::Heart) return {};
    const bool isExposeCount = exposeCount == ExposeCount::Yes;
    if (!rewardInfo.isInbox)
        return FlyToItsEnd(*bar,
                           bar->Animate1Heart(rewardInfo, {.pos = startPos, .isExposeCount = isExposeCount}));
    return FlyToItsEnd(*bar, bar->Animate1HeartToInbox(rewardInfo, {.textPos = TextPos::RightBottom,
                                                                    .isExposeCount = isExposeCount,
                                                                    .scale = largeHeartScale}));
}

Task<> StatusOverlay::AnimateGetInfiniteHeart(const RewardInfo& rewardInfo, Vec3 startPos) {
    HeartStatus* const bar = HeartStatus::Instance();
    if (!bar || rewardInfo.itemId != ItemId::InfiniteHeart) return {};
    return FlyToItsEnd(*bar, bar->Animate1Heart(rewardInfo, {.pos = startPos, .scale = largeHeartScale}));
}

// This does not arrange the bars itself, and MayTap is asked only when they are, so a change in
// taps shows at the next Arrange.
void StatusOverlay::DisableAutoUpdate() {
    CoinStatus::DisableAutoUpdate();
    HeartStatus::DisableAutoUpdate();
}

void StatusOverlay::EnableAutoUpdate() {
    CoinStatus::EnableAutoUpdate();
    HeartStatus::EnableAutoUpdate();
}

// -- out of sight and back

void StatusOverlay::HideDirectly() {
    StatusOverlay* const overlay = Inited();
    if (!overlay) return;
    // The mark covers the wishes made so far, so a popup that asks for the bars later still gets
    // them in sight.
    overlay->outSince = overlay->wishes.size();
    overlay->heartStatus->HideDirectly();
    overlay->coinStatus->HideDirectly();
}

void StatusOverlay::ShowDirectly() {
    StatusOverlay* const overlay = Inited();
    if (!overlay) return;
    // Clears the mark at whatever depth it was set, so the wishes below are in sight again too.
    overlay->outSince.reset();
    overlay->heartStatus->ShowDirectly();
    overlay->coinStatus->ShowDirectly();
}

Sequence StatusOverlay::AnimShow(double duration) {
    // Without an overlay the caller gets an empty sequence.
    Sequence both;
    StatusOverlay* const overlay = Inited();
    if (!overlay) return both;
    overlay->outSince.reset();
    return both.Join(overlay->heartStatus->AnimShow(duration)).Join(overlay->coinStatus->AnimShow(duration));
}

Sequence StatusOverlay::AnimHide(double duration) {
    Sequence both;
    StatusOverlay* const overlay = Inited();
    if (!overlay) return both;
    // Marked before the slide starts: an Arrange in the meantime then agrees with the bars' own
    // isOut and lets the slide go on.
    overlay->outSince = overlay->wishes.size();
    return both.Join(overlay->heartStatus->AnimHide(duration)).Join(overlay->coinStatus->AnimHide(duration));
}

void StatusOverlay::Describe(Fields& fields) {
    // Both must be set, as the bars are used without a check for null.
    fields.Add("heartStatus", heartStatus).Add("coinStatus", coinStatus);
}

}  // namespace game
