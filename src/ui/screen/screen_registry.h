#pragma once

#include "foundation/diagnostics/debugger.h"
#include "ui/screen/interface_handle.h"

#include <algorithm>
#include <map>
#include <string>
#include <string_view>

namespace ui {

// Pages or popups by name. One that was destroyed counts as none.
template <typename Screen>
class ScreenRegistry {
public:
    // A name that is taken is reported, and stays with the first.
    void Add(const std::string& name, Screen& screen) {
        if (Find(name)) return foundation::Debugger::Warning("The name is registered already: " + name);
        screens.insert_or_assign(name, &screen);
    }
    void Remove(const std::string& name) { screens.erase(name); }
    // Unless the name is another's.
    void Remove(const std::string& name, const Screen& screen) {
        if (Find(name) == &screen) Remove(name);
    }
    void Clear() { screens.clear(); }

    Screen* Find(std::string_view name) const {
        const auto found = screens.find(name);
        return found == screens.end() ? nullptr : found->second.Get();
    }
    int Count() const {
        return static_cast<int>(
            std::ranges::count_if(screens, [](const auto& entry) { return entry.second.Get() != nullptr; }));
    }

private:
    std::map<std::string, InterfaceHandle<Screen>, std::less<>> screens;
};

}  // namespace ui
