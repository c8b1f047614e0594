#pragma once

#include "engine/core/listeners.h"
#include "engine/motion/tween.h"
#include "engine/scene/component.h"
#include "game/ui/status/gain/gain_animatable.h"
#include "ui/overlay/overlay_manager.h"
#include "ui/screen/interface_handle.h"

#include <string_view>

namespace engine {
class Button;
class LayoutRect;
class ParticleEffect;
}  // namespace engine

namespace game {

// On narrow screens the bars move towards their anchors, and what they show shrinks.
void FitBarToScreen(engine::LayoutRect& bar, engine::SceneObject& shown);

class ButtonTweener;
struct InventoryItem;

// What the bars of the status overlay share: a button that slides in from above, hears the wallet while it is
// active, and pulses when something lands on it. An override of a hook calls this one.
class StatusBar : public engine::Component, public IGainAnimatable {
public:
    void SetActive(bool isActive);
    bool WillInteractButton() const { return willInteractButton; }
    void SetWillInteractButton(bool willInteract);
    // It also draws what flies to the bar, which must not pulse and slide with that. The tweens of the
    // flights have it as their target: those of the bar end whenever it stops taking taps.
    engine::Canvas& DrawRoot() const { return *canvas; }

    // Out, or on its way there.
    bool IsOut() const { return isOut; }
    void HideDirectly();
    void ShowDirectly();
    engine::Tween AnimShow(double duration);
    engine::Tween AnimHide(double duration);

    bool HasFlights() const { return flightCount > 0; }
    void AddFlights(int count) { flightCount += count; }

    // The amount may be a change or a total: the count is read from the wallet.
    virtual void OnItemChanged(const InventoryItem& item, int amount) = 0;
    virtual void CallbackOfWalletOnItemChanged(int amount) = 0;

    engine::SceneObject& GainObject() const final { return Object(); }

    void WhenCreated() override;
    void WhenStarted() override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    void Describe(engine::Fields& fields) override;

protected:
    void ShowArrival(std::string_view sound);

    ButtonTweener* statusTweener = nullptr;
    engine::SceneObject* goPlusIcon = nullptr;

private:
    engine::Tween Slide(float y, double duration, engine::Ease ease);

    engine::Button* statusButton = nullptr;
    engine::LayoutRect* rootTransform = nullptr;  // slides
    engine::SceneObject* tsRoot = nullptr;        // shrinks on narrow screens
    engine::Canvas* canvas = nullptr;
    engine::ParticleEffect* particle = nullptr;
    bool willInteractButton = true;
    bool isOut = false;
    int flightCount = 0;
    engine::Tween slide;
    engine::Subscription walletChanges;
};

// A bar with the one whom it asks about the rest of the game.
template <typename T>
class OverlayStatusHandler : public StatusBar {
public:
    // The mediator replaces the last one: a page is another each time that it is entered.
    virtual void InitOverlay(ui::OverlayHandler& parent, T* newMediator) {
        parentOverlay = &parent;
        mediator = newMediator;
    }
    bool IsInited() const { return parentOverlay; }
    ui::OverlayHandler* ParentOverlay() const { return parentOverlay; }
    // None once it has gone.
    T* Mediator() const { return mediator.Get(); }

private:
    ui::OverlayHandler* parentOverlay = nullptr;
    ui::InterfaceHandle<T> mediator;
};

}  // namespace game
