#pragma once

#include "tools/hot_keys/hot_key_binding.h"

namespace engine {
class Component;
}

namespace tools {

class HotKeyView;

// The testers' keyboard. Until Initialize nothing here does anything.
class HotKeyHelper {
public:
    // Makes the view in the current scene, with the global bindings.
    static void Initialize();
    static HotKeyView* View();

    // In place of those that the owner had. They end with the owner at the latest.
    static void AddKeyBindings(engine::Component& owner, HotKeyBindings bindings);
    static void RemoveKeyBindings(const engine::Component& owner);
    static void RemoveAllKeyRegistries();
    // See HotKeyView::ReserveKeys.
    static void ReserveKeys(engine::Component& owner, std::vector<std::string> keys);

    static void DisableHotKey();
    static void EnableHotKey();
    static void ShowList();

    static void FastenTimeScale();
    static void SlowDownTimeScale();
};

// The keys that work on every screen.
class GlobalHotkeys {
public:
    static HotKeyBindings All();

    static void SlowSpeed() { HotKeyHelper::SlowDownTimeScale(); }
    static void HastenSpeed() { HotKeyHelper::FastenTimeScale(); }
    static void Pause();
    static void ClearAllPrefs();
    static void RemoveAllItems();
    static void GetCoin1000();
};

// Desktops keep the Command key for themselves, so Control serves as well.
inline constexpr const char* commandKeys[]{"Left GUI", "Left Ctrl"};

void RegisterHotKeyComponents();

}  // namespace tools
