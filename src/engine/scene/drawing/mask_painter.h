#pragma once

#include "engine/graphics/pixel_region.h"
#include "engine/scene/drawing/draw_order.h"
#include "engine/scene/drawing/drawable.h"

#include <vector>

namespace engine {

class Painter;

// Draws the items of a scene, each cut to its clip area and to the masks over its layer. The renderer clips
// to rectangles only, so a mask is a set of them, and what crosses several is drawn once for each.
class MaskPainter {
public:
    MaskPainter(const Scene& scene, const DrawOrder& order, const Affine& toPixels);

    // `covered` is the rectangle that the item covers in the world.
    void Draw(Painter& painter, const DrawOrder::Item& item, const Rect& covered);

private:
    struct Mask {
        const SceneObject* scope;  // it works on what is below this
        int depth;                 // of the scope in the tree
        int backLayer, frontLayer;
        PixelRegion shape;
    };
    // What several masks show together.
    struct View {
        std::vector<int> masks;
        Masking masking;
        PixelRegion region;
    };

    PixelRect ToPixels(const Rect& world) const;
    const PixelRegion& RegionOf(Masking masking);
    void DrawClipped(Painter& painter, const DrawOrder::Item& item, const PixelRect& clip);

    const DrawOrder& order;
    Affine toPixels;
    PixelRect screen;
    std::vector<Mask> masks;  // the outermost first
    std::vector<int> over;    // the masks over the item that is being drawn
    std::vector<View> views;
};

}  // namespace engine
