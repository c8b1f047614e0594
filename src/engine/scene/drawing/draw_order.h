#pragma once

#include "engine/graphics/geometry.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Drawable;
class Scene;
class SceneObject;
class SpriteMask;

// What a scene shows, from back to front. It keeps its memory from frame to frame.
class DrawOrder {
public:
    struct Item {
        Drawable* drawable;
        float opacity;   // of the groups around it
        int clip;        // in Clips, or -1
        int layer;       // the sorting layer of the outermost group or canvas, for masks
        bool touchable;  // by the groups around it
    };

    void Build(Scene& scene);

    const std::vector<Item>& Items() const { return items; }
    const Rect& Clip(int index) const { return clips[index]; }
    const std::vector<SpriteMask*>& Masks() const { return masks; }
    // The first thing that a touch at this place in the world would reach, or none.
    Drawable* TouchableAt(Vec2 position) const;

private:
    // A list holds what is sorted together: the whole scene, a group or a canvas.
    struct Entry {
        int list;
        int layer, order;
        float z;
        int sequence;
        int sublist;  // or -1 for a drawable
        Item item;
    };
    struct Surroundings {
        int list = 0;
        int canvas = -1;  // the list of the canvas, if there is one
        float opacity = 1;
        bool touchable = true;
        int clip = -1;
    };

    void Visit(SceneObject& object, Surroundings around);
    void Add(int list, int layer, int order, float z, int sublist, const Item& item = {});
    int AddList() { return listCount++; }
    void Flatten(int list, int layer);

    const Scene* scene = nullptr;
    std::vector<Entry> entries;
    int listCount = 0;
    std::vector<int> listStarts;
    std::vector<Item> items;
    std::vector<Rect> clips;
    std::vector<SpriteMask*> masks;
};

}  // namespace engine
