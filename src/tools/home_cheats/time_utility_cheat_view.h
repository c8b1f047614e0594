#pragma once

#include "engine/core/listeners.h"
#include "tools/home_cheats/refreshing_view.h"
#include "tools/panel/view_creator.h"

namespace tools {

class TimeUtilityCreator final : public ITinkerdeckViewCreator {
public:
    std::string GetTabTitle() const override { return "Time Utility"; }
    std::string GetTemplateName() const override { return "TimeUtilityCheatView"; }
};

class ITimeCheatListener {
public:
    virtual ~ITimeCheatListener() = default;

    virtual void OnChangeTime() = 0;
    virtual void OnResetTime() = 0;
};

// The tab that shows the game's clock and moves it. The jump is stored.
class TimeUtilityCheatView final : public RefreshingView {
public:
    // They are told in the order in which they came, and a failure of one keeps it from the rest.
    static engine::Subscription AddListener(ITimeCheatListener& listener);

    void UpdateDateText() const { Body().Redraw(); }
    void OnClickJumpTime(int minutes);
    void OnClickJumpTimeOnInput();
    void OnClickReset();

private:
    void DrawControls(const Form& form) override;
    void SetJump(int seconds, void (ITimeCheatListener::*tell)());

    std::string jumpMinutes;
};

}  // namespace tools
