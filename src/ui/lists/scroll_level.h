#pragma once

#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"

#include <algorithm>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class LayoutRect;
}

namespace ui {

class IScrollLevel {
public:
    virtual ~IScrollLevel() = default;
    virtual void OnUpdatePage(int pageIndex, engine::LayoutRect& page) = 0;
    // Also for the buttons of hidden rows and columns, which a larger build has left.
    virtual void OnUpdateLevel(int pageIndex, int indexInPage, engine::LayoutRect& button) = 0;
};

// Beside a HorizontalScrollSnap: fills it with pages of level buttons in rows and columns. The settings take
// effect at Rebuild, which uses again what earlier ones made.
class ScrollLevel final : public engine::Component {
public:
    // Has the IScrollLevel, if there is one.
    engine::SceneObject* EventListener() const { return eventListener; }
    void SetEventListener(engine::SceneObject* object) { eventListener = object; }
    // Names of templates. Without one a page is a bare rectangle of the own size.
    const std::string& PageTemplate() const { return pageTemplate; }
    void SetPageTemplate(std::string name);
    const std::string& LevelTemplate() const { return levelTemplate; }
    void SetLevelTemplate(std::string name) { levelTemplate = std::move(name); }
    int PageCount() const { return pageCount; }
    void SetPageCount(int count) { pageCount = std::max(count, 0); }
    int Width() const { return width; }
    void SetWidth(int colCount) { width = std::max(colCount, 0); }
    int Height() const { return height; }
    void SetHeight(int rowCount) { height = std::max(rowCount, 0); }
    engine::Vec2 PageSize();

    void Rebuild();
    void Rebuild(int pageCount, int colCount, int rowCount);
    // Hides all pages.
    void Invalidate();
    // Tells the listener of every page and button.
    void UpdateLevels();

    void Describe(engine::Fields& fields) override;

private:
    engine::LayoutRect* Strip() const;
    engine::SceneObject& Instantiate(const std::string& name, engine::SceneObject& parent) const;
    engine::SceneObject& GetPage(int colCount, int rowCount);
    void UpdateRow(engine::SceneObject& page, int rowCount, int colCount) const;
    void UpdateCol(engine::SceneObject& row, int colCount) const;

    engine::SceneObject* eventListener = nullptr;
    std::string pageTemplate, levelTemplate;
    int pageCount = 0, width = 0, height = 0;

    std::optional<engine::Vec2> templateSize;
    std::vector<engine::Handle<engine::SceneObject>> pages, pagePool;
};

}  // namespace ui
