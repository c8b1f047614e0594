#pragma once

#include "board/view/entity_view.h"

#include <memory>
#include <string>

namespace board {

class GameController;
class Mission;
class MissionView;

// Makes the views of entities and goals from the object pool.
namespace ViewFactory {

// That of the entity's class: "CustomNormalPiece".
std::string TemplateNameOf(const Entity& entity);
// No tile for a view that stands on none; one without a strategy does not move by itself. The new view stands
// in the scene itself.
EntityView& CreateEntityView(Tile* tile, Entity& entity, DrawMode mode, Layer visibleMaxLayer = Layer::END,
                             std::unique_ptr<IEntityMoveStrategy> strategy = nullptr);
// Under the parent, from the template "Mission".
MissionView& CreateMissionView(GameController& controller, Mission& mission, engine::SceneObject& parent);

}  // namespace ViewFactory

}  // namespace board
