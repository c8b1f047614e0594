/*
 * Turns cubes on the board into boosters that a listener supplies. Create and
 * CreatePicnicBasketBooster first have GetBoosterInfoList settle the tiles and entities, then run
 * one CreateBooster per pair; CreateBonus draws tiles at random as it goes and sends each booster
 * through SendBooster. CreateBooster is the shared end of these paths: it converts the tile, adds
 * the score and reports the creation to the controller. The coroutines hold the listener by
 * reference, so it must stay alive until they end.
 */
#include "game/board/boosters/custom_booster_creator.h"

#include "board/entities/specials/booster_creator.h"
#include "board/model/controller/then.h"
#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/guard.h"
#include "game/board/abilities/custom_play_tile_extension.h"
#include "game/board/boosters/booster_tile_choice.h"
#include "game/board/pieces/glintberry.h"
#include "game/board/setup/custom_play_game_controller.h"

#include <algorithm>

namespace game::CustomBoosterCreator {

using namespace board;

namespace {

std::vector<Tile*> Candidates(PlayGameController& controller) {
    std::vector<Tile*> candidates;
    std::ranges::copy_if(controller.PlayingTiles(), std::back_inserter(candidates),
                         [](const Tile* tile) { return CanCreateBooster(*tile); });
    return candidates;
}

// Cubes that stand alone come first: a booster is not to break up a group that the player could tap.
std::vector<Tile*> CandidatesByGroupSize(PlayGameController& controller) {
    std::vector<Tile*> candidates = Candidates(controller);
    // Shuffling before a stable sort leaves tiles of equal group size in random order: sizes 4, 1,
    // 1 become 1, 1, 4, with chance deciding between the two singles. A tile without a cached
    // group counts as 0 and goes first.
    Shuffle(candidates, controller.Random());
    std::ranges::stable_sort(candidates, {}, [](const Tile* tile) {
        const TileSet* const group = tile->CachedColorConnectedTiles();
        return group ? group->size() : 0;
    });
    return candidates;
}

engine::Task<> SendBooster(Tile& tile, PlayGameController& controller, Entity& entity,
                           IBoosterCreatorListener& listener, CreateBoosterReason reason, Ignored ignored,
                           double flightSeconds) {
    if (IPlayGameView* const view = controller.View()) {
        co_await view->OnSendBooster(tile, flightSeconds);
    }
    // Started on the controller and not awaited, so this task ends with the flight, not with the
    // display of the new piece.
    controller.Start(CreateBooster(tile, controller, entity, listener, reason, ignored));
    controller.Start(listener.AfterCreateBooster(controller.CancellationToken()));
}

}  // namespace

bool CanCreateBooster(const Tile& tile) {
    return tile.Visible() && !Glintberry::CheckEntity(tile) && BoosterCreator::CanCreateBooster(tile);
}

engine::Task<> CreateBooster(Tile& tile, PlayGameController& controller, Entity& entity,
                             IBoosterCreatorListener& listener, CreateBoosterReason reason, Ignored ignored) {
    // Read before the conversion, which puts the new entity in its layer; the controller is told
    // of both.
    Entity* const previous = tile.GetEntity(entity.Layer());
    const IColor* const colored = entity.As<IColor>();
    // A booster with a colour stands for the cube that it replaces.
    if (colored && colored->Color() != ColorIndex::NO_COLOR) ignored = ignored | Ignore::Mission;
    controller.Start(CustomPlayTileExtension::Convert(tile, controller, entity, ignored));
    // At once: the player may skip what is shown.
    controller.AddScore(listener.GetBonusScore());
    co_await controller.OnCreateBooster(tile, entity, previous, reason);
}

engine::Task<> Create(PlayGameController& controller, IBoosterCreatorListener& listener, int boosterCount,
                      CreateBoosterReason reason, Ignored ignored) {
    constexpr double pauseSeconds = 0.1;

    const BoosterInfoList chosen =
        co_await GetBoosterInfoList(boosterCount, CandidatesByGroupSize(controller), controller, listener);
    TaskGroup creations;
    for (size_t place = 0; place < chosen.tiles.size(); ++place) {
        creations.Add(CreateBooster(*chosen.tiles[place], controller, *chosen.entities[place], listener,
                                    reason, ignored));
        // Staggers the boosters by 0.1 seconds when there is a view; without one the loop does not
        // wait.
        if (controller.View()) co_await engine::Delay(pauseSeconds, controller.CancellationToken());
    }
    co_await creations.End();
}

engine::Task<> CreatePicnicBasketBooster(PlayGameController& controller, IBoosterCreatorListener& listener,
                                         int boosterCount, CreateBoosterReason reason, Ignored ignored) {
    std::vector<Tile*> candidates = CandidatesByGroupSize(controller);
    // Checked before the listener is asked for anything, so its queue stays whole: 3 boosters with
    // 2 candidates place none.
    if (std::ssize(candidates) < boosterCount) co_return;
    const BoosterInfoList chosen =
        co_await GetBoosterInfoList(boosterCount, std::move(candidates), controller, listener);
    // They have left the queue: a picture that fails must not cost them.
    co_await foundation::Guard(
        "CreatePicnicBasketBooster",
        CustomPlayGameController::From(controller).CreatePicnicBasketBooster(chosen.tiles, chosen.entities));
    TaskGroup creations;
    for (size_t place = 0; place < chosen.tiles.size(); ++place) {
        creations.Add(CreateBooster(*chosen.tiles[place], controller, *chosen.entities[place], listener,
                                    reason, ignored));
    }
    co_await creations.End();
}

engine::Task<> CreateBonus(PlayGameController& controller, IBoosterCreatorListener& listener,
                           int boosterCount, CreateBoosterReason reason, Ignored ignored) {
    constexpr double secondsBeforeFirst = 0.2;
    constexpr int manyBoosters = 6;
    // From six on the pace is quicker: five boosters pause for 5 times 0.16 = 0.8 seconds in
    // total, six for 6 times 0.13 = 0.78.
    const bool hurries = boosterCount >= manyBoosters;
    const double pauseSeconds = hurries ? 0.13 : 0.16;
    const double flightSeconds = hurries ? 0.4 : 0.5;

    co_await engine::Delay(secondsBeforeFirst, controller.CancellationToken());
    std::vector<Tile*> candidates = Candidates(controller);
    TaskGroup arrivals;
    while (boosterCount >= 1 && !candidates.empty()) {
        const auto chosen =
            candidates.begin() + controller.Random().Next(0, static_cast<int>(candidates.size()));
        // Taken before the erase, which invalidates the iterator; the tile itself is not owned by
        // the vector.
        Tile& tile = **chosen;
        candidates.erase(chosen);
        Entity* const entity = listener.GetCreateEntity(controller, tile);
        // A refused tile is already out of the list, so the loop still ends, and the booster count
        // stays as it was for the next draw.
        if (!entity || !BoosterCreator::CanMatchAfterCreateBooster(controller, entity, tile)) continue;
        arrivals.Add(SendBooster(tile, controller, *entity, listener, reason, ignored, flightSeconds));
        --boosterCount;
        // Shorter than the flight, so with a view several boosters can be in the air together.
        co_await engine::Delay(pauseSeconds, controller.CancellationToken());
    }
    co_await arrivals.End();
}

}  // namespace game::CustomBoosterCreator
