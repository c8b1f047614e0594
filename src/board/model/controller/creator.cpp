/*
 * Makes the pieces that refill the board. OnCreateAfterLoad brings the saved selections in line
 * with the kinds the game offers and builds availableCreatorDetails, sorted by priority.
 * CreateEntity goes through that list for a special entity whose spawn setting is ready, and falls
 * back on a normal piece in a colour from the controller's strategy. The list is filled only after
 * loading, so until then a creator has no special entities to offer.
 */
#include "board/model/controller/creator.h"

#include "board/level/model/spawn_piece_global_setting.h"
#include "board/model/controller/creator_color_strategy.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/grid/rect.h"

#include <algorithm>

namespace board {
namespace {

CreatorParameter NothingSelected(const std::vector<CreatorDetail>& details) {
    CreatorParameter parameter;
    parameter.creatorSelections.emplace();
    for (const CreatorDetail& detail : details) {
        if (detail.priority > 0) parameter.creatorSelections->push_back({detail.entity, false});
    }
    return parameter;
}

}  // namespace

Creator::Creator(EntityIndex index, board::Layer layer, const std::vector<CreatorDetail>& creatorDetails)
    : EntityWithParameter(index, layer, NothingSelected(creatorDetails)), creatorDetails(&creatorDetails) {
    SetTraits(Trait::Creator);
    Answer({Rule::CanMove, Rule::CanMatch, Rule::CanPlacePiece}, false);
    Answer({Rule::IsCreator, Rule::PreventMove, Rule::PreventSpread, Rule::PreventSplashHit,
            Rule::PreventBossMove},
           true);
}

DefaultCreator::DefaultCreator(const std::vector<CreatorDetail>& creatorDetails)
    : Creator(EntityIndex::DEFAULT_CREATOR, board::Layer::CREATOR, creatorDetails) {
    Answer(Rule::IsExcludePiece, true);
}

CreatorPiece::CreatorPiece(const std::vector<CreatorDetail>& creatorDetails)
    : Creator(EntityIndex::CREATOR_PIECE, board::Layer::PIECE, creatorDetails) {}

// The first selection whose entity accepts the given one decides, selected or not. An entity that
// no selection accepts is not available.
bool Creator::IsCreationAvailable(const Entity& entity) const {
    if (!parameter || !parameter->creatorSelections) return false;
    for (const CreatorSelectionParameter& selection : *parameter->creatorSelections) {
        if (selection.createdEntity && selection.createdEntity->IsValidCreation(&entity))
            return selection.selected;
    }
    return false;
}

// Finds the kind that would produce the mission's entity, then asks whether that kind is selected
// here.
bool Creator::CanCreateEntity(const Entity& missionEntity) const {
    for (const CreatorDetail& detail : *creatorDetails) {
        if (detail.entity->IsValidCreation(&missionEntity)) return IsCreationAvailable(*detail.entity);
    }
    return false;
}

void Creator::OnCreateAfterLoad(GameController&, Tile&) {
    // Cleared before the early return, so a creator without saved selections has none available,
    // even if this is called again.
    availableCreatorDetails.clear();
    if (!parameter || !parameter->creatorSelections) {
        parameter = NothingSelected(*creatorDetails);
        return;
    }
    // One entry for each kind that the game offers now, whatever it offered when the level was saved.
    CreatorParameter current;
    current.creatorSelections.emplace();
    for (const CreatorDetail& detail : *creatorDetails) {
        if (detail.priority < 0) continue;
        current.creatorSelections->push_back({detail.entity, IsCreationAvailable(*detail.entity)});
    }
    // Replaced only after the loop, which still reads the saved selections through
    // IsCreationAvailable. The loop below reads the new ones.
    parameter = std::move(current);
    for (const CreatorDetail& detail : *creatorDetails) {
        if (IsCreationAvailable(*detail.entity)) availableCreatorDetails.push_back(&detail);
    }
    // Lower numbers come first, and equal ones keep the game's order: priorities 2, 1, 1 give the
    // second, the third, then the first.
    std::stable_sort(
        availableCreatorDetails.begin(), availableCreatorDetails.end(),
        [](const CreatorDetail* a, const CreatorDetail* b) { return a->priority < b->priority; });
}

// The view hears of the creation before the piece exists.
Entity* Creator::GetOrCreateCanMoveEntity(PlayGameController& controller, Tile& parentTile, Tile& dropToTile,
                                          Spawn spawn) {
    if (controller.View()) controller.View()->OnCreateEntityInCreator(parentTile, *this);
    return CreateEntity(controller, parentTile, dropToTile, spawn);
}

Entity* Creator::CreateEntity(PlayGameController& controller, Tile& parentTile, Tile& dropToTile,
                              Spawn spawn) {
    if (spawn == Spawn::BySettings) {
        for (const CreatorDetail* detail : availableCreatorDetails) {
            // Bosses have a spawn setting too, but jump in from a side.
            if (detail->entity->Has(Trait::Boss)) continue;
            SpawnPieceGlobalSetting* const setting = controller.GetSpawnPieceGlobalSetting(*detail->entity);
            // A kind without a setting, or one whose setting does not allow a spawn now, leaves
            // the turn to the next in priority.
            if (!setting || !setting->CanSpawn(controller)) continue;
            Entity* const spawned = setting->Spawn(controller);
            // A setting that finds nothing to make leaves the tile to the next one.
            if (!spawned) continue;
            // An entity that covers several tiles is anchored at the creator's tile.
            if (IRect* const rect = spawned->As<IRect>()) RectExtension::SetPivot(*rect, parentTile);
            return spawned;
        }
    }
    Entity* const piece =
        controller.CreateEntity(forceSpawnDummyPiece ? EntityIndex::DUMMY : EntityIndex::NORMAL_PIECE);
    // Only a piece that can carry a colour draws one, so an uncoloured placeholder does not touch
    // the strategy.
    IColor* const colored = piece ? piece->As<IColor>() : nullptr;
    if (colored) {
        colored->SetColor(
            controller.CreatorColorStrategy().CalculateRandomColor(controller, parentTile, dropToTile));
    }
    return piece;
}

// Places a clone, so one creator can serve as the template for many tiles. The tile is emptied
// first, then hidden and closed to passing pieces.
void Creator::Apply(GameController& controller, Tile* tile) {
    if (!tile) return;
    tile->DestroyAllEntitiesForce();
    tile->SetEntity(*Clone(controller.Arena()));
    tile->SetVisible(false);
    tile->SetCanPassThroughPiece(false);
}

}  // namespace board
