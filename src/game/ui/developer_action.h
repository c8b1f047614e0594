#pragma once

#include <functional>
#include <string>
#include <vector>

namespace game {

// Something that a tester may do on a screen.
struct DeveloperAction {
    std::string key;  // as the engine names it
    std::string help;
    std::string button;  // on the developer panel; empty for none
    std::function<void()> run;
};

// A page or popup that has such actions. The tools ask for them when ui::ScreenTools attaches it, and decide
// who may run them.
class IDeveloperActions {
public:
    virtual ~IDeveloperActions() = default;
    virtual std::vector<DeveloperAction> DeveloperActions() = 0;
};

}  // namespace game
