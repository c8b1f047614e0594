/*
 * Puts boosters on the board, either on a given tile or on several random ones. CreateBonus lists
 * the free tiles, draws one for each booster and hands a SendBooster task to a group. That task
 * shows the flight and then starts CreateBooster, which swaps the entity in, adds the score and
 * tells the controller. The listener supplies the entities, the score and the follow-up.
 */
#include "game/board/abilities/custom_booster_creator.h"

#include "board/entities/specials/booster_creator.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/then.h"
#include "engine/core/frame_loop.h"
#include "game/board/abilities/custom_play_tile_extension.h"
#include "game/board/pieces/glintberry.h"

#include <algorithm>

namespace game::CustomBoosterCreator {

using namespace board;

namespace {

engine::Task<> SendBooster(Tile& tile, PlayGameController& controller, Entity& entity,
                           IBoosterCreatorListener& listener, CreateBoosterReason reason, Ignored ignored,
                           double flightSeconds) {
    if (IPlayGameView* const view = controller.View()) {
        co_await view->OnSendBooster(tile, flightSeconds);
    }
    // Both tasks are started and not awaited, so a booster counts as arrived when its flight ends,
    // not when its creation has been shown.
    controller.Start(CreateBooster(tile, controller, entity, listener, reason, ignored));
    controller.Start(listener.AfterCreateBooster(controller.CancellationToken()));
}

}  // namespace

bool CanCreateBooster(const Tile& tile) {
    return tile.Visible() && !Glintberry::CheckEntity(tile) && BoosterCreator::CanCreateBooster(tile);
}

engine::Task<> CreateBooster(Tile& tile, PlayGameController& controller, Entity& entity,
                             IBoosterCreatorListener& listener, CreateBoosterReason reason, Ignored ignored) {
    // This must be read before Convert, which replaces what stands on the layer; OnCreateBooster
    // needs the old entity too.
    Entity* const previous = tile.GetEntity(entity.Layer());
    const IColor* const colored = entity.As<IColor>();
    // A booster with a colour stands for the cube that it replaces.
    if (colored && colored->Color() != ColorIndex::NO_COLOR) ignored = ignored | Ignore::Mission;
    controller.Start(CustomPlayTileExtension::Convert(tile, controller, entity, ignored));
    // At once: the player may skip what is shown.
    controller.AddScore(listener.GetBonusScore());
    co_await controller.OnCreateBooster(tile, entity, previous, reason);
}

engine::Task<> CreateBonus(PlayGameController& controller, IBoosterCreatorListener& listener,
                           int boosterCount, CreateBoosterReason reason, Ignored ignored) {
    constexpr double secondsBeforeFirst = 0.2;
    constexpr int manyBoosters = 6;
    // Larger bonuses are hurried so that they take no longer. Five boosters leave 0.16 s apart,
    // the last at 0.84 s, and land by 1.34 s; six leave 0.13 s apart, the last at 0.85 s, and land
    // by 1.25 s.
    const bool hurries = boosterCount >= manyBoosters;
    const double pauseSeconds = hurries ? 0.13 : 0.16;
    const double flightSeconds = hurries ? 0.4 : 0.5;

    co_await engine::Delay(secondsBeforeFirst, controller.CancellationToken());
    std::vector<Tile*> candidates;
    std::ranges::copy_if(controller.PlayingTiles(), std::back_inserter(candidates),
                         [](const Tile* tile) { return CanCreateBooster(*tile); });
    TaskGroup arrivals;
    // The loop ends when either the boosters or the tiles run out: 8 boosters with 5 free tiles
    // send 5 at most. A count of zero or less sends none.
    for (; boosterCount >= 1 && !candidates.empty(); --boosterCount) {
        // The drawn number must stay below the size, or the iterator would point past the last
        // candidate.
        const auto chosen =
            candidates.begin() + controller.Random().Next(0, static_cast<int>(candidates.size()));
        Tile& tile = **chosen;
        // The tile is struck off while its booster is still in flight, so no later one is sent to
        // the same place.
        candidates.erase(chosen);
        // When the listener gives no entity, the tile, the count and the pause are used up all the
        // same.
        if (Entity* const entity = listener.GetCreateEntity(controller, tile)) {
            arrivals.Add(SendBooster(tile, controller, *entity, listener, reason, ignored, flightSeconds));
        }
        co_await engine::Delay(pauseSeconds, controller.CancellationToken());
    }
    co_await arrivals.End();
}

}  // namespace game::CustomBoosterCreator
