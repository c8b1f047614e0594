#pragma once

#include "engine/device/phone_service.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace engine {

struct DialogLink {
    std::string text;
    std::string url;
};

struct DialogTexts {
    std::string title;
    std::string message;
    std::string positiveButton;
    std::string negativeButton{};  // empty: there is none
    std::vector<DialogLink> links{};
};

// The system's own dialogs. Like every screen of the system they pause the application, and answer once it
// has resumed.
class Dialogs : public PhoneService<Dialogs> {
public:
    // Answers with the text of the button that was pressed, or with nothing for the back key.
    virtual void ShowAlert(DialogTexts texts, std::function<void(std::optional<std::string>)> answer) = 0;
    // These two stay until they are answered.
    virtual void ShowNumberInput(DialogTexts texts, std::function<void(int)> answer) = 0;
    virtual void ShowDatePicker(DialogTexts texts,
                                std::function<void(int year, int month, int day)> answer) = 0;
};

}  // namespace engine
