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
#include <tuple>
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
// closes. All that is called here, or on the bars, only changes what the bars depend on: how they stand,
// follows from that in one place, StandOf. Who grants something with a flight freezes the bars first:
//
//     StatusOverlay::DisableAutoUpdate();
//     Wallet::Gain(ItemId::Coin, 100, "chest");
//     co_await StatusOverlay::AnimateGetCoin(100);
//     StatusOverlay::EnableAutoUpdate();
class StatusOverlay final : public ui::OverlayHandler {
public:
    static constexpr const char* Name = "StatusOverlay";

    static void ShowUpFromMainPage(ICoinStatusMediator* mainPage, IHeartStatusMediator* heartManager);
    // Before the page leaves. Popups that stand keep their bars.
    static void ShowDownFromMainPage();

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
    // Whoever changes something that StandOf reads calls this afterwards.
    static void Arrange();
    // Out of the screen's upper edge, and back. Who hides them does so for the page or popup that has them
    // now: a popup that asks for them later has them in their place.
    static void HideDirectly();
    static void ShowDirectly();
    static engine::Sequence AnimShow(double duration);
    static engine::Sequence AnimHide(double duration);

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnDidLeave() override;
    void Describe(engine::Fields& fields) override;

private:
    struct Layer {
        std::string name = "Tool";
        int order = 0;
    };
    struct Wish {
        std::optional<Layer> layer;  // none without a popup to stand above
        // None for a bar that the popup doesn't ask for.
        std::tuple<std::optional<HeartStatusParam>, std::optional<CoinStatusParam>> params;
    };
    template <typename Param>
    struct Stand {
        bool isSeen;
        bool isOut;  // beyond the screen's upper edge
        Layer layer;
        Param param;
        bool takesTaps;
    };

    // None before the first set-up.
    static StatusOverlay* Inited();
    static std::optional<Layer> LayerAboveTopPopup();
    void SetUpMediators(const StatusOverlayParam& param);
    template <typename Bar>
    Stand<typename Bar::Param> StandOf(const Bar& bar) const;
    template <typename Bar>
    static void ArrangeBar(Bar& bar, const Stand<typename Bar::Param>& stand);

    HeartStatus* heartStatus = nullptr;
    CoinStatus* coinStatus = nullptr;
    bool isOnMainPage = false;
    bool isOnShopTab = false;
    std::vector<Wish> wishes;  // of the open popups, the top one last
    // They were hidden under that many wishes.
    std::optional<size_t> outSince;
};

}  // namespace game
