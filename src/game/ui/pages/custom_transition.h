#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/component.h"
#include "ui/page/page_handler.h"

#include <string>
#include <vector>

namespace engine {
class Image;
}

namespace game {

class TransitionHandler;

// The game's page transition: a canvas over everything, with one of the TransitionHandlers on it. It goes up
// before the next page is loaded, and comes down when that is shown, but not before `MinTime` is over.
class CustomTransition final : public engine::Component, public ui::IPageTransition {
public:
    static constexpr const char* Key = "CustomTransition";
    static constexpr double MinTime = 1;

    void TransitionOut(const std::string& pageName);
    // The screen is up already by then.
    engine::Task<> TransitionOut(ui::IPageHandler&) override { return {}; }
    engine::Task<> TransitionIn(ui::IPageHandler& entering) override;
    // At once, as when the page could not be had.
    void TakeDown();

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    void SetTransition(const std::string& pageName);
    engine::Task<> DelayMinTime() const;
    void DestroySplash();

    engine::Canvas* fadeCanvas = nullptr;
    engine::Image* imageBackground = nullptr;
    std::vector<engine::SpriteRef> spriteBackgrounds;
    TransitionHandler* splash = nullptr;  // until it was taken down
    engine::Handle<TransitionHandler> currTransition;
    double transitionStartTime = -MinTime;
};

}  // namespace game
