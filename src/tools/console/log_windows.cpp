/*
 * Fills one window with the text of a log entry and lets the other one steer ConsoleLogger. The
 * option window loads its controls from the logger when shown. After that a change of a control
 * goes to the logger first, and RefreshStatus then reads the logger back into the labels.
 */
#include "tools/console/log_windows.h"

#include "engine/core/enum_names.h"
#include "engine/scene/clipboard.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "engine/ui/toggle.h"
#include "foundation/extensions/date_text.h"

#include <fmt/format.h>

namespace tools {

void LogDetailWindow::Show(const ConsoleLogger::LogInfo& info) {
    Object().SetActive(true);
    detailLogDesc->SetText(fmt::format(
        "[{}]\nElapsed Time: {:.1f}s ({} Frame) from StartUp\nLog Level: {}\n\n{}\n\nStack Trace... \n{}",
        foundation::ToGeneralText(info.LogTime), info.ElapsedSecondSinceStartUp, info.FrameCount,
        engine::EnumName(info.Type), info.Title, info.StackTrace));
    // Stops leftover motion before the reset, so that a scroll from the previous entry doesn't
    // carry the new text away from its origin.
    scrollView->StopMovement();
    scrollView->SetPosition({});
}

void LogDetailWindow::Hide() {
    Object().SetActive(false);
}

void LogDetailWindow::CopyDetailLog() const {
    // A hidden or empty window leaves the clipboard as it was.
    if (IsActive() && !detailLogDesc->Text().empty()) engine::Clipboard::SetText(detailLogDesc->Text());
}

void LogDetailWindow::ChangeDetailLogColorMode() {
    // The mode lives in the component, so it outlasts hiding the window and showing another entry.
    isDarkMode = !isDarkMode;
    ApplyColors();
}

void LogDetailWindow::ApplyColors() {
    constexpr engine::Color white{1, 1, 1, 1};
    // The two modes swap the same pair of colors between background and text, which keeps them in
    // contrast.
    detailLogBg->SetTint(isDarkMode ? ColorBlack : white);
    detailLogDesc->SetTint(isDarkMode ? white : ColorBlack);
}

void LogDetailWindow::Describe(engine::Fields& fields) {
    fields.Add("detailLogDesc", detailLogDesc)
        .Add("detailLogBg", detailLogBg)
        .Add("scrollView", scrollView)
        .Operation("Hide", [this] { Hide(); })
        .Operation("CopyDetailLog", [this] { CopyDetailLog(); })
        .Operation("ChangeDetailLogColorMode", [this] { ChangeDetailLogColorMode(); });
}

void LogOptionWindow::Show() {
    Object().SetActive(true);
    // The controls are loaded through the silent setters, because the change handlers would write
    // the same values back to the logger.
    onOffToggle->SetOnSilently(ConsoleLogger::IsRunning());
    maxLogCountSlider->SetValueSilently(static_cast<float>(ConsoleLogger::MaxSaveCount()));
    maxErrorLogCountSlider->SetValueSilently(static_cast<float>(ConsoleLogger::MaxSaveCountForErrorLog()));
    RefreshStatus();
}

void LogOptionWindow::Hide() {
    Object().SetActive(false);
}

void LogOptionWindow::OnChangeOnOffToggle() {
    // Reads the toggle itself, not the value that the change event passes, so this can also be
    // called directly.
    onOffToggle->IsOn() ? ConsoleLogger::Activate() : ConsoleLogger::Stop();
    RefreshStatus();
}

void LogOptionWindow::OnChangeMaxLogCount() {
    // The cast drops the fraction: a slider at 99.9 sets a limit of 99.
    ConsoleLogger::SetMaxCount(static_cast<int>(maxLogCountSlider->Value()));
    RefreshStatus();
}

void LogOptionWindow::OnChangeErrorLogCount() {
    ConsoleLogger::SetMaxErrorCount(static_cast<int>(maxErrorLogCountSlider->Value()));
    RefreshStatus();
}

// The on/off line follows the toggle, but the counts and limits come from the logger. The labels
// therefore show the limits that it holds, not the raw slider values, and must be refreshed after
// the setters have run.
void LogOptionWindow::RefreshStatus() {
    onOffText->SetText(onOffToggle->IsOn() ? "<color=blue>로그 수집 중...</color>"
                                           : "<color=red>로그 수집 중단됨</color>");
    logCountText->SetText(fmt::format("현재 저장된 로그: {0}개 (에러 로그 {1}개)",
                                      ConsoleLogger::CurrentLogCount(),
                                      ConsoleLogger::CurrentErrorLogCount()));
    maxLogCountText->SetText(std::to_string(ConsoleLogger::MaxSaveCount()));
    maxErrorLogCountText->SetText(std::to_string(ConsoleLogger::MaxSaveCountForErrorLog()));
}

void LogOptionWindow::WhenCreated() {
    // The handlers capture this, so the subscriptions are kept in the component and must not
    // outlive it.
    controls = {onOffToggle->OnChange([this](bool) { OnChangeOnOffToggle(); }),
                maxLogCountSlider->OnChange([this](float) { OnChangeMaxLogCount(); }),
                maxErrorLogCountSlider->OnChange([this](float) { OnChangeErrorLogCount(); })};
}

void LogOptionWindow::Describe(engine::Fields& fields) {
    fields.Add("onOffToggle", onOffToggle)
        .Add("onOffText", onOffText)
        .Add("maxLogCountSlider", maxLogCountSlider)
        .Add("maxLogCountText", maxLogCountText)
        .Add("maxErrorLogCountSlider", maxErrorLogCountSlider)
        .Add("maxErrorLogCountText", maxErrorLogCountText)
        .Add("logCountText", logCountText)
        .Operation("Hide", [this] { Hide(); });
}

}  // namespace tools
