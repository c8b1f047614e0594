#pragma once

#include "engine/device/desktop/stand_in.h"
#include "engine/device/dialogs.h"

namespace engine {

class SystemScreens;

class DesktopDialogs final : public Dialogs, public StandIn {
public:
    explicit DesktopDialogs(SystemScreens& screens) : screens(screens) {}

    void ShowAlert(DialogTexts texts, std::function<void(std::optional<std::string>)> answer) override;
    // Its keys are "0" to "9" and "Delete".
    void ShowNumberInput(DialogTexts texts, std::function<void(int)> answer) override;
    // Begins at 1 January 2000. Its keys are "Day+", "Month-", "Year+10" and so on.
    void ShowDatePicker(DialogTexts texts, std::function<void(int year, int month, int day)> answer) override;

private:
    SystemScreens& screens;
};

}  // namespace engine
