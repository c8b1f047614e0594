#include "engine/ui/button.h"

#include "engine/scene/fields.h"

#include <utility>

namespace engine {
namespace {

std::function<void(std::string_view)> playSound;
bool isClickSilenced = false;

}  // namespace

// Listeners that come off the button and go back on it together.
struct Button::Audience {
    Listeners<> listeners;
    std::vector<Subscription> kept;
    std::string operation;
};

Button::Audience& Button::NewestAudience() {
    if (audiences.empty()) audiences.push_back(std::make_shared<Audience>());
    return *audiences.back();
}

Subscription Button::OnClick(std::function<void()> action) {
    return NewestAudience().listeners.Add(std::move(action));
}

void Button::AddListener(std::function<void()> action) {
    NewestAudience().kept.push_back(OnClick(std::move(action)));
}

Button::TakenListeners Button::TakeListeners() {
    return std::exchange(audiences, {});
}

void Button::PutBackListeners(TakenListeners taken) {
    audiences.insert(audiences.begin(), taken.begin(), taken.end());
}

void Button::SilenceClick() {
    isClickSilenced = true;
}

void Button::SetSoundPlayer(std::function<void(std::string_view sound)> player) {
    playSound = std::move(player);
}

void Button::Click() {
    if (!IsInteractable() || !IsActive()) return;
    isClickSilenced = false;
    // A copy, so that what a listener puts back does not hear this click.
    for (const auto& audience : TakenListeners(audiences)) {
        audience->listeners.Call();
        CallUpwards(audience->operation);
    }
    // Last, for a click may switch the sounds on or off.
    if (!isClickSilenced && !sound.empty() && playSound) playSound(sound);
}

void Button::OnPointerClick(const PointerEvent& event) {
    if (!isDeliberate || !event.isHasty) Click();
}

void Button::Describe(Fields& fields) {
    Selectable::Describe(fields);
    fields.Add("deliberate", isDeliberate).Add("sound", sound);
    fields.Set<std::string>("onClick",
                            [this](std::string name) { NewestAudience().operation = std::move(name); });
}

}  // namespace engine
