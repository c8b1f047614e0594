#pragma once

#include "engine/core/tasks/task.h"
#include "game/meta/economy/lives/heart_status_mediator.h"
#include "game/ui/status/gain/gained_reward_item.h"
#include "game/ui/status/overlay_status_handler.h"
#include "game/ui/status/status_param.h"

namespace game {

// The heart bar: the lives, and the time until the next one or until the unlimited ones end. Once a second it
// has them refilled and shows them anew.
class HeartStatus final : public OverlayStatusHandler<IHeartStatusMediator> {
public:
    using Param = HeartStatusParam;

    static constexpr const char* PoolingName = "HeartStatusPoolKey";

    // What the heart store and the inbox answer to have the bar lead on.
    enum class CloseParam { None, GoToTeamTab, ShowInboxPopup };

    // How a flying heart begins.
    struct Start {
        engine::Vec3 pos{};
        TextPos textPos = TextPos::Center;
        bool isExposeCount = true;
        float scale = 1;  // 0 is 1 too
    };

    // None until the overlay was first opened by the main page; the switch does nothing until then.
    static HeartStatus* Instance();
    static bool AutoUpdate();
    // The bar stays as it is until the next heart lands, at the latest.
    static void DisableAutoUpdate();
    static void EnableAutoUpdate();

    void InitOverlay(ui::OverlayHandler& parent, IHeartStatusMediator* mediator) override;
    const HeartStatusParam& StatusParam() const { return statusParam; }
    void ToggleToBlockInteraction(HeartStatusParam param, bool willBlock);
    void OnClickToHeartPopup();
    // In place of the top popup or above it, as that has asked. It outlives the bar.
    engine::Task<> ShowInboxPopup() const;

    void OnItemChanged(const InventoryItem& item, int amount) override;
    void CallbackOfWalletOnItemChanged(int) override { UpdateHeart(); }

    // They end when the bar is destroyed.
    engine::Task<> Animate1Heart(RewardInfo rewardInfo, Start start);
    engine::Task<> Animate1HeartToInbox(RewardInfo rewardInfo, Start start);

    void GainItem(const RewardInfo&) override {}
    void OnArrived() override;
    engine::Vec3 GetDestPos() const override;
    engine::Vec3 GetDestScale() const override;

    void WhenEnabled() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> ProcessPopupFlow() const;
    engine::Task<> CoCountDown();
    void UpdateHeart();
    void UpdateDetailTextWithTimer(const IHeartStatusMediator::TimerPtr& timer);
    // Some are missing, and they are not unlimited.
    bool LacksLives() const;
    bool IsButtonActive() const;
    engine::SceneObject& GetAnimHeartBase(const RewardInfo& rewardInfo, const Start& start);
    engine::Tween AnimateGain(engine::SceneObject& heart);

    engine::TextLabel* txtTime = nullptr;
    engine::TextLabel* txtCount = nullptr;
    engine::SceneObject* goCountText = nullptr;
    engine::SceneObject* goTimeText = nullptr;
    engine::SceneObject* goInfinityIcon = nullptr;
    engine::SceneObject* goFullText = nullptr;
    engine::SceneObject* heartDestPos = nullptr;
    std::string heartAnimBase;  // the template of a flying heart

    HeartStatusParam statusParam{true, true, true};
};

}  // namespace game
