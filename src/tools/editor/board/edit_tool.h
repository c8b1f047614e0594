#pragma once

#include "engine/scene/component.h"
#include "engine/scene/touch_events.h"
#include "foundation/core/subject_manager.h"

#include <memory>
#include <vector>

namespace board {
class Entity;
class EntityView;
class IGameInitializer;
}  // namespace board

namespace engine {
class ScrollView;
}

namespace tools {

class IEditToolEvent : public foundation::SubjectEvent<IEditToolEvent> {
public:
    // None when a second click withdraws the pick.
    virtual void OnSelectEntity(board::Entity* picked) = 0;
};

// The palette: a sample of all that may be placed, of which the designer picks one. A drag scrolls it.
class EditTool final : public engine::Component, public engine::ClickListener {
public:
    void Initialize(std::shared_ptr<const board::IGameInitializer> initializer);
    // Makes all views again, and keeps the pick.
    void ShowAnew();

    const std::vector<board::EntityView*>& Tools() const { return tools; }
    board::EntityView* GetCurrentEntityView() const { return currentEntityView; }
    bool IsSelectedEntity() const { return currentEntityView != nullptr; }
    board::EntityView* GetToolEntityByMousePosition() const;
    engine::ScrollView& ToolScroll() const { return *toolScroll; }
    foundation::SubjectManager& SubjectManager() { return subjects; }

    void ToggleEntity(board::EntityView& view);
    void SelectEntity(board::EntityView& view);
    // Tells nobody.
    void UnSelectEntity();
    // What a key with the wheel does to a piece on the board, for a sample.
    void Tune(board::EntityView& view, int scrollAmount, int keyCode);

    void OnPointerClick(const engine::PointerEvent&) override;
    void EachFrame() override;
    void Describe(engine::Fields& fields) override;

private:
    void CreateForPlacementEntities();

    engine::SceneObject* selectObj = nullptr;
    engine::ScrollView* toolScroll = nullptr;
    int columns = 7;
    std::shared_ptr<const board::IGameInitializer> game;
    board::EntityView* currentEntityView = nullptr;
    std::vector<board::EntityView*> tools;
    foundation::SubjectManager subjects;
};

}  // namespace tools
