/*
 * Shows a grid of sample pieces and tracks which one is picked. Initialize builds the views from
 * the game's placement entities, and clicks reach ToggleEntity, which changes the pick and then
 * tells the subscribers. SelectEntity and UnSelectEntity change it silently. currentEntityView
 * points to one of tools, so it is cleared before those views are destroyed.
 */
#include "tools/editor/board/edit_tool.h"

#include "board/model/rules/editor_logger.h"
#include "board/view/entity_view.h"
#include "board/view/view_factory.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "engine/ui/scroll_view.h"
#include "tools/editor/board/editor_input.h"
#include "tools/editor/board/raycast_utility.h"
#include "tools/editor/level/edit_game_controller.h"

#include <algorithm>

namespace tools {

using namespace board;
using engine::Vec2;

void EditTool::Initialize(std::shared_ptr<const IGameInitializer> initializer) {
    UnSelectEntity();
    for (EntityView* view : std::exchange(tools, {}))
        view->DestroySelf();
    game = std::move(initializer);
    CreateForPlacementEntities();
}

void EditTool::ShowAnew() {
    // The pick is remembered by its position, since Initialize destroys the view it points to.
    const auto picked = std::ranges::find(tools, currentEntityView) - tools.begin();
    Initialize(game);
    if (picked < std::ssize(tools)) SelectEntity(*tools[static_cast<size_t>(picked)]);
}

void EditTool::CreateForPlacementEntities() {
    constexpr float margin = 10;
    const Vec2 cell{game->TileWidth(), game->TileHeight()};
    engine::LayoutRect& content = *toolScroll->Content();
    for (Entity* entity : game->ForPlacementEntities()) {
        const std::string name = ViewFactory::TemplateNameOf(*entity);
        if (!GetScene().Assets().templates.Contains(name)) {
            EditorLogger::LogError("The palette has no view for " + name);
            continue;
        }
        EntityView& view = ViewFactory::CreateEntityView(nullptr, *entity, DrawMode::EDITOR_FOR_PLACEMENT);
        // Counting the views made, not the samples, leaves no gap for a skipped one. With 7
        // columns the eighth view gets row 1, column 0, so its x is -3 cells and the content
        // becomes two cells high plus the margins.
        const auto [row, column] = std::div(static_cast<int>(tools.size()), columns);
        view.Object().SetParent(content.Object());
        view.Object().SetLocalPosition(
            {(static_cast<float>(column) - static_cast<float>(columns - 1) / 2) * cell.x,
             -margin - (static_cast<float>(row) + 0.5f) * cell.y, 0});
        tools.push_back(&view);
        content.SetSizeDelta({0, static_cast<float>(row + 1) * cell.y + 2 * margin});
    }
}

EntityView* EditTool::GetToolEntityByMousePosition() const {
    const engine::SceneObject* const hit = RaycastUtility::GetRaycastHit(*Object().Rect(), "ToolView");
    return hit ? hit->Get<EntityView>() : nullptr;
}

void EditTool::ToggleEntity(EntityView& view) {
    &view == currentEntityView ? UnSelectEntity() : SelectEntity(view);
    // Runs after the change, so IsSelectedEntity already agrees with what the subscribers are
    // told.
    for (IEditToolEvent& subscriber : subjects.GetSubject<IEditToolEvent>())
        subscriber.OnSelectEntity(currentEntityView ? &view.Entity() : nullptr);
}

void EditTool::SelectEntity(EntityView& view) {
    currentEntityView = &view;
    selectObj->SetActive(true);
    selectObj->SetWorldPosition(view.Object().WorldPosition());
}

void EditTool::UnSelectEntity() {
    currentEntityView = nullptr;
    selectObj->SetActive(false);
}

// A piece is tuned on a board, where it may turn or look for others of its kind: so a copy gets an empty one.
void EditTool::Tune(EntityView& view, int scrollAmount, int keyCode) {
    constexpr int side = 9;
    Entity& sample = view.Entity();
    if (!sample.GetParameter()) return;
    EditGameController scratch(game);
    scratch.InitializeBeforeLoad();
    scratch.SetWidth(side);
    scratch.SetHeight(side);
    // Tiles are added row by row, after the size is set: index 40 becomes (4, 4), the middle.
    for (int index = 0; index < side * side; ++index)
        scratch.Tiles().push_back(scratch.CreateTile(index % side, index / side));
    scratch.InitializeAfterLoad();
    Tile& middle = *scratch.GetTile(side / 2, side / 2);
    sample.Clone(scratch.Arena())->Apply(scratch, &middle);
    Entity* const placed = middle.GetEntity(sample.Layer());
    // The copy may not have been placed, or the key may change nothing; the sample then keeps its
    // parameter.
    if (!placed || !placed->OnWheelScrollCombination(scratch, middle, scrollAmount, keyCode)) return;
    // Only the parameter goes back to the sample; the copy was made in the scratch board's arena.
    sample.SetParameter(placed->GetParameter());
    view.OnUpdate(nullptr, sample, Layer::NONE);
}

void EditTool::OnPointerClick(const engine::PointerEvent&) {
    if (EntityView* const hit = GetToolEntityByMousePosition()) ToggleEntity(*hit);
}

void EditTool::EachFrame() {
    engine::Input& input = GetScene().Input();
    // A second-button press on any sample, not just the picked one, drops the pick.
    if (input.WasPressed(engine::MouseButton::Second) && GetToolEntityByMousePosition()) UnSelectEntity();
    // Escape is taken only while a piece is picked, and stays free otherwise.
    if (IsSelectedEntity() && input.WasKeyPressed("Escape") && !EditorInput::AreKeysTaken(GetScene())) {
        input.TakeKey("Escape");
        UnSelectEntity();
    }
}

void EditTool::Describe(engine::Fields& fields) {
    fields.Add("selectObj", selectObj).Add("toolScroll", toolScroll).Add("columns", columns);
}

}  // namespace tools
