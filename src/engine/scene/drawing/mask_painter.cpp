/*
 * Draws items under rectangular clips that together make up their clip areas and masks. The
 * constructor converts the masks to pixels once, so a painter fits one built DrawOrder and one
 * transform. For each item, Draw collects the masks over it, RegionOf combines them, and
 * DrawClipped draws the item once for each rectangle left. The list `over` passes the masks from
 * Draw to RegionOf and has to be filled first.
 */
#include "engine/scene/drawing/mask_painter.h"

#include "engine/graphics/painter.h"
#include "engine/scene/drawing/clip_area.h"
#include "engine/scene/drawing/drawable.h"
#include "engine/scene/scene.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

// Edges are rounded alike wherever they come from, so that neighbouring rectangles touch without a gap.
PixelRect Round(const Rect& pixels) {
    // Sizes come from the rounded edges. From 0.4 to 1.6 gives 0 to 2, and a neighbour starting at
    // 1.6 starts at 2; rounding the width of 1.2 to 1 would leave a gap.
    const auto left = static_cast<int>(std::lround(pixels.x)), top = static_cast<int>(std::lround(pixels.y));
    return {left, top, static_cast<int>(std::lround(pixels.Right())) - left,
            static_cast<int>(std::lround(pixels.Top())) - top};
}

}  // namespace

MaskPainter::MaskPainter(const Scene& scene, const DrawOrder& order, const Affine& toPixels)
    : order(order),
      toPixels(toPixels),
      screen{0, 0, scene.Screen().PixelWidth(), scene.Screen().PixelHeight()} {
    for (SpriteMask* mask : order.Masks()) {
        std::vector<PixelRect> opaque;
        for (const Rect& part : mask->OpaqueParts())
            opaque.push_back(Round((toPixels * mask->Object().ToWorld()).Bounds(part)));
        // A mask works on its siblings, so its scope is the parent. The depth counts the objects
        // from there up to the root.
        const SceneObject* scope = mask->Object().Parent();
        int depth = 0;
        for (const SceneObject* above = scope; above; above = above->Parent())
            ++depth;
        masks.push_back({scope, depth, scene.SortingLayerIndex(mask->BackLayer()),
                         scene.SortingLayerIndex(mask->FrontLayer()), PixelRegion(opaque)});
    }
    std::ranges::stable_sort(masks, {}, &Mask::depth);
}

// Items under the same masks share a region, so it is computed once and kept. The reference points
// into views and may no longer hold after another call.
const PixelRegion& MaskPainter::RegionOf(Masking masking) {
    for (const View& view : views) {
        if (view.masking == masking && view.masks == over) return view.region;
    }
    PixelRegion region({screen});
    for (size_t i = 0; i < over.size();) {
        const SceneObject* scope = masks[over[i]].scope;
        std::vector<PixelRect> shown;
        // Each scope in this list is above the item, and an item has just one ancestor at each
        // depth. Sorted by depth, masks of one scope are therefore neighbours. Their shapes are
        // joined, while different scopes are intersected.
        for (; i < over.size() && masks[over[i]].scope == scope; ++i) {
            const auto& rects = masks[over[i]].shape.Rects();
            shown.insert(shown.end(), rects.begin(), rects.end());
        }
        // The nearest scope is the deepest and so comes last.
        const bool isNearest = i == over.size();
        const PixelRegion shape(shown);
        region =
            region.Intersection(isNearest && masking == Masking::Outside ? shape.Without(screen) : shape);
    }
    views.push_back({over, masking, std::move(region)});
    return views.back().region;
}

PixelRect MaskPainter::ToPixels(const Rect& world) const {
    return Round(toPixels.Bounds(world));
}

void MaskPainter::Draw(Painter& painter, const DrawOrder::Item& item, const Rect& covered) {
    PixelRect area = screen;
    if (item.clip >= 0) area = ToPixels(order.Clip(item.clip)).Intersection(area);

    const SceneObject& object = item.drawable->Object();
    over.clear();
    for (size_t i = 0; i < masks.size() && item.drawable->MaskedBy() != Masking::None; ++i) {
        const Mask& mask = masks[i];
        // The layer is that of the outermost group or canvas, and both ends of the range count.
        if (item.layer >= mask.backLayer && item.layer <= mask.frontLayer && object.IsBelow(*mask.scope))
            over.push_back(static_cast<int>(i));
    }
    if (over.empty()) {
        DrawClipped(painter, item, area);
        return;
    }
    // A pixel more on each side: drawing rounds its edges in its own way.
    PixelRect drawn = ToPixels(covered);
    // Cutting to the item's own rectangle skips the parts of the masks that it does not reach.
    drawn = PixelRect{drawn.x - 1, drawn.y - 1, drawn.width + 2, drawn.height + 2}.Intersection(area);
    for (const PixelRect& part : RegionOf(item.drawable->MaskedBy()).Rects()) {
        const PixelRect shown = part.Intersection(drawn);
        if (!shown.IsEmpty()) DrawClipped(painter, item, shown);
    }
}

void MaskPainter::DrawClipped(Painter& painter, const DrawOrder::Item& item, const PixelRect& clip) {
    if (clip.IsEmpty()) return;
    // A clip of the whole screen cuts nothing, so clipping is switched off instead, which also
    // ends the clip of the item before.
    if (clip == screen) {
        painter.EndClip();
    } else {
        painter.SetClip(clip);
    }
    // The rightmost transform applies first: from the object to the world, then to pixels.
    painter.SetTransform(toPixels * item.drawable->Object().ToWorld());
    painter.SetBlend(item.drawable->Blending());
    item.drawable->DrawWithShadow(painter);
}

}  // namespace engine
