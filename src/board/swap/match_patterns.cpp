/*
 * Decides which shape the runs around a selected tile make, which tiles go with it and which
 * special piece is left. CanMatch only compares run lengths; GetMatchedTiles then appends the
 * tiles, and MakeEntity creates the piece in the colour of the match. The selected tile is in none
 * of the counts, so each threshold is one less than the length of the line, and it is not added to
 * the matched tiles here.
 */
#include "board/swap/match_patterns.h"

#include "board/entities/special_pieces.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/rules/match_interaction.h"

namespace board {
namespace {

// Neither counts the selected tile.
size_t Vertical(const MatchInteraction& match) {
    return match.Run(Direction::UP).size() + match.Run(Direction::DOWN).size();
}

size_t Horizontal(const MatchInteraction& match) {
    return match.Run(Direction::LEFT).size() + match.Run(Direction::RIGHT).size();
}

// Needs `others` tiles besides the selected one: with two above and one below, 2 + 1 = 3 passes
// for a line of four but not for one of five, which asks for 4.
bool HasLine(const MatchInteraction& match, size_t others) {
    return Vertical(match) >= others || Horizontal(match) >= others;
}

void AddRuns(const MatchInteraction& match, std::initializer_list<Direction> directions,
             std::vector<Tile*>& matched) {
    for (const Direction direction : directions)
        matched.insert(matched.end(), match.Run(direction).begin(), match.Run(direction).end());
}

// Does not check the horizontal line: the caller must know that one of the two is long enough. The
// vertical one wins even if shorter; with `others` 2, two above and three to the right clear only
// the two above.
void AddLine(const MatchInteraction& match, size_t others, std::vector<Tile*>& matched) {
    if (Vertical(match) >= others) return AddRuns(match, {Direction::UP, Direction::DOWN}, matched);
    AddRuns(match, {Direction::LEFT, Direction::RIGHT}, matched);
}

// Where the far corner of the first whole square lies, or NONE.
Direction FindSquare(const MatchInteraction& match) {
    using enum Direction;
    // The first fit decides, so a tile with whole squares at both upper corners gives UP_RIGHT.
    constexpr Direction squares[][3]{
        {UP, RIGHT, UP_RIGHT}, {UP, LEFT, UP_LEFT}, {DOWN, RIGHT, DOWN_RIGHT}, {DOWN, LEFT, DOWN_LEFT}};
    for (const auto& [vertical, horizontal, diagonal] : squares) {
        if (!match.Run(diagonal).empty() && !match.Run(vertical).empty() && !match.Run(horizontal).empty())
            return diagonal;
    }
    return NONE;
}

// Two cells in a line with the target, and a neighbour from which the third piece can be swapped in.
MatchCondition::ConditionPattern CreateMatchPatterns() {
    // Offsets from the target: in the first, a piece swapped in from (0, 1) completes the row of
    // -2, -1 and 0.
    return {
        {{-2, 0}, {-1, 0}, {0, 1}}, {{-2, 0}, {-1, 0}, {1, 0}}, {{-2, 0}, {-1, 0}, {0, -1}},
        {{1, 0}, {2, 0}, {0, 1}},   {{1, 0}, {2, 0}, {-1, 0}},  {{1, 0}, {2, 0}, {0, -1}},
        {{1, 0}, {-1, 0}, {0, 1}},  {{1, 0}, {-1, 0}, {0, -1}}, {{0, 2}, {0, 1}, {-1, 0}},
        {{0, 2}, {0, 1}, {0, -1}},  {{0, 2}, {0, 1}, {1, 0}},   {{0, -1}, {0, -2}, {-1, 0}},
        {{0, -1}, {0, -2}, {0, 1}}, {{0, -1}, {0, -2}, {1, 0}},
    };
}

}  // namespace

void PatternMatchCondition::GetMatchedTiles(const MatchInteraction& interaction,
                                            std::vector<Tile*>& matched) const {
    // Runs too short for a line go as well: a column of five with one equal tile to the left of
    // the selected one clears that tile too.
    AddRuns(interaction, {Direction::UP, Direction::DOWN, Direction::LEFT, Direction::RIGHT}, matched);
}

Entity* PatternMatchCondition::MakeEntity(PlayGameController& controller,
                                          const MatchInteraction& interaction) const {
    if (!controller.Initializer().EntityTemplates().contains(madeKind)) return nullptr;
    Entity* const made = controller.CreateEntity(madeKind);
    if (IColor* const colored = made->As<IColor>()) colored->SetColor(GetColor(interaction, HasColor()));
    return made;
}

ThreeStraightMatchCondition::ThreeStraightMatchCondition(bool hasColor)
    : PatternMatchCondition(hasColor, EntityIndex::NONE, 0, CreateMatchPatterns()) {}

bool ThreeStraightMatchCondition::CanMatch(const MatchInteraction& interaction) const {
    return HasLine(interaction, CAN_MATCH_COUNT);
}

void ThreeStraightMatchCondition::GetMatchedTiles(const MatchInteraction& interaction,
                                                  std::vector<Tile*>& matched) const {
    AddLine(interaction, CAN_MATCH_COUNT, matched);
}

bool FourStraightMatchCondition::CanMatch(const MatchInteraction& interaction) const {
    return HasLine(interaction, 3);
}

void FourStraightMatchCondition::GetMatchedTiles(const MatchInteraction& interaction,
                                                 std::vector<Tile*>& matched) const {
    AddLine(interaction, 3, matched);
}

Entity* FourStraightMatchCondition::MakeEntity(PlayGameController& controller,
                                               const MatchInteraction& interaction) const {
    Entity* const made =
        CanMatch(interaction) ? PatternMatchCondition::MakeEntity(controller, interaction) : nullptr;
    // Tests the vertical line first, as AddLine does, so that the piece lies across the line that
    // was cleared when both are long enough.
    if (LinePiece* const line = made ? made->As<LinePiece>() : nullptr)
        line->SetLineDirection(Vertical(interaction) >= 3 ? LineDirection::HORIZONTAL
                                                          : LineDirection::VERTICAL);
    return made;
}

bool FiveStraightMatchCondition::CanMatch(const MatchInteraction& interaction) const {
    return HasLine(interaction, 4);
}

bool SquareMatchCondition::CanMatch(const MatchInteraction& interaction) const {
    return FindSquare(interaction) != Direction::NONE;
}

void SquareMatchCondition::GetMatchedTiles(const MatchInteraction& interaction,
                                           std::vector<Tile*>& matched) const {
    PatternMatchCondition::GetMatchedTiles(interaction, matched);
    // The four runs lack the diagonal tile. Without a square FindSquare gives NONE, which is no
    // direction to ask a run of.
    if (CanMatch(interaction)) AddRuns(interaction, {FindSquare(interaction)}, matched);
}

bool CornerMatchCondition::CanMatch(const MatchInteraction& interaction) const {
    // Both tiles must lie on the same side: one above and one below make a line for
    // CrossingMatchCondition, but no arm here.
    const auto isArm = [&](Direction direction) { return interaction.Run(direction).size() >= 2; };
    return (isArm(Direction::UP) || isArm(Direction::DOWN)) &&
           (isArm(Direction::LEFT) || isArm(Direction::RIGHT));
}

bool CrossingMatchCondition::CanMatch(const MatchInteraction& interaction) const {
    return Vertical(interaction) >= 2 && Horizontal(interaction) >= 2;
}

}  // namespace board
