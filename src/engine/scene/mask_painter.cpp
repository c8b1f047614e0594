/*
 * Draws items through the sprite masks and clip areas that apply to them. The constructor turns
 * the masks into pixel regions once; Draw then picks the region for an item's layer and paints the
 * item once for each rectangle of it, with that rectangle as the painter's clip.
 */
#include "engine/scene/mask_painter.h"

#include "engine/graphics/painter.h"
#include "engine/scene/clip_area.h"
#include "engine/scene/drawable.h"
#include "engine/scene/scene.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

// Edges are rounded alike wherever they come from, so that neighbouring rectangles touch without a gap.
PixelRect Round(const Rect& pixels) {
    const auto left = static_cast<int>(std::lround(pixels.x)), top = static_cast<int>(std::lround(pixels.y));
    // The width comes from the rounded edges: 0.4 to 1.6 gives 0 to 2, and a neighbour that starts
    // at 1.6 starts at 2 as well.
    return {left, top, static_cast<int>(std::lround(pixels.Right())) - left,
            static_cast<int>(std::lround(pixels.Top())) - top};
}

}  // namespace

MaskPainter::MaskPainter(const Scene& scene, const DrawOrder& order, const Affine& toPixels)
    : order(order),
      toPixels(toPixels),
      screen{0, 0, scene.Screen().PixelWidth(), scene.Screen().PixelHeight()} {
    for (SpriteMask* mask : order.Masks()) {
        const int back = scene.SortingLayerIndex(mask->BackLayer());
        const int front = scene.SortingLayerIndex(mask->FrontLayer());
        std::vector<PixelRect> opaque;
        for (const Rect& part : mask->OpaqueParts())
            opaque.push_back(Round((toPixels * mask->Object().ToWorld()).Bounds(part)));
        // Masks over the same layers show what any of them shows.
        const auto same = std::ranges::find_if(
            masks, [&](const Mask& other) { return other.backLayer == back && other.frontLayer == front; });
        if (same == masks.end()) {
            masks.push_back({back, front, PixelRegion(opaque), {}});
        } else {
            // Draw looks at the first fitting entry alone, so masks with equal layers have to
            // share one.
            opaque.insert(opaque.end(), same->inside.Rects().begin(), same->inside.Rects().end());
            same->inside = PixelRegion(opaque);
        }
    }
    // Only now, as the inside regions could still grow in the loop above.
    for (Mask& mask : masks)
        mask.outside = mask.inside.Without(screen);
}

PixelRect MaskPainter::ToPixels(const Rect& world) const {
    return Round(toPixels.Bounds(world));
}

void MaskPainter::Draw(Painter& painter, const DrawOrder::Item& item, const Rect& covered) {
    PixelRect area = screen;
    // A negative index means that no clip area applies.
    if (item.clip >= 0) area = ToPixels(order.Clip(item.clip)).Intersection(area);

    const Masking masking = item.drawable->MaskedBy();
    const auto mask = std::ranges::find_if(masks, [&](const Mask& candidate) {
        return item.layer >= candidate.backLayer && item.layer <= candidate.frontLayer;
    });
    // An item that asks for a mask is drawn unmasked when none spans its layer. Both end layers
    // count as spanned.
    if (masking == Masking::None || mask == masks.end()) {
        DrawClipped(painter, item, area);
        return;
    }
    // A pixel more on each side: drawing rounds its edges in its own way.
    PixelRect drawn = ToPixels(covered);
    // An x of 10 and a width of 5 become 9 and 7.
    drawn = PixelRect{drawn.x - 1, drawn.y - 1, drawn.width + 2, drawn.height + 2}.Intersection(area);
    for (const PixelRect& part : (masking == Masking::Inside ? mask->inside : mask->outside).Rects()) {
        const PixelRect shown = part.Intersection(drawn);
        if (!shown.IsEmpty()) DrawClipped(painter, item, shown);
    }
}

// Sets clip, transform and blending anew for each piece; the opacity is the caller's. The clip
// stays set afterwards.
void MaskPainter::DrawClipped(Painter& painter, const DrawOrder::Item& item, const PixelRect& clip) {
    if (clip.IsEmpty()) return;
    if (clip == screen) {
        painter.EndClip();
    } else {
        painter.SetClip(clip);
    }
    painter.SetTransform(toPixels * item.drawable->Object().ToWorld());
    painter.SetBlend(item.drawable->Blending());
    item.drawable->Draw(painter);
}

}  // namespace engine
