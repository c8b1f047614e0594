#pragma once

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/touch_events.h"

#include <vector>

namespace platform::consent {

// Opens the address of the <link> under a tap, in the labels that were switched on when it was made.
class TextLinker final : public engine::Component, public engine::ClickListener {
public:
    void WhenCreated() override;
    void OnPointerClick(const engine::PointerEvent& event) override;

private:
    std::vector<engine::Handle<engine::TextLabel>> texts;
};

}  // namespace platform::consent
