#pragma once

#include "engine/core/tasks/task.h"
#include "ui/overlay/overlay_manager.h"

#include <functional>

namespace engine {
class LayoutRect;
}  // namespace engine

namespace game {

class StarStatus;

// Carries a star counter above a page. The static operations of its kinds mean the one that was made last,
// and do nothing while there is none.
class StarOverlay : public ui::OverlayHandler {
public:
    // What slides out at the top has that much further to go.
    static float NotchHeight();

    void Describe(engine::Fields& fields) override;

protected:
    engine::LayoutRect* rootTransform = nullptr;
    StarStatus* starStatus = nullptr;
};

class MainPageOverlay final : public StarOverlay {
public:
    static constexpr const char* Name = "MainPageOverlay";

    // What the page slides in and out.
    static engine::LayoutRect* RootTransform();
    // Until then the counter shows the stars from before the last level.
    static engine::Task<> AnimateGetStar();
    static void Refresh();

    void OnWillEnter(const ui::AnyValue&) override;
    void WhenCreated() override;
};

class MetaPageOverlay final : public StarOverlay {
public:
    static constexpr const char* Name = "MetaPageOverlay";

    static engine::LayoutRect* RootTransform();
    static engine::Task<> AnimateUseStar(engine::SceneObject& starTransform, std::function<void()> action);
    static void UpdateStarCount();
    static void SetCloseButton(bool isActive);
    static void SetCloseButtonAction(std::function<void()> action);

    void OnClickCloseButton();
    void OnWillEnter(const ui::AnyValue&) override { UpdateStarCount(); }
    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* goCloseButton = nullptr;
    std::function<void()> closeButtonAction;
};

}  // namespace game
