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

constexpr const char* defaultSortLayer = "Tool";
constexpr float largeHeartScale = 1.3f;

struct InitedOverlay : foundation::Singleton<InitedOverlay> {
    Handle<StatusOverlay> instance;
};

void SortBar(const StatusBar& bar, const std::string& layer, int order) {
    bar.DrawRoot().SetSortingLayer(layer);
    bar.DrawRoot().SetSortingOrder(order);
}

void SortAboveTopPopup(const StatusBar& bar) {
    // Of whatever kind, chests too: the bars' own layer lies under every curtain.
    const auto* const popup = PopupManager::CurrentPopup<ui::PopupHandler>();
    if (!popup) return;
    if (const auto* const group = popup->Object().Get<SortingGroup>()) {
        SortBar(bar, group->SortingLayer(), group->SortingOrder() + 1);
    } else if (const auto* const canvas = popup->Object().GetBelow<Canvas>()) {
        SortBar(bar, canvas->SortingLayer(), canvas->SortingOrder() + 1);
    }
}

void TieCallbackToTopPopup(StatusParam& param) {
    const Handle<ui::PopupHandler> popup = PopupManager::CurrentPopup<ui::PopupHandler>();
    if (!popup || !param.onPopupShowUpAgain) return;
    param.onPopupShowUpAgain = [popup, callback = std::move(param.onPopupShowUpAgain)] {
        if (popup) callback();
    };
}

template <typename Bar, typename Param>
void RaiseBar(Bar& bar, Param param) {
    if (!bar.Object().IsActive()) bar.SetActive(true);
    SortAboveTopPopup(bar);
    TieCallbackToTopPopup(param);
    bar.ToggleToBlockInteraction(std::move(param));
}

template <typename LayerData, typename Bar>
std::optional<LayerData> RememberBar(const Bar& bar) {
    if (!bar.Object().IsActive()) return {};
    return LayerData{bar.DrawRoot().SortingLayer(), bar.DrawRoot().SortingOrder(), bar.StatusParam()};
}

// Without `onPage`, a bar that goes would keep the popup's wishes, and the home's next popup bring them back.
template <typename Bar, typename LayerData, typename Param>
void RestoreBar(Bar& bar, const std::optional<LayerData>& before, Param onPage) {
    if (before) {
        SortBar(bar, before->layerName, before->layerOrder);
        bar.ToggleToBlockInteraction(before->statusParam);
    } else {
        bar.ToggleToBlockInteraction(std::move(onPage));
        bar.Object().SetActive(false);
        SortBar(bar, defaultSortLayer, 0);
    }
}

// In a level there is nothing to do about lives unless some are missing.
bool MayTapHearts() {
    if (!ui::PageManager::CurrentPage<PlayPage>()) return true;
    return !HeartManager::Instance().IsFull() && !HeartManager::Instance().IsInfiniteHeart();
}

Task<> HoldScreenFor(Task<> flight, std::function<void()> afterwards) {
    const ui::ScreenLock lock;
    co_await foundation::Guard("StatusOverlay.Animate", std::move(flight));
    if (afterwards) afterwards();
}

Task<> FlyToItsEnd(Task<> flight, std::function<void()> afterwards = {}) {
    return WithCancellation(HoldScreenFor(std::move(flight), std::move(afterwards)), {},
                            foundation::ApplicationScope());
}

}  // namespace

StatusOverlay* StatusOverlay::Inited() {
    return InitedOverlay::Instance().instance.Get();
}

void StatusOverlay::ShowUpFromMainPage(ICoinStatusMediator* mainPage, IHeartStatusMediator* heartManager) {
    const StatusOverlayParam param{mainPage, heartManager};
    // A popup that has it open must not leave the bars with the page that was before.
    if (Inited() && OverlayManager::IsActive(Name)) return Inited()->SetUpMediators(param);
    OverlayManager::Show(Name, param);
}

void StatusOverlay::OnWillEnter(const ui::AnyValue& param) {
    foundation::Debugger::Log("Status Inited");
    if (const auto* mediators = param.As<StatusOverlayParam>()) SetUpMediators(*mediators);
    GainItemHelper::AddAsListener(GainItemHelper::CoinKey, *coinStatus);
    GainItemHelper::AddAsListener(GainItemHelper::HeartKey, *heartStatus);
}

void StatusOverlay::SetUpMediators(const StatusOverlayParam& param) {
    heartStatus->InitOverlay(*this, param.heartManager);
    coinStatus->InitOverlay(*this, param.mainPage);
    heartStatus->Object().SetActive(true);
    coinStatus->Object().SetActive(true);
    foundation::Debugger::Log("StatusOverlay Inited");
    InitedOverlay::Instance().instance = this;
}

void StatusOverlay::OnDidLeave() {
    heartStatus->Object().SetActive(false);
    coinStatus->Object().SetActive(false);
    GainItemHelper::ReleaseFromListener(GainItemHelper::CoinKey);
    GainItemHelper::ReleaseFromListener(GainItemHelper::HeartKey);
}

// -- above popups

