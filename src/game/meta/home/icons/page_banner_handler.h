#pragma once

#include "engine/core/listeners.h"
#include "engine/scene/component.h"

#include <vector>

namespace engine {
class LayoutRect;
}

namespace game {

class BaseIcon;

// A column of icons at an edge of the home. Its icons are its children with a BaseIcon; it shows the first
// four that can, by priority, and answers their buttons. An icon that fails is logged and stops nothing else
// of the home.
class PageBannerHandler final : public engine::Component {
public:
    void Initialize();
    void UnInitialize();
    void ArrangeIcons();

    bool CanShowAnyIcon() const;
    bool CanAnim() const;
    // Each starts a moment after the one above it.
    engine::Task<> AnimIcons();
    engine::Task<> ProcessAfterMainFlow();

    engine::LayoutRect& RectTransform() const;
    void Describe(engine::Fields& fields) override;

private:
    void InitIconList();
    void PlaceIcons();
    static float TopY();
    void OnButton(BaseIcon& icon);
    engine::Task<> ButtonAction(BaseIcon& icon);

    float startPosX = 0;
    std::vector<BaseIcon*> bannerIcons;  // by priority
    std::vector<engine::Subscription> taps;
};

}  // namespace game
