/*
 * Tests whether tiles can trade contents without two entities meeting on one layer. Both checks
 * rest on FindsRoom, which looks in one direction only, so a swap asks twice and a ring asks once
 * for each neighbouring pair.
 */
#include "board/entities/paths/tile_exchange.h"

#include "board/model/grid/tile.h"

#include <algorithm>

namespace board::TileExchange {
namespace {

bool CoversSeveralTiles(const Entity& entity) {
    const IRect* const rect = entity.As<IRect>();
    return rect && (rect->Width() > 1 || rect->Height() > 1);
}

template <typename Moves>
bool FindsRoom(const Tile& from, const Tile& to, Moves moves) {
    const auto leaves = [&](const Entity& entity) {
        return moves(entity) && entity.MatchState() == MatchState::READY;
    };
    return std::ranges::all_of(from.Entities(), [&](const Entity* entity) {
        // What stays behind needs no room. An entity that is not READY counts as staying, and so
        // blocks its layer for an arrival.
        if (!leaves(*entity)) return true;
        const Entity* const standing = to.GetEntity(entity->Layer());
        // An occupied layer will do if its occupant leaves in the same turn.
        return !CoversSeveralTiles(*entity) && (!standing || leaves(*standing));
    });
}

}  // namespace

bool CanSwap(const Tile& a, const Tile& b) {
    const auto moves = [](const Entity& entity) {
        return entity.Answers(Rule::CanMove) && !entity.Answers(Rule::PreventSwap);
    };
    return FindsRoom(a, b, moves) && FindsRoom(b, a, moves);
}

bool CanRotate(std::span<Tile* const> ring, Rule moves) {
    const auto answers = [moves](const Entity& entity) { return entity.Answers(moves); };
    for (size_t place = 0; place < ring.size(); ++place) {
        // The remainder closes the ring: of four tiles, place 3 hands on to place 0.
        if (!FindsRoom(*ring[place], *ring[(place + 1) % ring.size()], answers)) return false;
    }
    return true;
}

}  // namespace board::TileExchange
