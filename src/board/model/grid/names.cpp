/*
 * Turns enumerations of the board into fixed texts, finds an entity index by its text, and turns
 * directions. The Name functions return string literals, which nobody has to free, and fall back
 * to a default text for a value without a case. The direction functions throw std::logic_error
 * instead, with Name(direction) as the message.
 */
#include "board/model/controller/game_state.h"
#include "board/model/controller/hit_result.h"
#include "board/model/grid/direction.h"
#include "board/model/grid/entity_index.h"
#include "board/model/grid/match_state.h"

#include <stdexcept>

namespace board {

const char* Name(Direction direction) {
    switch (direction) {
        case Direction::DOWN:
            return "DOWN";
        case Direction::DOWN_LEFT:
            return "DOWN_LEFT";
        case Direction::LEFT:
            return "LEFT";
        case Direction::UP_LEFT:
            return "UP_LEFT";
        case Direction::UP:
            return "UP";
        case Direction::UP_RIGHT:
            return "UP_RIGHT";
        case Direction::RIGHT:
            return "RIGHT";
        case Direction::DOWN_RIGHT:
            return "DOWN_RIGHT";
        case Direction::LENGTH:
            return "LENGTH";
        default:
            return "NONE";
    }
}

const char* Name(EntityIndex index) {
    switch (index) {
// Expands to one case for each entry of BOARD_ENTITY_INDICES, and #name makes the text from the
// enumerator itself, so a new entry is named here without further work. Two entries of the same
// value would be duplicate cases and would not compile.
#define BOARD_ENTITY_INDEX(name, value) \
    case EntityIndex::name:             \
        return #name;
        BOARD_ENTITY_INDICES(BOARD_ENTITY_INDEX)
#undef BOARD_ENTITY_INDEX
        default:
            return "NONE";
    }
}

// Compares the text with one enumerator after the other, exactly and with regard to case. Text
// that fits none gives NONE, so a caller cannot tell an unknown name from the text "NONE".
EntityIndex FindEntityIndex(std::string_view name) {
#define BOARD_ENTITY_INDEX(enumerator, value) \
    if (name == #enumerator) return EntityIndex::enumerator;
    BOARD_ENTITY_INDICES(BOARD_ENTITY_INDEX)
#undef BOARD_ENTITY_INDEX
    return EntityIndex::NONE;
}

const char* Name(HitType type) {
    switch (type) {
        case HitType::NONE:
            return "NONE";
        case HitType::MATCH:
            return "MATCH";
        case HitType::ABILITY:
            return "ABILITY";
        case HitType::RAINBOW:
            return "RAINBOW";
        case HitType::ARRIVED:
            return "ARRIVED";
        case HitType::LINE:
            return "LINE";
        case HitType::FLY_AWAY:
            return "FLY_AWAY";
        case HitType::INFINITE:
            return "INFINITE";
        case HitType::SINGLE_ACTIVATION:
            return "SINGLE_ACTIVATION";
        case HitType::RAINBOW_CONVERT:
            return "RAINBOW_CONVERT";
        case HitType::CHAIN_MERGE:
            return "CHAIN_MERGE";
        // A value added to HitType without a case above would be reported under this name too.
        default:
            return "SINGLE_TOUCH_ACTIVATION";
    }
}

const char* Name(MatchState state) {
    switch (state) {
        case MatchState::READY:
            return "READY";
        case MatchState::HIT:
            return "HIT";
        case MatchState::USE_ABILITY:
            return "USE_ABILITY";
        default:
            return "DESTROYED";
    }
}

const char* Name(GameStateIndex index) {
    switch (index) {
        case GameStateIndex::READY:
            return "READY";
        case GameStateIndex::PLAY:
            return "PLAY";
        case GameStateIndex::AFTER_PLAY:
            return "AFTER_PLAY";
        case GameStateIndex::FAIL:
            return "FAIL";
        case GameStateIndex::SUCCESS:
            return "SUCCESS";
        case GameStateIndex::BONUS:
            return "BONUS";
        case GameStateIndex::SHOW_COMBO:
            return "SHOW_COMBO";
        case GameStateIndex::DROP:
            return "DROP";
        default:
            return "NONE";
    }
}

// Turns by a quarter circle and knows only the four straight directions. A diagonal one, NONE or
// LENGTH throws.
Direction NextClockwise(Direction direction) {
    switch (direction) {
        case Direction::DOWN:
            return Direction::LEFT;
        case Direction::LEFT:
            return Direction::UP;
        case Direction::UP:
            return Direction::RIGHT;
        case Direction::RIGHT:
            return Direction::DOWN;
        default:
            throw std::logic_error(Name(direction));
    }
}

Direction NextCounterclockwise(Direction direction) {
    // A quarter turn clockwise and then a half turn make a quarter turn the other way: DOWN
    // becomes LEFT, then RIGHT. Diagonals throw here as well, since NextClockwise refuses them
    // first.
    return Opposite(NextClockwise(direction));
}

Direction Opposite(Direction direction) {
    if (!IsDirection(direction)) throw std::logic_error(Name(direction));
    // Relies on the eight directions being numbered 0 to 7 around the circle, so that facing ones
    // lie 4 apart: 6 gives (6 + 4) % 8 = 2, and 2 gives 6 again.
    return static_cast<Direction>((static_cast<int>(direction) + 4) % 8);
}

}  // namespace board
