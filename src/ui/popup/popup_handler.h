#pragma once

#include "engine/core/listeners.h"
#include "engine/scene/scene_object.h"
#include "ui/lock/escape_listener.h"
#include "ui/screen/handler.h"
#include "ui/screen/interface_handle.h"

#include <optional>
#include <string>
#include <vector>

namespace ui {

// How a popup opens and closes: a component on its root. It is cut off when the popup is destroyed.
class IPopupAnimation {
public:
    virtual ~IPopupAnimation() = default;
    virtual engine::Task<> AnimationIn() = 0;
    virtual engine::Task<> AnimationOut() = 0;
};

// A popup as the PopupManager drives it.
class IPopupHandler : public IHandler, public IEscapeListener {
public:
    virtual void Show() = 0;
    virtual void Hide() = 0;
    virtual std::string GetName() const = 0;
    virtual bool IsActivePopup() const = 0;
    // The highest of its orders, and at least 0.
    virtual int GetSortingOrder() = 0;
    // To the orders that it was made with, not to the present ones.
    virtual void AddSortingOrder(int value) = 0;
    virtual void ResetSortingOrder() = 0;
    virtual IPopupAnimation* GetAnimation() = 0;
};

// The base of every popup, on the root of its template; most derive from BasePopupHandler. What it starts
// with StartRoutine or hands to KeepWhileShown ends when it is hidden.
class PopupHandler : public engine::Component, public IPopupHandler {
public:
    std::string GetName() const final { return Object().Name(); }
    // The canvases and sorting groups that it has when one of these is first called are the ones that count.
    int GetSortingOrder() final;
    void AddSortingOrder(int value) final;
    void ResetSortingOrder() final { AddSortingOrder(0); }
    // Also below 0. None without a canvas or group.
    std::optional<int> HighestSortingOrder();
    IPopupAnimation* GetAnimation() final;

    void OnWillEnter(const AnyValue&) override {}
    void OnDidEnter(const AnyValue&) override {}
    void OnWillLeave() override {}
    void OnDidLeave() override {}
    void OnEscape() override {}

    void Show() override { Object().SetActive(true); }
    void Hide() override;
    bool IsActivePopup() const override { return IsActive(); }

protected:
    void KeepWhileShown(engine::Subscription subscription) {
        subscriptions.push_back(std::move(subscription));
    }
    void EndSubscriptions() { subscriptions.clear(); }
    // The managers hold the locks while it animates, so nothing sets this.
    bool IsPlayingAnimation() const { return isPlayingAnimation; }

private:
    // The order of a canvas or of a sorting group, either of which may be destroyed.
    class SortingObject {
    public:
        explicit SortingObject(engine::Canvas& canvas);
        explicit SortingObject(engine::SortingGroup& group);

        int GetSortingOrder() const;
        void AddSortingOrder(int value) const;

    private:
        engine::Handle<engine::Canvas> canvas;
        engine::Handle<engine::SortingGroup> group;
        int initialValue;
    };

    const std::vector<SortingObject>& SortingObjects();

    std::vector<SortingObject> sortingObjects;
    // Empty until they are collected, and again when a pool has emptied their handles.
    engine::Handle<engine::Component> collected;
    InterfaceHandle<IPopupAnimation> animation;
    std::vector<engine::Subscription> subscriptions;
    bool isPlayingAnimation = false;
};

// A popup whose objects stay active, and whose routines go on, while it is hidden: only its canvases are
// switched off.
class CanvasPopupHandler : public PopupHandler {
public:
    void Show() override;
    void Hide() override;
    bool IsActivePopup() const override;

    void WhenCreated() override;

private:
    const std::vector<engine::Handle<engine::Canvas>>& Canvases() const;
    void SwitchCanvases(bool on);

    mutable std::vector<engine::Handle<engine::Canvas>> canvases;
    mutable engine::Handle<const engine::Component> canvasesCollected;
};

}  // namespace ui
