/*
 * Tracks cubes from take-off until they are taken off a collector's durability. Fly holds the
 * collector's tile and a Flight object, whose lifetime marks the cube as sent and then landed.
 * DecreaseDurability later settles the landed ones, so a landing alone never changes durability.
 */
#include "game/board/pieces/collectors/cube_collector.h"

#include "game/board/setup/custom_play_game_controller.h"

namespace game {

using namespace board;

// A cube has landed when this goes, also when its animation has failed.
class CubeFlights::Flight {
public:
    Flight(CubeFlights& flights, CustomPlayGameController& play) : flights(flights), play(play) {
        ++flights.collectingOperationCount;
        play.OnCubeTakesOff();
    }
    // A copy would report a second landing from its destructor.
    Flight(const Flight&) = delete;
    ~Flight() {
        ++flights.landed;
        play.OnCubeLands();
    }

private:
    CubeFlights& flights;
    CustomPlayGameController& play;
};

engine::Task<> CubeFlights::Fly(PlayGameController& controller, Entity& collector, Tile& parentTile,
                                Tile& cubeTile, Entity& cube, TileLock::Kind lockKind) {
    cube.OnAchieveMission(nullptr);
    const TileLock lock(parentTile, lockKind);
    // Declared after the lock, so it is destroyed first: the landing is recorded while the tile is
    // still held.
    const Flight flight(*this, CustomPlayGameController::From(controller));
    if (IPlayGameView* const view = controller.View()) {
        co_await view->OnCollectEntity(cubeTile, cube, parentTile, collector,
                                       collector.As<IDurability>()->Durability(), collectingOperationCount);
    }
}

bool CubeFlights::DecreaseDurability(PlayGameController& controller, Entity& collector, Tile& parentTile) {
    // Also keeps a used-up collector from being reported again when no new cube has landed.
    if (landed == 0) return false;
    IDurability& durable = *collector.As<IDurability>();
    // Both numbers fall together, so HasRoom is unaffected: durability 3 with 2 cubes sent leaves
    // room for 1, and so does 2 with 1.
    for (; landed > 0; --landed, --collectingOperationCount) {
        durable.SetDurability(durable.Durability() - 1);
        controller.SendHitEntity(parentTile, collector, HitType::ABILITY);
        controller.OnChangeEntity(parentTile, collector);
    }
    return durable.Durability() < 1;
}

}  // namespace game
