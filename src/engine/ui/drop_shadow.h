#pragma once

#include "engine/scene/drawing/drawable.h"

namespace engine {

// Gives the image or text on its object a shadow: the same again, darkened, moved and behind it.
class DropShadow final : public Component {
public:
    Vec2 Offset() const { return shadow.offset; }
    void SetOffset(Vec2 offset);
    void SetColor(Color color);

    void WhenEnabled() override { Cast(); }
    void WhenDisabled() override { Cast(); }
    void Describe(Fields& fields) override;

private:
    void Cast();

    Drawable::Shadow shadow{{2, -6}, {0.2f, 0.08f, 0.05f, 0.4f}};
};

}  // namespace engine
