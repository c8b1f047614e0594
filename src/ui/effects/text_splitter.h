#pragma once

#include "engine/scene/component.h"

namespace engine {
class TextLabel;
}

namespace ui {

// Replaces a label by a row of labels, one for each character, so that each can be animated by itself.
class TextSplitter final : public engine::Component {
public:
    engine::TextLabel* originalText = nullptr;

    // Makes "SplitRoot" in the label's place, with children named "Char_" and their character, and hides the
    // label. Each call makes another row.
    void Split();

    void Describe(engine::Fields& fields) override;
};

}  // namespace ui
