#pragma once

#include "support/driven_game.h"

#include <gmock/gmock.h>

namespace platform::consent {

// The gallery's page of consent, on a small screen.
class ConsentGame : public program::DrivenGame {
public:
    explicit ConsentGame(std::vector<std::string> arguments = {})
        : DrivenGame(OnItsPage(std::move(arguments))) {
        Wait(0.2);
    }

    void PressAll(std::initializer_list<const char*> labels) {
        for (const char* label : labels)
            PressAndWait(label, 0.3);
    }
    // Nothing covers the page or holds its lock.
    bool IsFree() { return Offers("Start-up") && !Look().locked; }

private:
    static std::vector<std::string> OnItsPage(std::vector<std::string> arguments) {
        arguments.insert(arguments.begin(), {"--gallery", "Consent", "--size", "360x640"});
        return arguments;
    }
};

}  // namespace platform::consent