void StatusOverlay::ShowUpOnPopup(CoinStatusParam coinStatusParam, HeartStatusParam heartStatusParam,
                                  SelectStatus selectStatus) {
    StatusOverlay* const overlay = Inited();
    if (!overlay) return;
    overlay->prevStatusLayerStack.push_back({RememberBar<HeartStatusLayerData>(*overlay->heartStatus),
                                             RememberBar<CoinStatusLayerData>(*overlay->coinStatus)});
    OverlayManager::Show(Name);
    if (selectStatus != SelectStatus::CoinStatus) {
        heartStatusParam.willInteract = heartStatusParam.willInteract && MayTapHearts();
        RaiseBar(*overlay->heartStatus, std::move(heartStatusParam));
    }
    if (selectStatus != SelectStatus::HeartStatus) RaiseBar(*overlay->coinStatus, std::move(coinStatusParam));
}

void StatusOverlay::ShowDownUnderPopup() {
    StatusOverlay* const overlay = Inited();
    if (!overlay || overlay->prevStatusLayerStack.empty()) return;
    // Also when the page has closed the overlay meanwhile: the bars would come back on the popup's layer.
    const Layers before = std::move(overlay->prevStatusLayerStack.back());
    overlay->prevStatusLayerStack.pop_back();
    RestoreBar(*overlay->heartStatus, before.heart, HeartStatusParam(true, true, true));
    RestoreBar(*overlay->coinStatus, before.coin, CoinStatusParam(true, true));
    if (!before.heart && !before.coin) OverlayManager::Close(Name);
}

// -- flights

Task<> StatusOverlay::AnimateGetCoin(int count, std::optional<Vec3> startPos) {
    CoinStatus* const bar = CoinStatus::Instance();
    if (!bar) {
        CoinStatus::EnableAutoUpdate();
        return {};
    }
    return FlyToItsEnd(
        startPos ? bar->AnimateGroupCoinAtSpecificStartPos(count, *startPos) : bar->AnimateGroupCoin(count),
        CoinStatus::EnableAutoUpdate);
}

Task<> StatusOverlay::AnimateGetHeart(const RewardInfo& rewardInfo, Vec3 startPos, ExposeCount exposeCount) {
    HeartStatus* const bar = HeartStatus::Instance();
    if (!bar || rewardInfo.itemId != ItemId::Heart) return {};
    const bool isExposeCount = exposeCount == ExposeCount::Yes;
    if (!rewardInfo.isInbox)
        return FlyToItsEnd(bar->Animate1Heart(rewardInfo, {.pos = startPos, .isExposeCount = isExposeCount}));
    return FlyToItsEnd(bar->Animate1HeartToInbox(
        rewardInfo,
        {.textPos = TextPos::RightBottom, .isExposeCount = isExposeCount, .scale = largeHeartScale}));
}

Task<> StatusOverlay::AnimateGetInfiniteHeart(const RewardInfo& rewardInfo, Vec3 startPos) {
    HeartStatus* const bar = HeartStatus::Instance();
    if (!bar || rewardInfo.itemId != ItemId::InfiniteHeart) return {};
    return FlyToItsEnd(bar->Animate1Heart(rewardInfo, {.pos = startPos, .scale = largeHeartScale}));
}

void StatusOverlay::DisableAutoUpdate() {
    CoinStatus::DisableAutoUpdate();
    HeartStatus::DisableAutoUpdate();
}

void StatusOverlay::EnableAutoUpdate() {
    CoinStatus::EnableAutoUpdate();
    HeartStatus::EnableAutoUpdate();
}

// -- both bars at once

void StatusOverlay::ShopOnShopTab(bool isEnter) {
    StatusOverlay* const overlay = Inited();
    if (!overlay) return;
    overlay->coinStatus->ShopOnShopTab(isEnter);
    overlay->heartStatus->ShopOnShopTab(isEnter);
    // A swipe may end under a popup, whose wishes still hold.
    if (overlay->prevStatusLayerStack.empty() || !PopupManager::CurrentPopup()) return;
    overlay->coinStatus->ToggleToBlockInteraction(overlay->coinStatus->StatusParam());
    overlay->heartStatus->ToggleToBlockInteraction(overlay->heartStatus->StatusParam());
}

void StatusOverlay::HideDirectly() {
    if (!Inited()) return;
    Inited()->heartStatus->HideDirectly();
    Inited()->coinStatus->HideDirectly();
}

void StatusOverlay::ShowDirectly() {
    if (!Inited()) return;
    Inited()->heartStatus->ShowDirectly();
    Inited()->coinStatus->ShowDirectly();
}

Sequence StatusOverlay::AnimShow(double duration) {
    Sequence both;
    if (Inited())
        both.Join(Inited()->heartStatus->AnimShow(duration)).Join(Inited()->coinStatus->AnimShow(duration));
    return both;
}

Sequence StatusOverlay::AnimHide(double duration) {
    Sequence both;
    if (Inited())
        both.Join(Inited()->heartStatus->AnimHide(duration)).Join(Inited()->coinStatus->AnimHide(duration));
    return both;
}

void StatusOverlay::Describe(Fields& fields) {
    fields.Add("heartStatus", heartStatus).Add("coinStatus", coinStatus);
}

}  // namespace game
