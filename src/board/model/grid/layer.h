#pragma once

#include <cstdint>
#include <string_view>

namespace board {

// The place of an entity inside its tile, which holds at most one entity on each. Higher values lie higher.
enum class Layer : int32_t {
    NONE = 0,
    CREATOR = 100,
    PUZZLE = 200,
    SHADE = 300,
    SPREAD = 350,
    CONVEYOR = 400,
    ROAD = 500,
    PANEL = 1000,
    PORTAL = 1001,
    REVERSE_GRAVITY_PORTAL = 1002,
    PIECE = 10000,
    COVER = 15000,
    LOCK = 20000,
    PASS_THROUGH = 20100,
    TOP_WALL = 20500,
    RIGHT_WALL = 20501,
    FOLLOWER = 21000,
    TREASURE_GOAL = 21001,
    CLIMBER_CHANGER = 21002,
    BOSS = 21003,
    END = 21004,
};
constexpr std::string_view EnumNames(Layer) {
    return "NONE = 0, CREATOR = 100, PUZZLE = 200, SHADE = 300, SPREAD = 350, CONVEYOR = 400, ROAD = 500, "
           "PANEL = 1000, PORTAL = 1001, REVERSE_GRAVITY_PORTAL = 1002, PIECE = 10000, COVER = 15000, LOCK = "
           "20000, PASS_THROUGH = 20100, TOP_WALL = 20500, RIGHT_WALL = 20501, FOLLOWER = 21000, "
           "TREASURE_GOAL = 21001, CLIMBER_CHANGER = 21002, BOSS = 21003, END = 21004";
}

// So many different layers there are, and so many entities a tile holds at most.
inline constexpr int layerCount = 21;

}  // namespace board
