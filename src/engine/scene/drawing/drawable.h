#pragma once

#include "engine/graphics/color.h"
#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"

#include <optional>
#include <string>
#include <string_view>

namespace engine {

class Painter;

// How the nearest mask treats something that is drawn. Masks further out always keep it inside, except for
// None.
enum class Masking { None, Inside, Outside };

// A component that is drawn: sprites, texts, images, effects.
//
// What has a sorting layer of its own is drawn by layer, then order, then z. What has none belongs to the
// canvas it stands on and is drawn with that, in the order of the tree; without a canvas it is on the layer
// "Default".
class Drawable : public Component {
public:
    Color Tint() const { return tint; }
    void SetTint(Color color) { tint = color; }
    float Opacity() const { return tint.a; }
    void SetOpacity(float opacity) { tint.a = opacity; }

    // Multiplies the tint of an image or a text. It belongs to the control that shows its state with it, so
    // that the tint stays everyone else's.
    Color Shade() const { return shade; }
    void SetShade(Color color) { shade = color; }

    // See DropShadow.
    struct Shadow {
        Vec2 offset;
        Color color;
    };
    void SetShadow(std::optional<Shadow> cast) { shadow = cast; }

    // How it mixes with what is behind it: glows add their light.
    Blend Blending() const { return blend; }
    void SetBlending(Blend how) { blend = how; }

    // Empty when the canvas decides.
    const std::string& SortingLayer() const { return sortingLayer; }
    void SetSortingLayer(std::string layer) { sortingLayer = std::move(layer); }
    int SortingOrder() const { return sortingOrder; }
    void SetSortingOrder(int order) { sortingOrder = order; }

    // Sprites are kept inside the masks that cover their sorting layer unless told otherwise.
    Masking MaskedBy() const { return masking; }
    void SetMaskedBy(Masking how) { masking = how; }

    // Whether touches stop here. Only what has a LayoutRect or a size can be touched.
    bool IsTouchable() const { return touchable; }
    void SetTouchable(bool yes) { touchable = yes; }

    // Draws it in its object's coordinates: the painter knows the object's place and the opacity of its
    // groups.
    virtual void Draw(Painter& painter) = 0;
    void DrawWithShadow(Painter& painter);
    // The rectangle that it covers, in its object's coordinates.
    virtual Rect Bounds() const = 0;
    // For what has holes in its bounds.
    virtual bool IsTouchableAt(Vec2) const { return true; }

    void Describe(Fields& fields) override;

protected:
    Color ShadedTint() const { return tint * shade; }

    Color tint;
    std::string sortingLayer;
    int sortingOrder = 0;
    Blend blend = Blend::Normal;
    Masking masking = Masking::Inside;
    bool touchable = false;

private:
    Color shade;
    std::optional<Shadow> shadow;
};

}  // namespace engine
