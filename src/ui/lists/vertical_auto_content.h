#pragma once

#include "engine/scene/component.h"
#include "ui/screen/interface_handle.h"

#include <deque>
#include <string>

namespace engine {
class LayoutRect;
}

namespace ui {

// Owns the items of a VerticalAutoContent, which only borrows them.
class IAutoContentGenerator {
public:
    virtual ~IAutoContentGenerator() = default;
    virtual void OnRelease(engine::LayoutRect& item) = 0;
    // A new one or one that was released, with its pivot in the middle.
    virtual engine::LayoutRect* OnInstantiate() = 0;
    virtual void OnUpdateItemInfo(int index, engine::LayoutRect& item) = 0;
    // The sum of the items' heights, each of which is above 0.
    virtual float GetTotalSize() = 0;
    virtual float GetSize(int index) = 0;
};

// On the content of a vertical scroll view, which hangs from the upper edge of the window and is as wide as
// that: of a long list it keeps only the items in view.
class VerticalAutoContent : public engine::Component {
public:
    IAutoContentGenerator* Generator() const { return generator.Get(); }
    // The items that live go back to the one before.
    void SetGenerator(IAutoContentGenerator* newGenerator);
    // Hands all items back; those in view are made anew in the next frame.
    void ClearCells();
    // Throws when the generator gives no item, or one without a height.
    virtual void UpdateItems();

    void LateEachFrame() override;
    void Describe(engine::Fields& fields) override;

private:
    // With the height that it had when it was made.
    struct Item {
        engine::Handle<engine::LayoutRect> rect;
        float size;
    };

    void ClearCreatedObjects();
    engine::LayoutRect& CreateItem(int index, double top, float size);
    void NewItemAtEnd(double viewMin);
    void NewItemAtStart(double viewMax);
    void DeleteItemAtEnd();
    void DeleteItemAtStart();
    void Release(const Item& item) const;
    float GetFirstSize() const { return createdObjects.front().size; }
    float GetLastSize() const { return createdObjects.back().size; }

    // The window; the parent's rectangle when there is none.
    engine::LayoutRect* viewRect = nullptr;
    InterfaceHandle<IAutoContentGenerator> generator;
    // The items from firstIndex on, which reach from displayedMin to displayedMax, measured downwards. While
    // there is none, these three still tell where an item begins.
    std::deque<Item> createdObjects;
    int firstIndex = 0;
    double displayedMin = 0, displayedMax = 0;
    // The generator may clear the list from one of its answers.
    long clearCount = 0;
    std::string lastError;
};

}  // namespace ui
