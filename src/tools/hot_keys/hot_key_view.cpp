/*
 * Turns key presses into calls of the registered bindings. Late in each frame a new press goes to
 * CheckTriggeredHotkey, which copies the best matches into pendingAction or continuousAction.
 * Pending ones run at once or, if a longer combination may follow, at the release; a continuous
 * one runs in the later frames while its key is held. The same registry feeds the list that
 * ShowAsync opens, and FollowScreen keeps it in step with the screens that come and go.
 */
#include "tools/hot_keys/hot_key_view.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "engine/ui/text_field.h"
#include "foundation/diagnostics/colored_debug.h"
#include "foundation/diagnostics/guard.h"
#include "tools/hot_keys/hot_key_helper.h"
#include "ui/screen/handler.h"
#include "ui/screen/screen_events.h"

#include <algorithm>

namespace tools {
namespace {

using engine::Input;

void Invoke(const HotKeyView::KeyRegistry& entry) {
    // An earlier call of the same press may have ended its owner.
    if (entry.owner && !*entry.owner) return;
    const HotKeyBinding& binding = entry.binding;
    const char* const kind = binding.repeat == HotKeyRepeat::Continuous ? "Continuous Invoke: " : "Invoke: ";
    foundation::ColoredDebug::Log(kind + binding.comment, foundation::DebugColor::Lime);
    // A binding may have no method; then its press is just logged.
    if (binding.method) binding.method();
}

// A screen takes part if it is both an IHotKeyOwner, which supplies the bindings, and a Component,
// which identifies their owner. Others are passed over.
void FollowScreen(ui::IHandler& screen, ui::ScreenTools::Action action) {
    auto* const keys = dynamic_cast<IHotKeyOwner*>(&screen);
    auto* const owner = dynamic_cast<engine::Component*>(&screen);
    if (!keys || !owner) return;
    if (action == ui::ScreenTools::Action::Attach)
        HotKeyHelper::AddKeyBindings(*owner, keys->HotKeys());
    else
        HotKeyHelper::RemoveKeyBindings(*owner);
}

}  // namespace

void HotKeyView::RemoveKeyRegistry(const engine::Component& owner) {
    std::erase_if(keyRegistries, [&](const KeyRegistry& entry) {
        // Entries whose owner is gone are dropped along the way. Global ones have no owner and
        // stay.
        return entry.owner && (!*entry.owner || entry.owner->Get() == &owner);
    });
}

// Replaces what the owner reserved before, so an empty list gives its keys back. Otherwise a
// reservation lasts as long as its owner.
void HotKeyView::ReserveKeys(engine::Component& owner, std::vector<std::string> keys) {
    std::erase_if(reservations,
                  [&](const Reservation& old) { return !old.owner || old.owner.Get() == &owner; });
    reservations.push_back({owner, std::move(keys)});
}

void HotKeyView::WhenCreated() {
    HideImmediately();
    followingScreens = ui::ScreenTools::Listen(FollowScreen);
}

void HotKeyView::LateEachFrame() {
    Input& input = GetScene().Input();
    // The key that ends the typing is the field's too.
    const bool isTyping = IsTyping(GetScene());
    // The exchange has to stand first: behind a condition that cuts the test short, wasTyping
    // would go stale. If typing ends in this frame, wasTyping is still true and the frame is
    // skipped; the next one is looked at again.
    if (std::exchange(wasTyping, isTyping) || isTyping || disabled) return;

    if (IsListShown() && input.WasKeyPressed("Escape")) {
        input.TakeKey("Escape");
        OnEscape();
    } else if (input.WasAnyKeyPressed()) {
        CheckTriggeredHotkey(input);
    } else if (input.WasKeyReleased(pressedTriggerKey) || !input.IsAnyKeyHeld()) {
        // A pending action also runs once no key is held at all, which covers a release that fell
        // into a skipped frame.
        InvokeCachedMethod();
    } else if (continuousAction && input.IsKeyHeld(continuousAction->binding.keyCode)) {
        Invoke(*continuousAction);
    }
}

// Each new press starts afresh, so pressing another key ends a continuous action and drops a
// pending one. That is how a binding on Left Ctrl alone gives way when Z follows for Undo.
void HotKeyView::CheckTriggeredHotkey(const Input& input) {
    pendingAction.clear();
    pressedTriggerKey.clear();
    continuousAction.reset();
    for (KeyRegistry& entry : MostSpecificCandidates(input)) {
        if (entry.binding.repeat == HotKeyRepeat::Continuous) {
            continuousAction = std::move(entry);
        } else {
            pressedTriggerKey = entry.binding.keyCode;
            pendingAction.push_back(std::move(entry));
        }
    }
    if (!IsModifierStillComing(input) && !continuousAction) InvokeCachedMethod();
}

// Finds the bindings whose key went down in this frame with their modifiers held. With Left Ctrl
// and Left Shift held, Z first puts Undo with one modifier into best; Redo with two then clears it
// and stands alone. Equal counts are kept together, in the order of registration.
std::vector<HotKeyView::KeyRegistry> HotKeyView::MostSpecificCandidates(const Input& input) const {
    std::vector<KeyRegistry> best;
    for (const KeyRegistry& entry : keyRegistries) {
        const HotKeyBinding& binding = entry.binding;
        if (!input.WasKeyPressed(binding.keyCode) || (entry.owner && !*entry.owner) || IsReserved(entry))
            continue;
        if (!std::ranges::all_of(binding.subKeyCodes, [&](const auto& key) { return input.IsKeyHeld(key); }))
            continue;
        if (!best.empty() && binding.subKeyCodes.size() > best[0].binding.subKeyCodes.size()) best.clear();
        if (best.empty() || binding.subKeyCodes.size() == best[0].binding.subKeyCodes.size())
            best.push_back(entry);
    }
    return best;
}

bool HotKeyView::IsReserved(const KeyRegistry& entry) const {
    // Only global bindings without modifiers yield: a reserved "1" still leaves Left Alt + 1
    // working.
    if (!entry.IsGlobal() || !entry.binding.subKeyCodes.empty()) return false;
    return std::ranges::any_of(reservations, [&](const Reservation& held) {
        return held.owner && held.owner->IsActive() && std::ranges::count(held.keys, entry.binding.keyCode);
    });
}

// True if a key pressed just now is a modifier of some binding whose own key isn't down yet. The
// match found so far then waits for its release.
bool HotKeyView::IsModifierStillComing(const Input& input) const {
    return std::ranges::any_of(keyRegistries, [&](const KeyRegistry& entry) {
        return !input.IsKeyHeld(entry.binding.keyCode) &&
               std::ranges::any_of(entry.binding.subKeyCodes,
                                   [&](const auto& key) { return input.WasKeyPressed(key); });
    });
}

void HotKeyView::InvokeCachedMethod() {
    pressedTriggerKey.clear();
    if (pendingAction.empty()) return;
    // The list is emptied before the first call, so an action that fails isn't run again in the
    // next frame.
    foundation::Guard("InvokeCachedMethod",
                      [&] { std::ranges::for_each(std::exchange(pendingAction, {}), Invoke); });
}

bool HotKeyView::IsListShown() const {
    return curtain->IsSwitchedOn();
}

// No coroutine itself: the curtain and texts are set at once, and just the fade takes frames.
// Bindings added while the list is open don't appear in it.
engine::Task<> HotKeyView::ShowAsync() {
    curtain->SetActive(true);
    std::string global = "<b>### Global Hotkeys</b>",
                local = "<b>### Hotkeys used by this Page or Popups</b>";
    for (const KeyRegistry& entry : keyRegistries) {
        // IsGlobal must be asked first, since a global entry has no owner to look into.
        if (entry.IsGlobal() || *entry.owner)
            (entry.IsGlobal() ? global : local) += "\n" + entry.binding.ToString();
    }
    globalHotkeyText->SetText(global);
    localHotkeyText->SetText(local);
    return Fade(1, 0.15f);
}

void HotKeyView::HideImmediately() {
    canvasGroup->SetOpacity(0);
    curtain->SetActive(false);
}

// On the clock: the list must open while the game is paused too.
engine::Task<> HotKeyView::Fade(float target, float duration) {
    const float way = target - canvasGroup->Opacity();
    for (float elapsed = 0; elapsed < duration;) {
        co_await engine::NextFrame();
        elapsed += static_cast<float>(engine::FrameLoop::Current().UnscaledDeltaTime());
        canvasGroup->SetOpacity(std::clamp(canvasGroup->Opacity() + way * elapsed / duration, 0.f, 1.f));
    }
    // Switched off only after fading to 0, so IsListShown still holds while the list fades out.
    curtain->SetActive(target != 0);
}

// WhenCreated uses canvasGroup and curtain without a check, so both must be set by then.
void HotKeyView::Describe(engine::Fields& fields) {
    fields.Add("canvasGroup", canvasGroup)
        .Add("curtain", curtain)
        .Add("globalHotkeyText", globalHotkeyText)
        .Add("localHotkeyText", localHotkeyText)
        .Operation("OnClickAnywhere", [this] { OnClickAnywhere(); });
}

}  // namespace tools
