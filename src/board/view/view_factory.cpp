/*
 * Turns entities and missions into pooled views. The class name of an entity picks its template,
 * Take checks that the template holds the wanted kind of view, and OnCreate then fills it. A
 * mission's view gets an entity view of its own for its goal.
 */
#include "board/view/view_factory.h"

#include "board/model/controller/game_controller.h"
#include "board/model/rules/mission.h"
#include "board/view/mission_view.h"
#include "engine/core/stack_trace.h"
#include "resources/pool/pool.h"

#include <stdexcept>

namespace board::ViewFactory {

namespace {

template <typename T>
T& Take(const std::string& name) {
    T* const view = resources::Pool::GetItem<T>(name);
    if (!view) throw std::runtime_error("The template " + name + " is no view of its kind");
    return *view;
}

}  // namespace

std::string TemplateNameOf(const Entity& entity) {
    const std::string name = engine::NameOf(typeid(entity));
    // A kind in a wrapper, such as TapMerging<LinePiece>, looks like the kind.
    const size_t start = name.rfind(':') + 1;
    // "board::TapMerging<board::LinePiece>" is cut after its last colon and before the '>', which
    // leaves "LinePiece". Without a '>' the count is huge and substr takes all the rest; without a
    // colon, start wraps around to 0.
    return name.substr(start, name.find('>', start) - start);
}

EntityView& CreateEntityView(Tile* tile, Entity& entity, DrawMode mode, Layer visibleMaxLayer,
                             std::unique_ptr<IEntityMoveStrategy> strategy) {
    EntityView& view = Take<EntityView>(TemplateNameOf(entity));
    view.OnCreate(tile, entity, mode, visibleMaxLayer, std::move(strategy));
    return view;
}

MissionView& CreateMissionView(GameController& controller, Mission& mission, engine::SceneObject& parent) {
    MissionView& view = Take<MissionView>("Mission");
    view.Object().SetParent(parent);
    view.Object().SetLocalScale(1);
    // A mission may have no entity to show; its view then gets null.
    Entity* const goal = mission.CreateMissionEntity(controller);
    view.OnCreate(mission,
                  goal ? &CreateEntityView(nullptr, *goal, DrawMode::MISSION_FOR_PLACEMENT) : nullptr);
    return view;
}

}  // namespace board::ViewFactory
