#pragma once

#include "engine/core/listeners.h"
#include "engine/scene/component.h"
#include "tools/hot_keys/hot_key_binding.h"

#include <optional>

namespace engine {
class GroupOpacity;
class Input;
class TextLabel;
}  // namespace engine

namespace tools {

// Watches the keyboard for the registered combinations, and lists them on request. It looks late in the
// frame, so that whoever has a use for a key can take it first. While a text is typed it sees nothing.
class HotKeyView final : public engine::Component {
public:
    struct KeyRegistry {
        bool IsGlobal() const { return !owner; }

        std::optional<engine::Handle<engine::Component>> owner;
        HotKeyBinding binding;
    };

    void AddKeyRegistry(KeyRegistry entry) { keyRegistries.push_back(std::move(entry)); }
    void RemoveKeyRegistry(const engine::Component& owner);
    void RemoveAllKeyRegistries() { keyRegistries.clear(); }
    const std::vector<KeyRegistry>& KeyRegistries() const { return keyRegistries; }
    // While the owner is active, no global binding answers to these keys alone.
    void ReserveKeys(engine::Component& owner, std::vector<std::string> keys);

    bool Disabled() const { return disabled; }
    void SetDisabled(bool yes) { disabled = yes; }

    bool IsListShown() const;
    engine::Task<> ShowAsync();
    engine::Task<> HideAsync() { return Fade(0, 0.075f); }
    void HideImmediately();
    void OnClickAnywhere() { StartRoutine(HideAsync()); }
    void OnEscape() { StartRoutine(HideAsync()); }

    void WhenCreated() override;
    void LateEachFrame() override;
    void Describe(engine::Fields& fields) override;

private:
    struct Reservation {
        engine::Handle<engine::Component> owner;
        std::vector<std::string> keys;
    };

    void CheckTriggeredHotkey(const engine::Input& input);
    std::vector<KeyRegistry> MostSpecificCandidates(const engine::Input& input) const;
    bool IsReserved(const KeyRegistry& entry) const;
    bool IsModifierStillComing(const engine::Input& input) const;
    void InvokeCachedMethod();
    engine::Task<> Fade(float target, float duration);

    engine::GroupOpacity* canvasGroup = nullptr;
    engine::SceneObject* curtain = nullptr;
    engine::TextLabel* globalHotkeyText = nullptr;
    engine::TextLabel* localHotkeyText = nullptr;
    std::vector<KeyRegistry> keyRegistries;
    std::vector<Reservation> reservations;
    std::vector<KeyRegistry> pendingAction;
    std::string pressedTriggerKey;
    std::optional<KeyRegistry> continuousAction;
    bool disabled = false;
    bool wasTyping = false;
    engine::Subscription followingScreens;
};

}  // namespace tools
