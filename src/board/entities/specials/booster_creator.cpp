/*
 * Turns randomly chosen plain cubes into boosters for as long as the listener wants more. Create
 * gathers the candidates once, asks the listener for a booster for each tile drawn, and starts the
 * conversions so that they can overlap. It finishes only when all of them have ended.
 */
#include "board/entities/specials/booster_creator.h"

#include "board/entities/specials/rainbow_piece.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"
#include "board/model/controller/then.h"
#include "board/model/rules/interaction_helper.h"

#include <algorithm>

namespace board::BoosterCreator {

bool CanCreateBooster(const Tile& tile) {
    return !tile.HasLayer(Layer::LOCK) && tile.HasEntity(EntityIndex::NORMAL_PIECE);
}

bool CanMatchAfterCreateBooster(const PlayGameController& controller, const Entity* createEntity,
                                const Tile& targetTile) {
    // Only a rainbow piece needs the trial below; any other booster is accepted without the cost
    // of copying the board.
    if (!createEntity || !createEntity->As<RainbowPiece>()) return true;
    const std::unique_ptr<PlayGameController> copy = controller.Clone();
    // The trial runs on a copy of the game with a clone from that copy's arena, so neither the
    // real board nor the booster itself is touched.
    copy->GetTile(targetTile.Index())
        ->SetEntitySilently(*createEntity->Clone(copy->Arena()), {Ignore::Mission, Ignore::Effect});
    return InteractionHelper::IsInteractable(*copy, std::nullopt);
}

engine::Task<> CreateBooster(Tile& tile, PlayGameController& controller, Entity& entity,
                             IBoosterCreatorListener& listener, CreateBoosterReason reason) {
    // Read before the conversion starts, since the new entity takes over this layer.
    Entity* const previous = tile.GetEntity(entity.Layer());
    const IColor* const colored = entity.As<IColor>();
    // A booster with a colour stands for the cube that it replaces.
    const bool ignoreMission = colored && colored->Color() != ColorIndex::NO_COLOR;
    controller.Start(PlayTileExtension::Convert(tile, controller, entity, ignoreMission));
    co_await controller.OnCreateBooster(tile, entity, previous, reason);
    // The game may be cancelled during the wait above, and then no bonus is added.
    if (!controller.CancellationToken().IsCancelled()) controller.AddScore(listener.GetBonusScore());
}

engine::Task<> Create(PlayGameController& controller, IBoosterCreatorListener& listener,
                      CreateBoosterReason reason) {
    std::vector<Tile*> candidates;
    std::ranges::copy_if(controller.PlayingTiles(), std::back_inserter(candidates),
                         [](const Tile* tile) { return CanCreateBooster(*tile); });
    TaskGroup creations;
    while (listener.CanCreate(controller) && !candidates.empty()) {
        // The upper bound is exclusive: with five candidates the draw gives 0 to 4. The loop
        // condition has already ruled out an empty list.
        const auto chosen =
            candidates.begin() + controller.Random().Next(0, static_cast<int>(candidates.size()));
        Tile& tile = **chosen;
        // Removed before the booster is judged, so a refused tile is not drawn again and the loop
        // ends even if every tile is refused.
        candidates.erase(chosen);
        Entity* const booster = listener.GetCreateEntity(controller, tile);
        if (!booster || !CanMatchAfterCreateBooster(controller, booster, tile)) continue;
        creations.Add(CreateBooster(tile, controller, *booster, listener, reason));
        // Waits only for the listener's pause between two boosters, not for the conversion just
        // added.
        co_await listener.AfterCreateBooster(controller.CancellationToken());
    }
    co_await creations.End();
}

}  // namespace board::BoosterCreator
