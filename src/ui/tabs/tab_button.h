#pragma once

#include "engine/core/listeners.h"
#include "engine/scene/component.h"
#include "ui/tabs/tab_types.h"

#include <functional>

namespace ui {

class TabSwiper;

// The button of one tab, beside a Button whose `onClick` is "OnClickTab". The buttons share the width of the
// swiper equally, from the left: anchor and pivot of their rectangles lie at the left edge.
class TabButton : public engine::Component {
public:
    // Hears of a click on any tab button, before the swiper moves.
    static engine::Subscription OnClickTabButton(std::function<void(ui::TabType)> listener);

    virtual ui::TabSwiperType TabSwiperType() const = 0;
    virtual ui::TabType TabType() const = 0;
    // Whether it can be clicked while its tab is the current one.
    virtual bool WillInteractWhenFocus() const = 0;

    virtual void OnClickTab();
    virtual void Initialize(int index, TabSwiper& parentTabSwiper);
    virtual void ToggleTabButton(int activeButtonIndex, PlayAnim playAnim = PlayAnim::Yes);

    void Describe(engine::Fields& fields) override;

protected:
    virtual void UpdateButtonWidth(int activeButtonIndex, PlayAnim playAnim);
    virtual void UpdateButtonPosition(int activeButtonIndex, PlayAnim playAnim);
    virtual float GetButtonWidth(int activeButtonIndex) const;
    virtual float GetButtonPositionX(int activeButtonIndex) const;

    int index = 0;
    engine::Handle<TabSwiper> parentTabSwiper;
};

}  // namespace ui
