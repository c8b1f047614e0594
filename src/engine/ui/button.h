#pragma once

#include "engine/core/listeners.h"
#include "engine/ui/selectable.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

// Something to press. A click goes to those who listened when it began, and then to the operation that the
// template names.
class Button : public Selectable, public ClickListener {
    struct Audience;

public:
    // Listeners that were taken off a button.
    using TakenListeners = std::vector<std::shared_ptr<Audience>>;

    // For as long as the subscription is kept.
    [[nodiscard]] Subscription OnClick(std::function<void()> action);
    // For as long as the button exists, or until its listeners are removed.
    void AddListener(std::function<void()> action);

    // Leaves the button without any listener, the template's included: a tutorial borrows it so.
    [[nodiscard]] TakenListeners TakeListeners();
    // They come before those that were added meanwhile.
    void PutBackListeners(TakenListeners taken);
    void RemoveAllListeners() { audiences.clear(); }

    void Click();
    // The name of what a click sounds like. Empty: it makes no sound.
    void SetSound(std::string name) { sound = std::move(name); }
    // For whoever is called by a click that isn't to be heard, such as one that does nothing.
    static void SilenceClick();
    // What plays the sounds of all buttons' clicks.
    static void SetSoundPlayer(std::function<void(std::string_view sound)> player);

    // It costs something, or there is no way back: it takes no hasty taps (TouchDispatcher).
    bool IsDeliberate() const { return isDeliberate; }

    void OnPointerClick(const PointerEvent& event) override;
    void Describe(Fields& fields) override;

private:
    Audience& NewestAudience();

    TakenListeners audiences;
    std::string sound = "button_click";
    bool isDeliberate = false;
};

}  // namespace engine
