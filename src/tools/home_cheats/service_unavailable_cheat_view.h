#pragma once

#include "tools/home_cheats/refreshing_view.h"
#include "tools/panel/view_creator.h"

namespace tools {

class ServiceUnavailableCreator final : public ITinkerdeckViewCreator {
public:
    std::string GetTabTitle() const override { return "503 Maintenance"; }
    std::string GetTemplateName() const override { return "ServiceUnavailableCheatView"; }
};

// The tab that tells whether the back end counts as down for maintenance. Only the back end can begin or end
// an outage: the buttons that set and clear one just write the lines anew.
class ServiceUnavailableCheatView final : public RefreshingView {
public:
    enum class RetryAfter { Given, Missing };

    static constexpr int DefaultBlockSeconds = 60;

    int BlockSeconds() const;
    static bool IsOnStartEnabled() { return false; }

    void UpdateStatusText() const { Body().Redraw(); }
    void UpdateOnStartStatusText() const { Body().Redraw(); }

    void OnClickSetWithRetryAfter() const { SetServiceUnavailable(RetryAfter::Given); }
    void OnClickSetWithoutRetryAfter() const { SetServiceUnavailable(RetryAfter::Missing); }
    void OnClickClear() const { UpdateStatusText(); }
    void OnClickToggleOnStart() const { UpdateOnStartStatusText(); }
    static void OnClickShowAlert();

private:
    void DrawControls(const Form& form) override;
    void SetServiceUnavailable(RetryAfter) const { UpdateStatusText(); }

    std::string blockSeconds = std::to_string(DefaultBlockSeconds);
};

}  // namespace tools
