#pragma once

#include "board/model/grid/tile.h"

#include <array>
#include <bitset>
#include <string>
#include <string_view>

namespace engine {
class SpriteDrawer;
}

namespace game {

// A quarter of a tile, and the neighbours that touch it.
struct Quadrant {
    std::string_view name;
    board::Direction vertical, horizontal, diagonal;
};

// In the order in which templates list their sprites.
inline constexpr std::array<Quadrant, 4> quadrants{{
    {"top_left", board::Direction::UP, board::Direction::LEFT, board::Direction::UP_LEFT},
    {"bottom_left", board::Direction::DOWN, board::Direction::LEFT, board::Direction::DOWN_LEFT},
    {"bottom_right", board::Direction::DOWN, board::Direction::RIGHT, board::Direction::DOWN_RIGHT},
    {"top_right", board::Direction::UP, board::Direction::RIGHT, board::Direction::UP_RIGHT},
}};

// With which of its eight neighbours a tile is drawn as one shape.
class Joints {
public:
    // With none.
    Joints() = default;
    template <typename IsJoined>
    Joints(const board::Tile* tile, IsJoined isJoined) {
        for (size_t i = 0; tile && i < joined.size(); ++i) {
            const board::Tile* const neighbor = tile->Neighbor(static_cast<board::Direction>(i));
            joined[i] = neighbor && isJoined(*neighbor);
        }
    }
    // With those of the member's kind and group.
    template <typename Kind>
    static Joints OfGroup(const board::Tile* tile, const Kind& member) {
        return {tile, [&member](const board::Tile& neighbor) {
                    const Kind* const other = neighbor.GetEntity<Kind>();
                    return other && other->Group() == member.Group();
                }};
    }

    bool Has(board::Direction side) const { return joined[static_cast<size_t>(side)]; }
    // The rim turns inward there: both sides are joined, and the tile between them is not.
    bool HasNotch(const Quadrant& quadrant) const;
    // How the rim runs through it: "corner", "horizontal", "vertical", or "inner" where it doesn't.
    std::string_view Part(const Quadrant& quadrant) const;
    // The same, with "_corner_inner" where a straight rim is about to turn inward.
    std::string PartWithTurn(const Quadrant& quadrant) const;

private:
    std::bitset<8> joined;
};

// Stands the two upper quadrants on the line `base`, taller than a quarter of a tile by that factor.
void PlaceTopQuadrants(engine::SpriteDrawer& left, engine::SpriteDrawer& right, float stretch,
                       float base = 0);

}  // namespace game
