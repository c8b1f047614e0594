#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/component.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {

// Shows only what of its object's children lies inside the object's rectangle: the window of a scroll view.
class ClipArea final : public Component {};

// Shows sprites only where its own sprite is opaque, or hides them there (Masking). It works on its siblings
// and all that is below them, as far as their sorting layers lie in its range; several siblings show what any
// of them shows. The mask itself isn't drawn.
class SpriteMask final : public Component {
public:
    const SpriteRef& Shape() const { return shape; }
    void SetShape(SpriteRef sprite);
    // Where it is opaque, in the object's coordinates.
    const std::vector<Rect>& OpaqueParts() const;
    const std::string& BackLayer() const { return backLayer; }
    const std::string& FrontLayer() const { return frontLayer; }
    void SetLayers(std::string back, std::string front) {
        backLayer = std::move(back);
        frontLayer = std::move(front);
    }

    void Describe(Fields& fields) override;

private:
    SpriteRef shape;
    mutable std::optional<std::vector<Rect>> opaqueParts;
    std::string backLayer = "Game", frontLayer = "Game";
};

}  // namespace engine
