#pragma once

#include "engine/scene/component.h"
#include "foundation/diagnostics/singleton.h"
#include "game/ui/developer_action.h"

namespace tools {

struct CheatAttribute {
    std::string ButtonName;
};

struct CheatInfo {
    // Nothing once its screen has left: a button may be shown for longer.
    void Invoke() const;

    engine::Handle<engine::Component> caller;
    std::function<void()> method;
    CheatAttribute attribute;
};

// The cheats of the screens that are shown.
class CheatManager : public foundation::Singleton<CheatManager> {
public:
    // Of the actions, those with a button. A caller that is known keeps what it has.
    void AddCheatButtons(engine::Component& caller, const std::vector<game::DeveloperAction>& actions);
    void RemoveCheatButtons(const engine::Component& caller);
    bool IsRegistered(const engine::Component& caller) const;
    // In the order in which the callers came.
    std::vector<CheatInfo> GetCheatInfos() const;

private:
    struct Registration {
        engine::Handle<engine::Component> caller;
        std::vector<CheatInfo> infos;
    };

    std::vector<Registration> cheatInfos;
};

}  // namespace tools
