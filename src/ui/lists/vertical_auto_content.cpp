#include "ui/lists/vertical_auto_content.h"

#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "foundation/diagnostics/debugger.h"

#include <algorithm>
#include <stdexcept>

#include <fmt/format.h>

namespace ui {

using namespace engine;

namespace {

// The total height is rounded, and must not call for an item beyond the last one.
constexpr double roundingSlack = 0.25;

}  // namespace

void VerticalAutoContent::SetGenerator(IAutoContentGenerator* newGenerator) {
    ClearCells();
    generator = newGenerator;
    Object().GetOrAdd<LayoutRect>().SetSizeDelta({0, generator ? generator->GetTotalSize() : 0});
}

void VerticalAutoContent::ClearCells() {
    ++clearCount;
    firstIndex = 0;
    displayedMin = displayedMax = 0;
    ClearCreatedObjects();
}

void VerticalAutoContent::ClearCreatedObjects() {
    for (const Item& item : std::exchange(createdObjects, {}))
        Release(item);
}

void VerticalAutoContent::UpdateItems() {
    const LayoutRect* const window = viewRect ? viewRect : Object().Parent()->Rect();
    if (!generator || !window) return;
    const double viewMin = std::max(0.0f, Object().Rect()->AnchoredPosition().y);
    const double viewMax = std::min<double>(generator->GetTotalSize(), viewMin + window->Size().y);
    const auto goesOn = [this, cleared = clearCount] {
        return clearCount == cleared && generator && Exists();
    };

    // Those that leave go first: their objects can be used again, and a jump passes over items with none
    // alive.
    while (goesOn() && !createdObjects.empty() && viewMax < displayedMax - GetLastSize())
        DeleteItemAtEnd();
    while (goesOn() && !createdObjects.empty() && viewMin > displayedMin + GetFirstSize())
        DeleteItemAtStart();
    while (goesOn() && viewMax > displayedMax + roundingSlack)
        NewItemAtEnd(viewMin);
    while (goesOn() && displayedMin > viewMin + roundingSlack)
        NewItemAtStart(viewMax);
}

void VerticalAutoContent::NewItemAtEnd(double viewMin) {
    const int index = firstIndex + static_cast<int>(createdObjects.size());
    const float size = generator->GetSize(index);
    const double newMax = displayedMax + size;
    if (!(newMax > displayedMax))
        throw std::runtime_error(fmt::format("displayedMax Must Increase: {0}", displayedMax));
    if (newMax < viewMin) {
        ++firstIndex;
        displayedMin = displayedMax = newMax;
        return;
    }
    LayoutRect& item = CreateItem(index, displayedMax, size);
    createdObjects.push_back({item, size});
    displayedMax = newMax;
    generator->OnUpdateItemInfo(index, item);
}

void VerticalAutoContent::NewItemAtStart(double viewMax) {
    const int index = firstIndex - 1;
    const float size = index < 0 ? 0 : generator->GetSize(index);
    const double newMin = displayedMin - size;
    if (!(newMin < displayedMin)) {
        throw std::runtime_error(fmt::format("{2}displayedMin Must Decrease: {0}, {1}", displayedMin,
                                             Object().Rect()->AnchoredPosition().y,
                                             index < 0 ? "Inserting Previous Zero is banned. " : ""));
    }
    if (newMin > viewMax) {
        firstIndex = index;
        displayedMin = displayedMax = newMin;
        return;
    }
    LayoutRect& item = CreateItem(index, newMin, size);
    createdObjects.push_front({item, size});
    firstIndex = index;
    displayedMin = newMin;
    generator->OnUpdateItemInfo(index, item);
}

void VerticalAutoContent::DeleteItemAtEnd() {
    const Item item = createdObjects.back();
    createdObjects.pop_back();
    displayedMax -= item.size;
    Release(item);
}

void VerticalAutoContent::DeleteItemAtStart() {
    const Item item = createdObjects.front();
    createdObjects.pop_front();
    ++firstIndex;
    displayedMin += item.size;
    Release(item);
}

void VerticalAutoContent::Release(const Item& item) const {
    if (generator && item.rect) generator->OnRelease(*item.rect);
}

LayoutRect& VerticalAutoContent::CreateItem(int index, double top, float size) {
    LayoutRect* const item = generator->OnInstantiate();
    if (!generator) throw std::runtime_error("Generator is null");
    if (!item) throw std::runtime_error(fmt::format("Cannot Instantiate: {0}", index));
    SceneObject& object = item->Object();
    object.SetParent(Object());
    object.SetLocalPosition(Object().Rect()->Area().At({0.5f, 1}) -
                            Vec2{0, static_cast<float>(top) + size / 2});
    object.SetLocalScale(1);
    object.SetActive(true);
    return *item;
}

void VerticalAutoContent::LateEachFrame() {
    try {
        UpdateItems();
        lastError.clear();
    } catch (const std::runtime_error& error) {
        // Every frame tries again, but the log hears of it once.
        if (std::exchange(lastError, error.what()) != error.what())
            foundation::Debugger::Error(fmt::format("{}: {}", Object().FullName(), lastError));
    }
}

void VerticalAutoContent::Describe(Fields& fields) {
    fields.Add("viewRect", viewRect);
}

}  // namespace ui
