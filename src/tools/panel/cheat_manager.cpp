/*
 * Keeps the cheats grouped by the component that brought them. The panel gets copies from
 * GetCheatInfos, which can outlast a registration, so CheatInfo::Invoke asks the manager again
 * before it runs anything.
 */
#include "tools/panel/cheat_manager.h"

#include "engine/core/console.h"

#include <algorithm>

namespace tools {

void CheatInfo::Invoke() const {
    // A caller may still exist and yet have been removed, hence both tests; the handle's comes
    // first because the second looks through it.
    if (!caller || !CheatManager::Instance().IsRegistered(*caller)) return;
    // The cheat may change the page, and so end the button that holds this.
    const std::function<void()> copy = method;
    copy();
}

void CheatManager::AddCheatButtons(engine::Component& caller,
                                   const std::vector<game::DeveloperAction>& actions) {
    if (IsRegistered(caller)) return;
    // Registered even if no action has a button, so a repeated call is still turned away.
    Registration& added = cheatInfos.emplace_back(caller);
    for (const game::DeveloperAction& action : actions) {
        if (action.button.empty()) continue;
        engine::Console::Write(engine::ConsoleEntry::Log, "attribute: " + action.button);
        added.infos.push_back({caller, action.run, {action.button}});
    }
}

void CheatManager::RemoveCheatButtons(const engine::Component& caller) {
    // Registrations whose caller is gone are swept out on the same occasion.
    std::erase_if(cheatInfos,
                  [&](const Registration& known) { return !known.caller || known.caller.Get() == &caller; });
}

bool CheatManager::IsRegistered(const engine::Component& caller) const {
    return std::ranges::any_of(cheatInfos,
                               [&](const Registration& known) { return known.caller.Get() == &caller; });
}

std::vector<CheatInfo> CheatManager::GetCheatInfos() const {
    std::vector<CheatInfo> all;
    for (const Registration& known : cheatInfos) {
        if (known.caller) all.insert(all.end(), known.infos.begin(), known.infos.end());
    }
    return all;
}

}  // namespace tools
