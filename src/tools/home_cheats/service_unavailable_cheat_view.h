#pragma once

#include "tools/home_cheats/refreshing_view.h"
#include "tools/panel/view_creator.h"

namespace engine {
class TextField;
class TextLabel;
}  // namespace engine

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

    void UpdateStatusText();
    void UpdateOnStartStatusText();

    void OnClickSetWithRetryAfter() { SetServiceUnavailable(RetryAfter::Given); }
    void OnClickSetWithoutRetryAfter() { SetServiceUnavailable(RetryAfter::Missing); }
    void OnClickClear() { UpdateStatusText(); }
    void OnClickToggleOnStart() { UpdateOnStartStatusText(); }
    static void OnClickShowAlert();

    void Describe(engine::Fields& fields) override;

private:
    void Refresh() override;
    void SetServiceUnavailable(RetryAfter) { UpdateStatusText(); }

    // Each may be missing.
    engine::TextLabel* statusText = nullptr;
    engine::TextLabel* onStartStatusText = nullptr;
    engine::TextField* blockSecondsInput = nullptr;
    std::string TargetUrl;
};

}  // namespace tools
