#pragma once

#include "engine/core/tasks/task.h"
#include "engine/graphics/geometry.h"
#include "engine/motion/tween.h"
#include "game/meta/economy/rewards/reward_info.h"
#include "game/ui/status/coin_status_mediator.h"
#include "game/ui/status/status_param.h"
#include "ui/overlay/overlay_manager.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

class CoinStatus;
class HeartStatus;

// The bars that a popup asks for.
enum class SelectStatus { Both, HeartStatus, CoinStatus };
// Whether a flying heart tells how many it stands for.
enum class ExposeCount { No, Yes };

struct StatusOverlayParam {
    ICoinStatusMediator* mainPage;
    IHeartStatusMediator* heartManager;
};

// Carries the heart bar and the coin bar above pages and popups. The main page opens it; until it has done so
// once, nothing here shows anything.
//
// A popup that wants the bars calls ShowUpOnPopup once when it opens and ShowDownUnderPopup once when it
// closes, which gives them back as they were. Who grants something with a flight freezes the bars first:
//
//     StatusOverlay::DisableAutoUpdate();
//     Wallet::Gain(ItemId::Coin, 100, "chest");
//     co_await StatusOverlay::AnimateGetCoin(100);
//     StatusOverlay::EnableAutoUpdate();
class StatusOverlay final : public ui::OverlayHandler {
public:
    static constexpr const char* Name = "StatusOverlay";

    static void ShowUpFromMainPage(ICoinStatusMediator* mainPage, IHeartStatusMediator* heartManager);

    // Above the top popup, which also owns the callbacks: none is called once it has gone.
    static void ShowUpOnPopup(CoinStatusParam coinStatusParam, HeartStatusParam heartStatusParam,
                              SelectStatus selectStatus = SelectStatus::Both);
    static void ShowUpOnPopup(CoinStatusParam coinStatusParam,
                              SelectStatus selectStatus = SelectStatus::Both) {
        ShowUpOnPopup(std::move(coinStatusParam), HeartDefaultParam(), selectStatus);
    }
    static void ShowUpOnPopup(HeartStatusParam heartStatusParam,
                              SelectStatus selectStatus = SelectStatus::Both) {
        ShowUpOnPopup(CoinDefaultParam(), std::move(heartStatusParam), selectStatus);
    }
    static void ShowUpOnPopup(SelectStatus selectStatus = SelectStatus::Both) {
        ShowUpOnPopup(CoinDefaultParam(), HeartDefaultParam(), selectStatus);
    }
    // Closes the overlay if neither bar was seen before.
    static void ShowDownUnderPopup();
    static CoinStatusParam CoinDefaultParam() { return CoinStatusParam(false); }
    static HeartStatusParam HeartDefaultParam() { return HeartStatusParam(true, true, true); }

    // Flights hold the ScreenLock, and run to their end even if the task that awaits them does not. Places
    // are in the world. That of the coins thaws the coin bar; a reward of another item than the flight's ends
    // it at once. Lives for the inbox fly there, from the middle.
    static engine::Task<> AnimateGetCoin(int count, std::optional<engine::Vec3> startPos = {});
    static engine::Task<> AnimateGetHeart(const RewardInfo& rewardInfo, engine::Vec3 startPos = {},
                                          ExposeCount exposeCount = ExposeCount::Yes);
    static engine::Task<> AnimateGetInfiniteHeart(const RewardInfo& rewardInfo, engine::Vec3 startPos = {});

    static void DisableAutoUpdate();
    static void EnableAutoUpdate();

    static void ShopOnShopTab(bool isEnter);
    // Out of the screen's upper edge, and back.
    static void HideDirectly();
    static void ShowDirectly();
    static engine::Sequence AnimShow(double duration);
    static engine::Sequence AnimHide(double duration);

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnDidLeave() override;
    void Describe(engine::Fields& fields) override;

private:
    // A bar as a popup found it.
    template <typename Param>
    struct StatusLayerData {
        std::string layerName;
        int layerOrder;
        Param statusParam;
    };
    using HeartStatusLayerData = StatusLayerData<HeartStatusParam>;
    using CoinStatusLayerData = StatusLayerData<CoinStatusParam>;
    // None for one that was not seen.
    struct Layers {
        std::optional<HeartStatusLayerData> heart;
        std::optional<CoinStatusLayerData> coin;
    };

    // None before the first set-up.
    static StatusOverlay* Inited();
    void SetUpMediators(const StatusOverlayParam& param);

    HeartStatus* heartStatus = nullptr;
    CoinStatus* coinStatus = nullptr;
    std::vector<Layers> prevStatusLayerStack;
};

}  // namespace game
