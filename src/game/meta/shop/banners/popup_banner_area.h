#pragma once

#include "engine/core/tasks/task.h"
#include "engine/scene/component.h"

namespace engine {
class LayoutRect;
}

namespace game {

// Something that may be shown at the bottom of a level's popup. Its strip shows the one with the smallest
// priority that can show: Init, AnimEnter, and UnInit when the popup has left.
class PopupBannerArea : public engine::Component {
public:
    enum class Type {
        BottomOfPopup = 0,  // it hangs from the lower edge of the popup's panel, and is a child of that
        BottomOfScreen = 1,
    };

    static constexpr double PopupAnimDuration = 0.25;

    virtual int Priority() const = 0;
    virtual Type PosType() const = 0;
    virtual bool CanShow() const = 0;
    // Switches it on and sets it up, if it can show.
    void Init();
    virtual void UnInit() {}
    virtual engine::Task<> AnimEnter() = 0;
    float Height() const;

    void Describe(engine::Fields& fields) override;

protected:
    virtual void Setup() = 0;
    // From that height to its place at 0, and a little beyond.
    engine::Task<> SlideIn(float startY);

    engine::LayoutRect* myRectTransform = nullptr;
};

}  // namespace game
