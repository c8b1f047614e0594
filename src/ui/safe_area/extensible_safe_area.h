#pragma once

#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"

#include <vector>

namespace ui {

// Changes the area that the ExtensibleSafeArea on its object keeps to. Areas count from the screen's lower
// left corner.
class AbstractSafeAreaExtension : public engine::Component {
public:
    // Whether the area has to be worked out again.
    virtual bool NeedUpdate() = 0;
    virtual void ChangeSafeAreaInPixel(engine::Rect& area) = 0;
    // In fractions of the screen, after all have had the pixels.
    virtual void ChangeSafeAreaInRatio(engine::Rect& area) = 0;
};

// Anchors its object's rectangle to the part of the screen that nothing covers, as changed by the extensions
// that the object has when it starts, in their order. The parent fills the screen.
class ExtensibleSafeArea final : public engine::Component {
public:
    // For testers only: pretends a notch above and below.
    bool fakeNotch = false;

    // The extensions after the first that says yes are not asked.
    bool NeedUpdate();
    void UpdateAnchor();

    void WhenStarted() override;
    void EachFrame() override;
    void Describe(engine::Fields& fields) override;

private:
    std::vector<engine::Handle<AbstractSafeAreaExtension>> extensions;
    engine::Rect anchoredTo;  // the screen's safe area at the last update
};

}  // namespace ui
