#pragma once

#include "engine/scene/scene_object.h"
#include "ui/lock/escape_listener.h"
#include "ui/screen/handler.h"

#include <string>

namespace ui {

class IPageHandler : public IHandler, public IEscapeListener {
public:
    virtual void Show() = 0;
    virtual void Hide() = 0;
    virtual std::string GetName() const = 0;
};

// Covers the change from one page to another.
class IPageTransition {
public:
    virtual ~IPageTransition() = default;
    virtual engine::Task<> TransitionIn(IPageHandler& entering) = 0;
    virtual engine::Task<> TransitionOut(IPageHandler& leaving) = 0;
};

// The base of a screen that stays until another takes its place. It lies on the root of the page's template.
class PageHandler : public engine::Component, public IPageHandler {
public:
    void Show() final { Object().SetActive(true); }
    void Hide() final { Object().SetActive(false); }
    std::string GetName() const final { return Object().Name(); }

    void OnWillEnter(const AnyValue&) override {}
    void OnDidEnter(const AnyValue&) override {}
    void OnWillLeave() override {}
    void OnDidLeave() override {}
    void OnEscape() override {}
};

}  // namespace ui
