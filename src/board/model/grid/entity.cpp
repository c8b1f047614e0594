/*
 * Holds the shared behaviour of entities: the rule answers fixed at construction, copying into an
 * arena, comparison by kind, and placing or removing by the editor. A copy is made in two steps,
 * CopyTo for the object and then Clone for its ability.
 */
#include "board/model/grid/entity.h"

#include "board/abilities/ability.h"
#include "board/model/controller/play_game_controller.h"

#include <cassert>

#include <fmt/format.h>

namespace board {

Entity::Entity(EntityIndex index, board::Layer layer) : index(index), layer(layer) {
    if (layer >= Layer::PIECE) Answer(Rule::CanBeHidden, true);
}

// The ability pointer is copied as it is, so both entities share one ability until Clone gives the
// copy its own.
Entity::Entity(const Entity& other)
    : index(other.index),
      layer(other.layer),
      answers(other.answers),
      byState(other.byState),
      traits(other.traits),
      displayType(other.displayType),
      matchState(other.matchState),
      didCalculatedScore(other.didCalculatedScore),
      isMoving(other.isMoving),
      ability(other.ability) {}

void Entity::Answer(Rules rules, bool answer) {
    answers = answer ? answers | rules : answers.Without(rules);
    // A fixed answer cancels an earlier AnswerByState for the same rules, so in a chain of
    // constructors the last call decides.
    byState = byState.Without(rules);
}

Entity* Entity::Clone(Arena& arena) const {
    Entity* const copy = CopyTo(arena);
    assert(typeid(*copy) == typeid(*this) && "the kind needs a CopyTo of its own");
    if (ability) copy->ability = ability->Clone(arena);
    return copy;
}

Tile* Entity::GetTile(const GameController& controller) {
    for (Tile* tile : controller.Tiles()) {
        if (tile->HasEntity(*this)) return tile;
    }
    return nullptr;
}

int Entity::CompareTo(const Entity* other) const {
    // Without another entity the result is -1, not 0, so IsValidCreation fails on null.
    if (!other) return -1;
    if (index != other->index) return Difference(static_cast<int>(index), static_cast<int>(other->index));
    return Difference(displayType, other->displayType);
}

std::string Entity::ToString() const {
    return fmt::format("(Entity: {}, {})", Name(index), Name(matchState));
}

bool Entity::CanCreateOnTile(const Tile& tile) const {
    return !tile.HasLayer(layer);
}

void Entity::OnCreateInGame(PlayGameController& controller) {
    IColor* const colored = As<IColor>();
    if (!colored) return;
    const ColorIndex color = colored->Color();
    // ALL is replaced by a drawn colour as well; NONE and NO_COLOR stay as they are.
    if (color == ColorIndex::RANDOM || color == ColorIndex::ALL) {
        colored->SetColor(controller.CalculateRandomColor());
    }
}

bool Entity::IsValidMission(const Tile*, const Entity* missionEntity) const {
    return missionEntity && missionEntity->index == index && missionEntity->displayType == displayType;
}

void Entity::Apply(GameController& controller, Tile* tile) {
    if (!tile || !tile->Visible()) return;
    tile->DestroyEntityForce(layer);
    // The tile gets a clone, so this entity stays a template that can be applied again.
    tile->SetEntity(*Clone(controller.Arena()));
    tile->ValidatePiece(Layer::NONE);
}

void Entity::UndoApply(GameController&, Tile* tile) {
    // The piece is validated only when something was taken off.
    if (tile && tile->DestroyEntityForce(layer)) tile->ValidatePiece(layer);
}

}  // namespace board
