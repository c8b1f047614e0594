#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/component.h"

namespace engine {

// The rectangle that an object fills, placed and stretched with its parent's. The two anchors are fractions
// of the parent's rectangle, (0, 0) its lower left corner; where they coincide the size is fixed, where they
// differ it follows the parent. The pivot, a fraction of the own rectangle, is the point that lies on the
// object's position and about which it turns and grows.
class LayoutRect final : public Component {
public:
    Vec2 AnchorMin() const { return anchorMin; }
    Vec2 AnchorMax() const { return anchorMax; }
    void SetAnchors(Vec2 min, Vec2 max);
    void SetAnchors(Vec2 both) { SetAnchors(both, both); }
    Vec2 Pivot() const { return pivot; }
    void SetPivot(Vec2 newPivot);

    // Where the pivot lies, seen from the anchors.
    Vec2 AnchoredPosition() const { return anchoredPosition; }
    void SetAnchoredPosition(Vec2 position);
    // The size beyond what the anchors span: the size itself when they coincide.
    Vec2 SizeDelta() const { return sizeDelta; }
    void SetSizeDelta(Vec2 delta);

    // Where the lower left and the upper right corner lie, each seen from its anchor.
    Vec2 OffsetMin() const { return anchoredPosition - sizeDelta * pivot; }
    Vec2 OffsetMax() const { return anchoredPosition + sizeDelta * (Vec2{1, 1} - pivot); }
    void SetOffsets(Vec2 min, Vec2 max);

    Vec2 Size() const { return size; }
    void SetSize(Vec2 newSize);
    // Distances from the parent's sides, for a rectangle that fills its parent.
    void Fill(Borders distances = {});

    // In the object's own coordinates, the pivot at (0, 0).
    Rect Area() const { return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y}; }
    // The upright rectangle around it in the world.
    Rect WorldArea() const;

    void WhenDestroyed() override;
    void Describe(Fields& fields) override;

private:
    friend class SceneObject;

    Rect ParentArea() const;
    Vec2 AnchorPoint() const;
    // Takes over a position that was set on the object.
    void FollowObject();
    // Computes size and position anew after a change here or of the parent.
    void Update();
    void UpdateBelow();

    Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f};
    Vec2 anchoredPosition, sizeDelta{100, 100}, size{100, 100};
};

}  // namespace engine
