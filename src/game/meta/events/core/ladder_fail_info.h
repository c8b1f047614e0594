/*
 * Two entries for the popup that warns of a loss, written once for any event class with a static
 * Instance and the counters used here. The item shows what the current level has gathered, and the
 * gauge appears only if that would complete the current mission. Both ask the event on each call
 * and keep no state.
 */
#pragma once

#include "game/play/popups/losses/fail_info.h"

#include <string>

// What giving up would cost in an event with a row of missions.
namespace game {

template <typename Event, int priority>
class LadderFailInfoItem final : public FailInfoMissionItem {
public:
    int Priority() const override { return priority; }
    bool CanShow() const override { return Event::Instance().TempCountInLevel() > 0; }

private:
    std::string SpriteName() const override { return Event::Instance().GetQuestIconSpriteName(); }
    std::string CountText() const override {
        return "+" + std::to_string(Event::Instance().TempCountInLevel());
    }
};

template <typename Event, int priority>
class LadderFailInfoGauge : public BaseFailInfoGauge {
public:
    int Priority() const override { return priority; }
    int CurrentGoalCount() const override { return Event::Instance().GoalCount(); }
    bool CanShow() const override {
        const Event& event = Event::Instance();
        // With a goal of 10 and a total of 7, a level count of 3 shows the gauge and 2 does not.
        // AllClearTotal is excluded because the remainder would be negative, and one gathered
        // piece would be enough.
        return event.TempCountInLevel() >= 1 && event.TotalCount() != Event::AllClearTotal &&
               event.TempCountInLevel() >= CurrentGoalCount() - event.TotalCount();
    }
};

}  // namespace game
