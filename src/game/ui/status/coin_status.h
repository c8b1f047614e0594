#pragma once

#include "engine/core/tasks/task.h"
#include "game/ui/status/coin_status_mediator.h"
#include "game/ui/status/overlay_status_handler.h"
#include "game/ui/status/status_param.h"

#include <optional>
#include <vector>

namespace engine {
class TextLabel;
}

namespace game {

class GainedRewardItem;

// The coin bar. It follows the wallet, unless it was frozen so that a number changes only when its coins
// land.
class CoinStatus final : public OverlayStatusHandler<ICoinStatusMediator> {
public:
    using Param = CoinStatusParam;

    // None until the overlay was first opened by the main page.
    static CoinStatus* Instance();
    static bool AutoUpdate();
    // Freezes the bar, also one that comes later, at the wallet's count or at that one. It takes no taps
    // then.
    static void DisableAutoUpdate();
    static void DisableAutoUpdate(int cachedCount);
    static void EnableAutoUpdate();

    void InitOverlay(ui::OverlayHandler& parent, ICoinStatusMediator* mediator) override;
    const CoinStatusParam& StatusParam() const { return statusParam; }
    // The plus sign stays where only a freeze or a flight blocks the bar.
    void ToggleToBlockInteraction(CoinStatusParam param, bool willBlock);
    void OnClickToCoinPopup();

    void OnItemChanged(const InventoryItem& item, int amount) override;
    void CallbackOfWalletOnItemChanged(int) override { UpdateCountTextAsWallet(); }
    void UpdateCountTextAsWallet();
    engine::Tween UpdateCountTextTween(int endValue);

    // The same eight coins fly whatever the count, which only their label tells; a second flight waits for
    // the first. It ends when the bar is destroyed.
    engine::Task<> AnimateGroupCoin(int rewardCount);
    engine::Task<> AnimateGroupCoinAtSpecificStartPos(int rewardCount, engine::Vec3 startPos);

    // Throws: coins are gained through the wallet.
    void GainItem(const RewardInfo&) override;
    void OnArrived() override;
    engine::Vec3 GetDestPos() const override;
    engine::Vec3 GetDestScale() const override;

    void WhenCreated() override;
    void WhenEnabled() override;
    void Describe(engine::Fields& fields) override;

private:
    void UpdateCountText(int count);
    void ShowCurrentCount();
    void SetCoinRewardGroupPos(std::optional<engine::Vec3> startPos);
    engine::Task<> AnimateGain(int rewardCount, std::optional<engine::Vec3> startPos);
    void ShowCoinGroup(int rewardCount);
    void SendCoin(engine::SceneObject& coin);

    engine::TextLabel* txtCount = nullptr;
    GainedRewardItem* coinRewardGroup = nullptr;
    engine::SceneObject* coinDestPos = nullptr;

    CoinStatusParam statusParam{true, true};
    std::vector<engine::Vec2> cacheAnchorPositionOfEashCoin;
    int shownCount = 0;
    engine::Tween countTextUpdating, groupFlight;
};

}  // namespace game
