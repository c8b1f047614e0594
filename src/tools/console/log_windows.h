/*
 * Declares two windows that are shown and hidden by switching their object active. The detail
 * window keeps one entry as finished text, while the option window reads and changes the live
 * state of the logger.
 */
#pragma once

#include "engine/core/listeners.h"
#include "engine/graphics/color.h"
#include "engine/scene/component.h"
#include "tools/console/console_log_drawer.h"

namespace engine {
class Drawable;
class ScrollView;
class Slider;
class Toggle;
}  // namespace engine

// The two windows that cover the list of the log tab.

namespace tools {

// All of one entry.
class LogDetailWindow final : public engine::Component {
public:
    // A dark grey, not full black. It tints the background in dark mode and the text in light
    // mode.
    static constexpr engine::Color ColorBlack{0.2f, 0.2f, 0.2f, 1};

    void Show(const ConsoleLogger::LogInfo& info);
    void Hide();
    void CopyDetailLog() const;
    void ChangeDetailLogColorMode();

    // Makes the tints match isDarkMode before the mode is first switched.
    void WhenEnabled() override { ApplyColors(); }
    void Describe(engine::Fields& fields) override;

private:
    void ApplyColors();

    engine::TextLabel* detailLogDesc = nullptr;
    engine::Drawable* detailLogBg = nullptr;
    engine::ScrollView* scrollView = nullptr;
    bool isDarkMode = true;
};

// The switch and the limits of the capture.
class LogOptionWindow final : public engine::Component {
public:
    void Show();
    void Hide();
    void OnChangeOnOffToggle();
    void OnChangeMaxLogCount();
    void OnChangeErrorLogCount();
    // The count of stored logs is rewritten only when this runs, so call it again to bring the
    // label up to date.
    void RefreshStatus();

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Toggle* onOffToggle = nullptr;
    engine::Slider *maxLogCountSlider = nullptr, *maxErrorLogCountSlider = nullptr;
    engine::TextLabel *onOffText = nullptr, *logCountText = nullptr;
    engine::TextLabel *maxLogCountText = nullptr, *maxErrorLogCountText = nullptr;
    std::vector<engine::Subscription> controls;
};

}  // namespace tools
