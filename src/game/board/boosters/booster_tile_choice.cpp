/*
 * Chooses tiles for boosters before any of them is placed. GetBoosterInfoList calls ChooseNext
 * until it returns false; every success moves one tile from the candidates to the chosen list,
 * with its entity at the same index. PlaceToTryAfter decides whether a usable tile is taken now or
 * passed over for another, and the spacing rule, once given up, stays off for the rest of the
 * search.
 */
#include "game/board/boosters/booster_tile_choice.h"

#include "board/entities/specials/booster_creator.h"
#include "board/model/controller/play_game_controller.h"
#include "game/board/pieces/glintberry.h"

#include <algorithm>

namespace game {

using namespace board;

namespace {

class BoosterTileChoice {
public:
    BoosterTileChoice(int count, std::vector<Tile*> tiles, PlayGameController& controller,
                      IBoosterCreatorListener& listener)
        : controller(controller),
          listener(listener),
          candidates(std::move(tiles)),
          count(count),
          isSpacing(std::ssize(candidates) > count) {}

    // False when all have their tile, or there is none left.
    bool ChooseNext() {
        // An unusable tile leaves the list for good, while one that is merely badly placed stays
        // and can be reached again.
        for (size_t place = 0; std::ssize(chosen.tiles) < count && !candidates.empty();) {
            Tile& tile = *candidates[place];
            Entity* const entity = listener.GetCreateEntity(controller, tile);
            if (!entity || !BoosterCreator::CanMatchAfterCreateBooster(controller, entity, tile)) {
                Discard(place);
                // The last tile was discarded, so earlier ones that were passed over get another
                // look.
                if (place == candidates.size()) place = 0;
            } else if (const size_t next = PlaceToTryAfter(place, *entity); next != accepted) {
                place = next;
            } else {
                chosen.tiles.push_back(&tile);
                chosen.entities.push_back(entity);
                Discard(place);
                return true;
            }
        }
        return false;
    }

    BoosterInfoList chosen;

private:
    static constexpr size_t accepted = SIZE_MAX;
    static constexpr int fewestWithPair = 3;

    size_t PlaceToTryAfter(size_t place, const Entity& entity) {
        const Tile& tile = *candidates[place];
        const bool isLastCandidate = place + 1 == candidates.size();
        // Spacing must go off here, or the neighbour that is wanted could be refused as crowded.
        // The last candidate skips this test, so the search cannot run past the end.
        if (!isLastCandidate && MustMakePair()) {
            isSpacing = false;
            if (!TouchesChosen(tile)) return place + 1;
        }
        const bool standsAlone = count < fewestWithPair || entity.Index() == EntityIndex::RAINBOW_PIECE;
        if (!isSpacing || !CheckSpecialPiece(standsAlone ? 1 : 0, tile)) return accepted;
        if (!isLastCandidate) return place + 1;
        // It is crowded everywhere.
        isSpacing = false;
        return static_cast<size_t>(controller.Random().Next(0, static_cast<int>(candidates.size())));
    }

    // With a count of 3 this turns true once two are chosen that do not touch, which leaves the
    // third to make the pair.
    bool MustMakePair() const {
        return count >= fewestWithPair && std::ssize(chosen.tiles) == count - 1 &&
               std::ranges::none_of(chosen.tiles, [this](const Tile* tile) { return TouchesChosen(*tile); });
    }

    // The tile would end a chain of special pieces that is too long.
    bool CheckSpecialPiece(int chainLength, const Tile& tile) const {
        // A start of 1 refuses a tile as soon as a neighbour is special or chosen: 1 + 1 = 2. A
        // start of 0 lets such a neighbour pass unless that one in turn has another beside it.
        if (chainLength >= 2) return true;
        for (const Tile* neighbour : tile.AdjacentTiles()) {
            // Chosen tiles still hold their cubes during the search, so HasSpecialPiece alone
            // would miss them.
            if (Glintberry::HasSpecialPiece(*neighbour) || IsChosen(neighbour))
                return CheckSpecialPiece(chainLength + 1, *neighbour);
        }
        return false;
    }

    bool IsChosen(const Tile* tile) const { return std::ranges::count(chosen.tiles, tile) > 0; }
    bool TouchesChosen(const Tile& tile) const {
        return std::ranges::any_of(tile.AdjacentTiles(),
                                   [this](const Tile* other) { return IsChosen(other); });
    }
    void Discard(size_t place) { candidates.erase(candidates.begin() + static_cast<ptrdiff_t>(place)); }

    PlayGameController& controller;
    IBoosterCreatorListener& listener;
    std::vector<Tile*> candidates;
    int count;
    // Declared after candidates, because the constructor works it out from that member's size.
    bool isSpacing;
};

}  // namespace

engine::Task<BoosterInfoList> GetBoosterInfoList(int count, std::vector<Tile*> candidates,
                                                 PlayGameController& controller,
                                                 IBoosterCreatorListener& listener) {
    BoosterTileChoice choice(count, std::move(candidates), controller, listener);
    while (choice.ChooseNext())
        co_await listener.AfterCreateBooster(controller.CancellationToken());
    co_return std::move(choice.chosen);
}

}  // namespace game
