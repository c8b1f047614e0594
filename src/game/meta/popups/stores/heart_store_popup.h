#pragma once

#include "game/ui/status/status_overlay.h"
#include "game/ui/widgets/popups/popup_utility.h"
#include "game/ui/widgets/scene/on_object_click_handler.h"
#include "ui/popup/base_popup_handler.h"

#include <functional>

namespace engine {
class TextLabel;
}  // namespace engine

namespace game {

class BasePopupBottomBannerHandler;
struct InventoryItem;

// Shows the lives, and offers more: for coins, for a video, or from the inbox. It is opened with the popup
// that made room for it, as a Handle<BasePopupHandler>, or with nothing; it may answer
// HeartStatus::CloseParam::ShowInboxPopup.
class HeartStorePopup final : public ui::BasePopupHandler, public IOnObjectClickListener {
public:
    static constexpr const char* Name = "HeartStorePopup";
    static constexpr int HeartPrice = 900;

    HeartStorePopup() : BasePopupHandler(Name) {}

    using BasePopupHandler::Show;
    // In the caller's place, until that is back. It runs to its end even if the task that awaits it does not.
    static engine::Task<> Show(ui::BasePopupHandler* caller, PopupUtility::Callback callback = {});

    static constexpr int RefillPrice() { return HeartPrice; }
    static bool IsHeartFull();
    static bool IsInfinityHeart();

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnWillLeave() override;
    void OnDidLeave() override;
    void OnClickClose() override;
    void OnClickObject() override { OnClickClose(); }
    void OnClickRefill();
    void OnClickWatchAd();
    void OnClickTake1HeartInbox();
    void OnClickViewInbox();

    void WhenEnabled() override;
    void WhenDisabled() override { walletChanges.Cancel(); }
    void Describe(engine::Fields& fields) override;

private:
    static void OnEscapeKey();
    static void LogRefill(int price, int amount);
    // These two outlive the store, which they close.
    static engine::Task<> WatchAd();
    static engine::Task<> AnimateHeartGain(int count, ExposeCount exposeCount, std::function<void()> grant);

    void Init();
    engine::Task<> CoCountDown();
    void OnItemChanged(const InventoryItem& item);
    void Refresh();
    void ShowTimer();
    void UpdateToSetButtonsActive();
    bool IsOpenedFrom(std::string_view popupName) const;
    void Refill();

    engine::LayoutRect* panel = nullptr;
    BasePopupBottomBannerHandler* popupBottomBannerHandler = nullptr;
    engine::SceneObject* goButtonRoot = nullptr;
    engine::SceneObject* refillButton = nullptr;
    engine::SceneObject* watchAdButton = nullptr;
    engine::SceneObject* viewInboxButton = nullptr;
    engine::SceneObject* useOneInboxButton = nullptr;
    engine::TextLabel* currentHeartCountText = nullptr;
    engine::TextLabel* remainTimerText = nullptr;
    engine::TextLabel* refillCostText = nullptr;
    engine::TextLabel* messageText = nullptr;
    engine::SceneObject* heartRoot = nullptr;
    engine::SceneObject* infinityRoot = nullptr;

    // As the view was last filled.
    int initialHeartCount = 0;
    bool initialInfinityHeart = false;
    engine::Handle<ui::BasePopupHandler> popupFrom;
    engine::Subscription walletChanges;
};

}  // namespace game
