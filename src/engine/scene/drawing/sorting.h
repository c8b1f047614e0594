#pragma once

#include "engine/scene/component.h"

#include <string>

namespace engine {

// Makes an object and everything below it one item in the drawing order, with a layer and an order of its
// own. Inside, the usual order holds.
class SortingGroup final : public Component {
public:
    const std::string& SortingLayer() const { return sortingLayer; }
    void SetSortingLayer(std::string layer) { sortingLayer = std::move(layer); }
    int SortingOrder() const { return sortingOrder; }
    void SetSortingOrder(int order) { sortingOrder = order; }

    void Describe(Fields& fields) override;

private:
    std::string sortingLayer = "Default";
    int sortingOrder = 0;
};

// The surface on which texts and images are drawn in the order of the tree. A canvas below another one is
// part of it unless it overrides its sorting. Switching off the component hides what it would draw.
class Canvas final : public Component {
public:
    const std::string& SortingLayer() const;
    void SetSortingLayer(std::string layer) { sortingLayer = std::move(layer); }
    int SortingOrder() const;
    void SetSortingOrder(int order) { sortingOrder = order; }
    bool OverridesSorting() const { return overrideSorting; }
    void SetOverrideSorting(bool yes) { overrideSorting = yes; }
    // True when it is sorted by itself: it overrides, or no canvas is above it.
    bool IsSortedAlone() const;
    // No ClipArea above it cuts it: a bubble may reach out of the list that it belongs to.
    bool IsUnclipped() const { return unclipped; }

    void Describe(Fields& fields) override;

private:
    std::string sortingLayer = "Default";
    int sortingOrder = 0;
    bool overrideSorting = false;
    bool unclipped = false;
};

// Opacity of an object and everything below it, and whether touches reach them.
class GroupOpacity final : public Component {
public:
    float Opacity() const { return opacity; }
    void SetOpacity(float newOpacity) { opacity = newOpacity; }
    bool IsTouchable() const { return touchable; }
    void SetTouchable(bool yes) { touchable = yes; }

    void Describe(Fields& fields) override;

private:
    float opacity = 1;
    bool touchable = true;
};

}  // namespace engine
