#pragma once

#include "game/meta/events/rockets/mission_reward_view.h"
#include "ui/popup/base_popup_handler.h"

#include <functional>

namespace engine {
class Image;
class ScrollView;
}  // namespace engine

namespace game {

class BaseTickTimerHolder;
class Gauge;
class ZazoviZarerBanner;

// What the event's popup and its start popup share: the time left, and the current mission.
class ZazoviZarerMissionPopup : public ui::BasePopupHandler {
public:
    void OnWillLeave() override;
    void Describe(engine::Fields& fields) override;

protected:
    using BasePopupHandler::BasePopupHandler;

    void Init(int count, MissionRewardView::Contents contents, std::function<void()> onTimerEnd = {});

private:
    BaseTickTimerHolder* timerHolder = nullptr;
    Gauge* gauge = nullptr;
    MissionRewardView* reward = nullptr;
};

// Tells what the event is about. It may close with a PlayButtonResult.
class ZazoviZarerStartPopup final : public ZazoviZarerMissionPopup {
public:
    ZazoviZarerStartPopup() : ZazoviZarerMissionPopup("ZazoviZarerStartPopup") {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> ShowEnd();

    engine::SceneObject* invitation = nullptr;
    engine::SceneObject* farewell = nullptr;
};

// All missions in a column, the first at its foot.
class ZazoviZarerPopup final : public ZazoviZarerMissionPopup {
public:
    ZazoviZarerPopup() : ZazoviZarerMissionPopup("ZazoviZarerPopup") {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnDidLeave() override;
    void OnClickTutorialButton();
    void Describe(engine::Fields& fields) override;

private:
    void InitMission();
    void InitScroll();
    static engine::Task<> ShowInfoPopup(engine::Handle<ZazoviZarerPopup> popup);

    engine::ScrollView* scrollRect = nullptr;
};

class ZazoviZarerEndPopup final : public ui::BasePopupHandler {
public:
    ZazoviZarerEndPopup() : BasePopupHandler("ZazoviZarerEndPopup") {}
};

// Dims the home but for the banner, a Handle to which it is opened with, while that shows its gain. It closes
// itself.
class ZazoviZarerAnimPopup final : public ui::PopupHandler {
public:
    void OnWillEnter(const ui::AnyValue& param) override;
    void OnDidEnter(const ui::AnyValue&) override { StartRoutine(PlayAnim()); }
    void WhenDisabled() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> PlayAnim();

    engine::Image* imageBg = nullptr;
    engine::Handle<ZazoviZarerBanner> zazoviZarerBanner;
};

}  // namespace game
