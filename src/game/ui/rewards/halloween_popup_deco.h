#pragma once

#include "engine/scene/component.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/image.h"

namespace game {

// Names the parts of a popup's seasonal decoration for whoever places it.
class HalloweenPopupDeco final : public engine::Component {
public:
    void Describe(engine::Fields& fields) override {
        fields.Add("rectTransform", rectTransform).Add("decoImage", decoImage);
    }

    engine::LayoutRect* rectTransform = nullptr;
    engine::Image* decoImage = nullptr;
};

}  // namespace game
