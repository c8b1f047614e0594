/*
 * Picks the colour of a new piece by one of several strategies. The simple one draws by the
 * level's weights. The cascading one predicts where the piece will land and shifts the weights
 * towards or away from colours that would join a group there. The repeating one builds on it and,
 * through ModifyCalculatedProbability, favours the colour that the same creator made last. The
 * shuffle-avoiding one draws plainly while a move is possible, and otherwise tries out colours on
 * a clone of the board.
 */
#include "board/model/controller/creator_color_strategy.h"

#include "board/level/model/normal_piece_global_setting.h"
#include "board/model/controller/color_calculator.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"
#include "board/model/grid/normal_piece.h"
#include "board/model/rules/editor_logger.h"
#include "board/model/rules/interaction_helper.h"

#include <array>
#include <numeric>

namespace board {

ColorIndex SimpleCreatorColorStrategy::CalculateRandomColor(PlayGameController& controller, Tile&, Tile&) {
    return ColorCalculator::CalculateRandomColor(controller);
}

// -- cascading

namespace {

constexpr int longestDropPath = 101;
constexpr Direction DIRECTIONS[] = {Direction::UP, Direction::LEFT, Direction::RIGHT, Direction::DOWN};
// Goes round the tile in order, so entries that follow each other here also touch on the board and
// can be counted as a run.
constexpr Direction SQUARE_DIRECTIONS[] = {Direction::UP,        Direction::UP_LEFT, Direction::LEFT,
                                           Direction::DOWN_LEFT, Direction::DOWN,    Direction::DOWN_RIGHT,
                                           Direction::RIGHT,     Direction::UP_RIGHT};

// The tiles through which a piece falls that enters the first one.
void FindDropPath(Tile& dropToTile, TileSet& path) {
    path.Clear();
    Tile* tile = &dropToTile;
    // The limit ends the walk even if the gravity directions lead in a circle.
    for (int steps = 0; tile && steps < longestDropPath; ++steps) {
        // A piece that can neither move nor be passed through ends the path. Movable pieces stay
        // part of it, because they fall as well.
        if (tile->Piece() && !tile->CanPassThrough() && !tile->CanMove()) return;
        path.Add(*tile);
        const std::span<Tile* const> next = tile->GravityDirectionTiles();
        tile = next.empty() ? nullptr : next.front();
    }
}

// Where the piece comes to rest: as far down as there are free tiles.
Tile& FindLandingTile(const TileSet& path) {
    // Counts free tiles wherever they are, since the pieces between them drop too. On a path of
    // five with pieces at 1 and 4, three tiles are free: the pieces end at 3 and 4, and the new
    // one at index 2. With no free tile it stays on the first. The path must not be empty.
    const auto freeTiles =
        std::count_if(path.begin(), path.end(), [](const Tile* tile) { return !tile->Piece(); });
    return *path[static_cast<size_t>(std::max<std::ptrdiff_t>(freeTiles, 1) - 1)];
}

bool HasColor(const Tile* tile, ColorIndex color) {
    return PlayTileExtension::GetColor(tile) == color;
}

// In line with the landing tile, and at the top of what already lies on its path.
int GetAdjacentSameColorCount(const Tile& landing, ColorIndex color, const TileSet& path) {
    // Adds up all four directions, so one match above and one to the left already make 2. Tiles on
    // the path are left out here because their pieces will have moved by then.
    int count = 0;
    for (const Direction direction : DIRECTIONS) {
        for (const Tile* tile = landing.Neighbor(direction);
             tile && !path.Contains(*tile) && HasColor(tile, color); tile = tile->Neighbor(direction)) {
            ++count;
        }
    }
    // Free tiles are skipped, and the first piece of another colour ends the count. For a path of
    // free, red, red, blue, red gets 2.
    for (const Tile* tile : path) {
        if (!tile->Piece()) continue;
        if (!HasColor(tile, color)) break;
        ++count;
    }
    return count;
}

bool HasSameColor(const Tile& landing, ColorIndex color, Direction direction, const TileSet& path) {
    const Tile* neighbour = landing.Neighbor(direction);
    if (!neighbour) return false;
    if (path.Contains(*neighbour)) {
        // What will lie there after the drop.
        if (!landing.DropDirections().Contains(direction)) return false;
        const auto first =
            std::find_if(path.begin(), path.end(), [](const Tile* tile) { return tile->Piece(); });
        neighbour = first == path.end() ? nullptr : *first;
    }
    return HasColor(neighbour, color);
}

// The longest run around the landing tile; three from an orthogonal neighbour on make a square with it.
int GetAdjacentSameColorSquareCount(const Tile& landing, ColorIndex color, const TileSet& path) {
    int run = 0, longest = 0;
    // Matches at UP, UP_LEFT and LEFT give a run of 3, which together with the landing tile fills
    // a square of four.
    for (const Direction direction : SQUARE_DIRECTIONS) {
        run = HasSameColor(landing, color, direction, path) ? run + 1 : 0;
        longest = std::max(longest, run);
    }
    return longest;
}

// What is no percentage leaves the weight as it is.
int CalculateProbabilityInternal(int probability, ColorIndex color, int rate, const TileSet& path) {
    // An empty path arrives here with rate -1 and returns before a landing tile is looked for.
    if (rate < 0 || rate > 100) return probability;
    const Tile& landing = FindLandingTile(path);
    // Two matches and the new piece make three. At a rate of 30, a weight of 10 becomes 300 for a
    // colour that joins a group and 700 for one that does not. Only the proportions matter, so the
    // factor of 100 need not be divided out.
    const bool joinsGroup = GetAdjacentSameColorCount(landing, color, path) > 1 ||
                            GetAdjacentSameColorSquareCount(landing, color, path) > 2;
    return probability * (joinsGroup ? rate : 100 - rate);
}

}  // namespace

ColorIndex CascadingCreatorColorStrategy::CalculateRandomColor(PlayGameController& controller,
                                                               Tile& parentTile, Tile& dropToTile) {
    const auto* const setting =
        controller.GetGlobalSetting<NormalPieceGlobalSetting>(GlobalSettingIndex::NORMAL_PIECE);
    if (!setting) return ColorIndex::NONE;
    // Found once for each draw and then shared by the weights of all colours.
    FindDropPath(dropToTile, dropPath);
    const int rate = dropPath.empty() ? -1 : controller.GetCascadingRate();
    const auto modify = [&](int probability, ColorIndex color) {
        const int weight = CalculateProbabilityInternal(probability, color, rate, dropPath);
        // The hook for derived strategies, which see the weight after the cascading rate has been
        // applied.
        return ModifyCalculatedProbability(controller, weight, color, parentTile);
    };
    ProbabilityCounter<ColorIndex> counter =
        ColorCalculator::CalculateProbabilityCounter(controller, *setting, modify);
    if (counter.IsValid()) return counter.Get();
    EditorLogger::LogWarning("All Color is Excluded");
    // A rate of 0 or 100 can bring every weight down to 0, for example when no colour joins a
    // group at 100. The level's own weights then decide.
    return ColorCalculator::CalculateRandomColor(controller, *setting);
}

// -- repeating

SameCreatorColorStrategy::SameCreatorColorStrategy(PlayGameController& controller, int maxRepeatCount,
                                                   float multiplier, float decreaseRate)
    : maxRepeatCount(maxRepeatCount), maxMultiplier(multiplier), decreaseRate(decreaseRate) {
    // Subscribed so that the turn and cascade callbacks below reach this object; they set the
    // multiplier.
    controller.SubjectManager().SubscribeSubjects(*this);
}

// Takes over only what changes during play. The limits stay those given to the constructor.
void SameCreatorColorStrategy::TakeOver(const ICreatorColorStrategy& other) {
    const auto& theirs = static_cast<const SameCreatorColorStrategy&>(other);
    previousColorInfos = theirs.previousColorInfos;
    multiplier = theirs.multiplier;
}

// Each turn starts at the full boost, and each cascade lowers it to no less than 1. With a maximum
// of 2 and a decrease of 0.5, the cascades see 1.5, then 1, then 1 again.
void SameCreatorColorStrategy::OnStartNewTurn(PlayGameController&) {
    multiplier = std::max(maxMultiplier, 1.0f);
}

void SameCreatorColorStrategy::OnCascade(int) {
    multiplier = std::max(multiplier - decreaseRate, 1.0f);
}

int SameCreatorColorStrategy::ModifyCalculatedProbability(PlayGameController& controller,
                                                          int calculatedProbability, ColorIndex colorIndex,
                                                          const Tile& parentTile) {
    if (controller.IsLockCascade()) return calculatedProbability;
    // Remembered by the creator's tile, so creators do not influence each other's repeats.
    const auto previous = previousColorInfos.find(parentTile.Index());
    if (previous == previousColorInfos.end() || previous->second.previousColor != colorIndex) {
        return calculatedProbability;
    }
    const float boosted = multiplier * static_cast<float>(calculatedProbability);
    // A weight beyond all bounds drops the colour.
    constexpr float limit = 1e9f;
    // Compared before the cast, because converting a float that does not fit into an int is
    // undefined.
    return boosted < limit ? static_cast<int>(boosted) : 0;
}

ColorIndex SameCreatorColorStrategy::CalculateRandomColor(PlayGameController& controller, Tile& parentTile,
                                                          Tile& dropToTile) {
    // Drawn before the entry is touched, since the draw reads the previous colour from it.
    const ColorIndex color =
        CascadingCreatorColorStrategy::CalculateRandomColor(controller, parentTile, dropToTile);
    PreviousColorInfo& info = previousColorInfos[parentTile.Index()];
    // A count of 0 marks an entry that the lookup above has just made.
    if (info.repeatCount == 0 || info.previousColor != color) {
        info = {color, 1};
    } else if (++info.repeatCount >= maxRepeatCount) {
        // Forgetting the colour ends its boost. With a maximum of 3, the third red in a row erases
        // the entry and the fourth draw is unboosted. The reference info is invalid from here on.
        previousColorInfos.erase(parentTile.Index());
    }
    return color;
}

// -- avoiding shuffles

namespace {

// Where a piece from that tile can come to rest, the first way first.
Tile* GetDropEndTile(Tile& tile, TileSet& visited) {
    // Each tile is tried once, so paths that meet or circle come to an end. A visible tile that
    // takes no piece blocks the way, while a hidden one, such as a creator's, is passed through.
    if (!visited.Add(tile) || (tile.Visible() && !tile.CanPlacePiece())) return nullptr;
    for (Tile* next : tile.DropDirectionTiles()) {
        if (Tile* const end = GetDropEndTile(*next, visited)) return end;
    }
    return tile.CanPlacePiece() ? &tile : nullptr;
}

}  // namespace

ColorIndex MinimizeShuffleCreatorColorStrategy::CalculateRandomColor(PlayGameController& controller,
                                                                     Tile& parentTile, Tile&) {
    // The costly search on a clone is made only when the current camera area offers no move.
    if (InteractionHelper::IsInteractable(controller, controller.CreateCurrentCameraBoardArea())) {
        return ColorCalculator::CalculateRandomColor(controller);
    }
    TileSet visited;
    const Tile* const dropEnd = GetDropEndTile(parentTile, visited);
    if (!dropEnd) return ColorCalculator::CalculateRandomColor(controller);

    // The trial places and swaps pieces, so it works on a clone and leaves the real board
    // untouched. Only the colour is brought back.
    const std::unique_ptr<PlayGameController> clone = controller.Clone();
    const ColorIndex color = CalculateMakeActionColor(*clone, dropEnd->Index());
    if (color != ColorIndex::NONE) return color;
    // No colour makes a move, so the piece at least matches a normal piece next to it.
    for (const Tile* neighbour : dropEnd->AdjacentTiles()) {
        const NormalPiece* const piece = neighbour->Piece() ? neighbour->Piece()->As<NormalPiece>() : nullptr;
        if (piece) return piece->Color();
    }
    return ColorCalculator::CalculateRandomColor(controller);
}

ColorIndex MinimizeShuffleCreatorColorStrategy::CalculateMakeActionColor(PlayGameController& clonedController,
                                                                         int dropEndTileIndex) {
    // Looked up by index, because the clone has tiles of its own.
    Tile* const tile = clonedController.GetTile(dropEndTileIndex);
    Entity* const piece = clonedController.CreateEntity(EntityIndex::NORMAL_PIECE);
    const auto* const setting =
        clonedController.GetGlobalSetting<NormalPieceGlobalSetting>(GlobalSettingIndex::NORMAL_PIECE);
    if (!tile || !piece || !setting) return ColorIndex::NONE;
    tile->SetEntitySilently(*piece);

    std::vector<ColorIndex> candidates;
    for (size_t index = 0; index < setting->Probabilities().size(); ++index) {
        // Any weight above 0 qualifies; its size plays no part in this search.
        if (setting->Probabilities()[index] > 0) candidates.emplace_back(static_cast<int>(index));
    }
    // The first colour that works is taken, so without shuffling the low indices would win more
    // often.
    Shuffle(candidates, clonedController.Random());
    for (const ColorIndex color : candidates) {
        piece->As<IColor>()->SetColor(color);
        if (InteractionHelper::HasMatch(clonedController, *tile)) return color;
        for (Tile* neighbour : tile->AdjacentTiles()) {
            InteractionHelper::SwapMovableEntity(*tile, *neighbour);
            // Both ends are checked, since either of the two swapped pieces may complete a match.
            const bool matchesHere = InteractionHelper::HasMatch(clonedController, *tile);
            const bool matchesThere = InteractionHelper::HasMatch(clonedController, *neighbour);
            if (matchesHere || matchesThere) return color;
            // Undone so that the next neighbour is tried from the same board. On success the swap
            // may stay, as the caller drops the clone.
            InteractionHelper::SwapMovableEntity(*tile, *neighbour);
        }
    }
    return ColorIndex::NONE;
}

}  // namespace board
