#pragma once

#include "engine/scene/component.h"
#include "engine/scene/touch_events.h"

namespace engine {
class ScrollView;
}

namespace game {

class ScrollPage;

// Beside a ScrollView that lies in another one, or in a ScrollPage: a drag that begins across its own
// direction goes to the outer one.
class SecondScrollRect final : public engine::Component, public engine::DragListener {
public:
    bool ScrollOtherHorizontally() const;

    void OnBeginDrag(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnEndDrag(const engine::PointerEvent& event) override;

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    void CheckDirections() const;
    void BeginOther(const engine::PointerEvent& event);

    engine::ScrollView* otherScrollRect = nullptr;  // the nearest above, unless the template names one
    int orderScrollDragThreshold = 5;               // how far a sideways drag goes before the outer one moves

    ScrollPage* otherScrollPage = nullptr;  // may be none
    engine::ScrollView* myScrollRect = nullptr;
    bool scrollOther = false;  // this drag is the outer one's,
    bool isOnBegin = false;    // and that has heard of it
    engine::Vec2 beginPos;
};

}  // namespace game
