/*
 * Turns the tree of a scene into a flat list from back to front. Visit records an entry for each
 * active drawable, canvas list and group, marked with the list that it is sorted in. Sorting
 * brings the entries of a list together, and Flatten then puts the contents of each sublist in the
 * place of its entry. TouchableAt reads the result from the front, so it answers for the last
 * Build.
 */
#include "engine/scene/drawing/draw_order.h"

#include "engine/scene/drawing/clip_area.h"
#include "engine/scene/drawing/drawable.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"

#include <algorithm>
#include <ranges>
#include <tuple>

namespace engine {

void DrawOrder::Build(Scene& drawn) {
    scene = &drawn;
    entries.clear();
    items.clear();
    clips.clear();
    masks.clear();
    // List 0 is the scene itself; AddList hands out the numbers from 1 on.
    listCount = 1;
    Visit(drawn.Root(), {});

    // The sequence is different for each entry, so ties keep the order of the tree although the
    // sort itself is not stable.
    std::ranges::sort(entries, [](const Entry& a, const Entry& b) {
        // Of two with the same layer and order, the one further away is drawn first.
        return std::tie(a.list, a.layer, a.order, b.z, a.sequence) <
               std::tie(b.list, b.layer, b.order, a.z, b.sequence);
    });
    // A list without entries keeps the end as its start, so Flatten leaves it at once. Going
    // backwards, the last write for a list is its first entry: entries of lists 0, 0, 2 with three
    // lists give the starts 0, 3, 2.
    listStarts.assign(listCount, static_cast<int>(entries.size()));
    for (int i = static_cast<int>(entries.size()) - 1; i >= 0; --i)
        listStarts[entries[i].list] = i;
    Flatten(0, -1);
}

void DrawOrder::Add(int list, int layer, int order, float z, int sublist, const Item& item) {
    entries.push_back({list, layer, order, z, static_cast<int>(entries.size()), sublist, item});
}

// The surroundings are passed by value: what a component changes in them holds for this object's
// drawables and its children, but not for its siblings.
void DrawOrder::Visit(SceneObject& object, Surroundings around) {
    if (!object.active) return;
    for (const auto& component : object.components) {
        switch (component->traits.role) {
            case ComponentRole::Behaviour:
            case ComponentRole::Drawable:
                break;
            case ComponentRole::Canvas: {
                // A canvas that is switched off hides everything on it.
                if (!component->active) return;
                const auto& canvas = static_cast<const Canvas&>(*component);
                // Done before the next check, so that a canvas that stays within an outer one can
                // leave the clip area too.
                if (canvas.IsUnclipped()) around.clip = -1;
                if (around.canvas >= 0 && !canvas.OverridesSorting()) break;
                const int list = AddList();
                // The entry goes to the surrounding group or scene, not to an outer canvas, so a
                // nested canvas with its own sorting is sorted beside that one.
                Add(around.list, scene->SortingLayerIndex(canvas.SortingLayer()), canvas.SortingOrder(),
                    object.WorldPosition().z, list);
                around.canvas = list;
                break;
            }
            case ComponentRole::SortingGroup: {
                if (!component->active) break;
                const auto& group = static_cast<const SortingGroup&>(*component);
                const int list = AddList();
                if (group.SortingLayer().empty() && around.canvas >= 0) {
                    // Entries in the list of a canvas all have zeros here, which leaves the order
                    // of the tree to decide.
                    Add(around.canvas, 0, 0, 0, list);
                } else {
                    Add(around.list, scene->SortingLayerIndex(group.SortingLayer()), group.SortingOrder(),
                        object.WorldPosition().z, list);
                }
                // What is below sorts by its own layer within the group, and no longer belongs to
                // the canvas outside.
                around.list = list;
                around.canvas = -1;
                break;
            }
            case ComponentRole::GroupOpacity: {
                if (!component->active) break;
                const auto& group = static_cast<const GroupOpacity&>(*component);
                around.opacity *= group.Opacity();
                around.touchable = around.touchable && group.IsTouchable();
                break;
            }
            case ComponentRole::ClipArea: {
                if (!component->active || !object.Rect()) break;
                Rect area = object.Rect()->WorldArea();
                // Nested areas can only shrink. The result gets an index of its own, as items
                // visited earlier still refer to the outer one.
                if (around.clip >= 0) area = area.Intersection(clips[around.clip]);
                around.clip = static_cast<int>(clips.size());
                clips.push_back(area);
                break;
            }
            case ComponentRole::SpriteMask: {
                if (component->active) masks.push_back(static_cast<SpriteMask*>(component.get()));
                break;
            }
        }
    }
    // After its groups and canvases, in whatever order they were added.
    for (const auto& component : object.components) {
        if (component->traits.role != ComponentRole::Drawable || !component->active) continue;
        auto& drawable = static_cast<Drawable&>(*component);
        const Item item{&drawable, around.opacity, around.clip, 0, around.touchable};
        if (drawable.SortingLayer().empty() && around.canvas >= 0) {
            Add(around.canvas, 0, 0, 0, -1, item);
        } else {
            Add(around.list, scene->SortingLayerIndex(drawable.SortingLayer()), drawable.SortingOrder(),
                object.WorldPosition().z, -1, item);
        }
    }
    // Children come after their parent's drawables in the sequence, so on a canvas they are drawn
    // over it.
    for (const auto& child : object.children)
        Visit(*child, around);
}

// Copies the items of a list in order and descends into sublists where they stand. A negative
// layer means the outermost level, where each entry's own layer is taken and handed down: a sprite
// on layer 5 in a group on layer 3 gets 3.
void DrawOrder::Flatten(int list, int layer) {
    for (size_t i = listStarts[list]; i < entries.size() && entries[i].list == list; ++i) {
        const int outermost = layer < 0 ? entries[i].layer : layer;
        if (entries[i].sublist >= 0) {
            Flatten(entries[i].sublist, outermost);
        } else {
            items.push_back(entries[i].item);
            items.back().layer = outermost;
        }
    }
}

Drawable* DrawOrder::TouchableAt(Vec2 position) const {
    for (const Item& item : items | std::views::reverse) {
        if (!item.touchable || !item.drawable->IsTouchable()) continue;
        // Clip areas are in world coordinates, so they are checked before the position is
        // converted to the object's.
        if (item.clip >= 0 && !clips[item.clip].Contains(position)) continue;
        // Such a transform has no inverse, which PointFromWorld would need.
        if (item.drawable->Object().ToWorld().Determinant() == 0) continue;  // shrunk to nothing
        const Vec2 local = item.drawable->Object().PointFromWorld(position).Flat();
        if (item.drawable->Bounds().Contains(local) && item.drawable->IsTouchableAt(local))
            return item.drawable;
    }
    return nullptr;
}

}  // namespace engine
