#pragma once

#include "game/ui/rewards/reward_popup.h"
#include "ui/popup/base_popup_handler.h"

namespace engine {
class TextLabel;
}

namespace game {

class DazeziDedaPicture;
class VantrellRushRoot;

// The rush's popups come and go without a sound.
class DazeziDedaBasePopup : public ui::BasePopupHandler {
protected:
    using BasePopupHandler::BasePopupHandler;

    bool IsPlayPopupInSFX() const override { return false; }
    bool IsPlayPopupOutSFX() const override { return false; }
};

// The invitation, and later the explanation. It is opened with a State; its play button answers a
// PlayButtonResult.
class DazeziDedaAlarmPopup final : public DazeziDedaBasePopup {
public:
    static constexpr const char* Name = "DazeziDedaAlarmPopup";
    enum class State { BeforeJoin, AfterJoin };

    DazeziDedaAlarmPopup() : DazeziDedaBasePopup(Name) {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void Describe(engine::Fields& fields) override;

private:
    void SetView(State state);
    void ShowEnd();

    DazeziDedaPicture* dazeziDedaPicture = nullptr;
    engine::TextLabel* descText = nullptr;
    engine::SceneObject* playButton = nullptr;
    engine::SceneObject* continueButton = nullptr;
};

// The gift for joining.
class DazeziDedaHeartPopup final : public RewardPopup {
public:
    static constexpr const char* Name = "DazeziDedaHeartPopup";
};

// The ranking. While a reward waits, only its claim closes the popup, with a RewardParam.
class DazeziDedaPopup final : public DazeziDedaBasePopup {
public:
    static constexpr const char* Name = "DazeziDedaPopup";

    DazeziDedaPopup() : DazeziDedaBasePopup(Name) {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnWillLeave() override;
    void OnDidLeave() override;
    static void OnClickClaim();
    void Describe(engine::Fields& fields) override;

private:
    bool CanEscape() const override { return BasePopupHandler::CanEscape() && !isCurtainLock; }

    engine::Task<> Refresh();
    void SetContent();
    void SetButton();
    engine::Task<> SetPictureAsync();
    // At an end with nothing to claim, the service is told that it has been seen.
    static void CheckFinished();

    DazeziDedaPicture* pictureHandler = nullptr;
    VantrellRushRoot* root = nullptr;
    engine::SceneObject* closeButton = nullptr;
    engine::SceneObject* claimButton = nullptr;
    engine::SceneObject* continueButton = nullptr;

    bool isCurtainLock = false;
    engine::RoutineId refreshing = 0;
};

}  // namespace game
