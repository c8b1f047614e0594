#pragma once

#include "engine/core/listeners.h"
#include "game/ui/widgets/timers/tick_timer_holders.h"
#include "game/ui/widgets/toast_message_anim.h"

// The screens of this folder show the same race as a treasure hunt. The game opens none of them: a host
// carries one of the two banners, as the gallery's page "TreasureRace" does.
namespace game {

// Counts whenever it is shown: "3 Days", "1 Day", "05:03:09", "Finished".
class VantrellRaceTimer final : public BaseTickTimerHolder {
public:
    VantrellRaceTimer();

    static std::string TimeFormatFunc(engine::TimeSpan span);
    void SetFinishTime(engine::Moment finishTime);
    // From now on the device's clock.
    void SetRemainTime(engine::TimeSpan remainTime);
    void SetFinishText(std::string text);
    // Only when the time runs out while it is shown.
    engine::Listeners<>& OnTimerFinished() { return onTimerFinished; }

    void SetTimerWhenFinished(const Callback& onFinished = {}) override;
    void WhenEnabled() override { UpdateTimerText(); }

private:
    void UpdateTimerText();

    std::string finishText = "Finished";
    engine::Moment finishDateTime;
    engine::Listeners<> onTimerFinished;
};

class VantrellRaceToastMessageAnimPopup {
public:
    // Without a parent it stands in the middle of the screen. None when it failed.
    static ToastMessageAnim* Show(std::string message, engine::SceneObject* parent = nullptr);
};

// Turns its object, by so many degrees a second about each axis.
class VantrellRaceRotate final : public engine::Component {
public:
    void EachFrame() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Vec3 speed;
};

}  // namespace game
