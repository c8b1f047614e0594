/*
 * Builds the pieces, blockers, locks and tile tools that levels, creators and the editor choose
 * from. All four lists are made with the help of Kinds, which turns a designer's name into a class
 * and its numbers, so a default changed there reaches every list that relies on it. Each call
 * makes new objects in the given arena and returns bare pointers, so the arena must outlive the
 * lists. CreatorEntities has to run first, because its result is handed to EntityTemplates and
 * Palette.
 */
#include "game/board/setup/custom_entity_catalogue.h"

#include "board/entities/dummy_piece.h"
#include "board/entities/modifiers/modifiers.h"
#include "board/level/model/missions.h"
#include "board/model/controller/creator.h"
#include "game/board/pieces/blockers/color_blockers.h"
#include "game/board/pieces/blockers/custom_mission_entity_spreader.h"
#include "game/board/pieces/blockers/custom_roll_up.h"
#include "game/board/pieces/blockers/custom_treasure_piece.h"
#include "game/board/pieces/blockers/group_blockers.h"
#include "game/board/pieces/blockers/rect_blockers.h"
#include "game/board/pieces/blockers/simple_blockers.h"
#include "game/board/pieces/collectors/custom_collect_color_lock.h"
#include "game/board/pieces/collectors/custom_collect_color_piece.h"
#include "game/board/pieces/collectors/custom_direction_clear_blocker_piece.h"
#include "game/board/pieces/custom_normal_piece.h"
#include "game/board/pieces/locks/custom_normal_shade.h"
#include "game/board/pieces/locks/locks.h"
#include "game/board/pieces/special_pieces.h"
#include "game/board/setup/custom_color_index.h"
#include "game/board/setup/custom_destroy_entity_mission.h"

#include <initializer_list>

namespace game::CustomEntityCatalogue {

using namespace board;
using namespace CustomColorIndex;
using enum CustomMovableBlockerPiece::Type;
using enum CustomHitMissionBlockerPiece::Type;

namespace {

// CustomColorIndex holds only real colours and RAINBOW, so this one is taken from the board's own
// type.
constexpr ColorIndex RANDOM = ColorIndex::RANDOM;

// The kinds by the names that designers know them by, at full strength unless told otherwise.
struct Kinds {
    // Each call makes a new entity, even for the same colour. Two lists never share a piece that
    // was made here.
    Entity* Cube(ColorIndex color) const { return arena.Make<CustomNormalPiece>(color); }
    Entity* FlyAway() const { return arena.Make<CustomFlyAwayPiece>(); }
    Entity* Line(LineDirection direction) const {
        return arena.Make<CustomLinePiece>(ColorIndex::NO_COLOR, direction);
    }
    Entity* Bomb() const { return arena.Make<CustomBombPiece>(ColorIndex::NO_COLOR); }
    Entity* Rainbow(ColorIndex color) const { return arena.Make<CustomRainbowPiece>(color); }
    // Macaron, lemonade, bisquit and coffee are one class and differ only by type and durability.
    // A new kind of this sort needs a type, not a class.
    Entity* Movable(int durability, CustomMovableBlockerPiece::Type type) const {
        return arena.Make<CustomMovableBlockerPiece>(durability, type);
    }
    Entity* Macaron() const { return Movable(1, MACARON); }
    Entity* ColorMacaron(ColorIndex color) const { return arena.Make<CustomMovableColorBlockerPiece>(color); }
    Entity* Waffle(int durability) const { return arena.Make<FixedBlockerPiece>(durability); }
    Entity* ColorWaffle(ColorIndex color) const { return arena.Make<CustomFixedColorBlockerPiece>(color, 1); }
    Entity* Bubble(int durability) const { return arena.Make<CustomNormalShade>(durability); }
    Entity* Cake() const { return arena.Make<CustomTreasurePiece>(CustomTreasurePiece::Type::Cake); }
    Entity* CakeGoal() const { return arena.Make<TreasureGoal>(Direction::DOWN); }
    // Only the first number follows the argument: Showcase(2) passes 2, 5, 2, 2. The second stays
    // at the default strength, so whoever changes the default must change both. Muffin and
    // LargeRabbit are built the same way.
    Entity* Showcase(int durability = 5) const {
        return arena.Make<CustomDestroyWithSpreadTreasurePiece>(durability, 5, 2, 2);
    }
    Entity* Jar(CustomHitMissionBlockerPiece::Type type) const {
        return arena.Make<CustomHitMissionBlockerPiece>(type);
    }
    Entity* Cage(int durability = 2) const { return arena.Make<CustomBlockerLock>(durability); }
    Entity* Muffin(int durability = 10) const { return arena.Make<CustomSpinHitPiece>(durability, 10, 2, 2); }
    Entity* Gelato() const { return arena.Make<CustomPassableBlockerLock>(1); }
    Entity* GelatoCup() const { return arena.Make<CustomDestroyWithPassableBlockerLockPiece>(1, 1, 1, 1); }
    Entity* Chocolate() const { return arena.Make<CustomGrowPiece>(1, 1); }
    Entity* Rabbit() const { return arena.Make<CustomMovableSpecialBlockerPiece>(1); }
    Entity* LargeRabbit(int durability = 4) const {
        return arena.Make<FixedSpecialRectBlockerPiece>(durability, 4, 2, 2);
    }
    // Here both numbers follow the argument, unlike in Showcase or Muffin: JellyBeans(4) passes 4
    // and 4, not 4 and 6.
    Entity* JellyBeans(int slots = 6) const { return arena.Make<CustomCollectColorPiece>(slots, slots); }
    Entity* RolledJelly() const { return arena.Make<CustomRollUp>(); }
    Entity* BubbleGum() const { return arena.Make<CustomGroupBlockerPiece>(5); }
    Entity* Mousse(int durability = 2) const {
        return arena.Make<CustomHitReactionMobilityChangeableBlockerPiece>(durability);
    }
    // The macaron is made in the same arena and handed to the spreader. The SPREAD mission in
    // Missions names a macaron too, so the two have to change together.
    Entity* Dispenser() const { return arena.Make<CustomMissionEntitySpreader>(Macaron()); }
    Entity* Gingerbread(int durability = 2) const {
        return arena.Make<CustomRegenerateBlockerPiece>(RegenerateType::RegenerateAll, durability);
    }
    // Closed and open are one class, told apart by the first argument. The templates and the
    // missions use the closed one; the palette offers both.
    Entity* ClosedTart() const { return arena.Make<CustomMovableTurnInvincibleBlockerPiece>(true, 1); }
    Entity* OpenTart() const { return arena.Make<CustomMovableTurnInvincibleBlockerPiece>(false, 1); }
    Entity* Toast(int durability = 2) const {
        return arena.Make<CustomMixedBlockerPiece>(durability, CustomMixedBlockerPiece::Type::TOAST, 1, 1);
    }
    // The same class as the toast, with another type and with 2, 2 in place of 1, 1.
    Entity* Fridge(int durability = 7) const {
        return arena.Make<CustomMixedBlockerPiece>(durability, CustomMixedBlockerPiece::Type::FRIDGE, 2, 2);
    }
    Entity* Kettle() const { return arena.Make<CustomDestroyWithShadeBlockerPiece>(1, 1, 1, 1); }
    Entity* Ice() const { return arena.Make<CustomSpecialPassableBlockerLock>(1); }
    Entity* Jam(ColorIndex color) const { return arena.Make<CustomCollectColorLock>(color); }
    Entity* Madeleine() const { return arena.Make<CustomTurnOnPiece>(); }
    Entity* DirectionClear(ColorIndex color) const {
        return arena.Make<CustomDirectionClearBlockerPiece>(color);
    }
    // The second parameter keeps this method from fitting randomAndColors in Palette, which takes
    // methods with a colour alone. It is called through a lambda there.
    Entity* Pot(ColorIndex color, int durability = 2) const {
        return arena.Make<CustomMixedColorBlockerPiece>(color, durability);
    }
    Entity* TileTool(TileModifier::Status status) const { return arena.Make<TileModifier>(status); }

    // Not owned. The const methods can still make entities in it, since a const object does not
    // make what its reference names const.
    Arena& arena;
};

// Neither visible nor passable. Named because the templates and the palette both need it.
constexpr TileModifier::Status hole{.visible = false, .canPassPiece = false};

}  // namespace

// The two rockets are separate entries, because a creator has to be able to drop either direction
// by itself. The cake is made directly with Type::ALL, while Cake() in Kinds gives Type::Cake.
// Durability is spelled out where Kinds has no default, such as 3 for the bisquit and 4 for the
// coffee.
std::vector<CreatorDetail> CreatorEntities(Arena& arena) {
    const Kinds make{arena};
    return {
        {"플라이", make.FlyAway(), 2, "booster_flyaway"},
        {"로켓(가로)", make.Line(LineDirection::HORIZONTAL), 2, "booster_rocket"},
        {"로켓(세로)", make.Line(LineDirection::VERTICAL), 2, "booster_rocket"},
        {"폭탄", make.Bomb(), 2, "booster_bomb"},
        {"레인보우", make.Rainbow(RANDOM), 2, "block_rainbow"},
        {"마카롱", make.Macaron(), 2, "macaron_mint"},
        {"마카롱(색상)", make.ColorMacaron(RANDOM), 2, "macaron_m"},
        {"케이크", arena.Make<CustomTreasurePiece>(CustomTreasurePiece::Type::ALL), 1, "cake"},
        {"레모네이드", make.Movable(2, LEMONADE), 2, "lemonade_01"},
        {"초콜렛 토끼", make.Rabbit(), 2, "chocolaterabbit"},
        {"비스킷", make.Movable(3, BISQUIT), 2, "bisquit_01"},
        {"진저맨", make.Gingerbread(), 2, "mission_gingerbread"},
        {"무스컵", make.Mousse(), 2, "blocker_moussecup"},
        {"토스트", make.Toast(), 2, "blocker_toaster"},
        {"주전자", make.Kettle(), 2, "blocker_kettle_body"},
        {"커피", make.Movable(4, COFFEE), 2, "blocker_chococookiesand"},
    };
}

// The caller files these by their index, so one entity stands for all variants of its class. That
// is why lemonade, bisquit, coffee, the open tart, the fridge and the TEST34 jar are absent: the
// macaron, the closed tart, the toast and the cookie jar are of the same classes. A kind with a
// class of its own has to be added here as well as to the palette.
std::vector<Entity*> EntityTemplates(Arena& arena, const std::vector<CreatorDetail>& creatorEntities) {
    const Kinds make{arena};
    // clang-format off
    return {
        make.Cube(RANDOM), make.FlyAway(), make.Line(LineDirection::RANDOM), make.Bomb(), make.Rainbow(RANDOM),
        make.Macaron(), make.ColorMacaron(RANDOM), make.Waffle(3), make.ColorWaffle(RANDOM), make.Bubble(1),
        make.Cake(), make.CakeGoal(), make.Showcase(), make.Jar(COOKIEJAR), make.Cage(), make.Muffin(),
        make.Gelato(), make.GelatoCup(), make.Chocolate(), make.Rabbit(), make.LargeRabbit(),
        make.JellyBeans(), make.RolledJelly(), make.BubbleGum(), make.Mousse(), make.Dispenser(),
        make.Gingerbread(), make.ClosedTart(), make.Toast(), make.Kettle(), make.Ice(),
        make.Jam(ColorIndex::NONE), make.Madeleine(), make.DirectionClear(RANDOM), make.Pot(RANDOM),
        make.TileTool(hole), arena.Make<DefaultCreator>(creatorEntities),
        arena.Make<DropDirectionModifier>(Direction::DOWN), arena.Make<DummyPiece>(),
    };
    // clang-format on
}

// The result is one flat list, in which the cell at index i lies in row i / 7 and column i % 7.
// Index 8 is row 1, column 1: the red cube. This holds only while each step below adds whole rows.
std::vector<Entity*> Palette(Arena& arena, const std::vector<CreatorDetail>& creatorEntities) {
    const Kinds make{arena};
    std::vector<Entity*> cells;
    // Marks an empty cell while the rows are put together. The loop at the end replaces it, so
    // callers get no null.
    constexpr Entity* gap = nullptr;
    // Fills up to the full width: three waffles are followed by 7 - 3 = 4 gaps, and seven entities
    // by none. A row must not hold more than seven, because the subtraction is unsigned and would
    // wrap to a huge count.
    const auto row = [&](std::initializer_list<Entity*> entities) {
        cells.insert(cells.end(), entities);
        cells.insert(cells.end(), paletteColumns - entities.size(), gap);
    };
    // Adds exactly one row, as RANDOM and the six colours make seven cells. It does no filling of
    // its own, so another colour or a different paletteColumns would shift all rows after it.
    const auto randomAndColors = [&](Entity* (Kinds::*kind)(ColorIndex) const) {
        for (const ColorIndex color : {RANDOM, RED, YELLOW, GREEN, BLUE, PURPLE, ORANGE})
            cells.push_back((make.*kind)(color));
    };
    // The six colours take the first six cells and the caller decides on the seventh. No random
    // cell is offered for these kinds.
    const auto colorsAnd = [&](auto kind, Entity* last) {
        row({kind(RED), kind(YELLOW), kind(GREEN), kind(BLUE), kind(PURPLE), kind(ORANGE), last});
    };

    // Five tools and two gaps. The creator keeps the same list as the one among the templates.
    row({make.TileTool({.visible = true, .canPassPiece = true}),
         make.TileTool({.visible = false, .canPassPiece = true}), make.TileTool(hole),
         arena.Make<DefaultCreator>(creatorEntities), arena.Make<ErasePieceModifier>()});
    randomAndColors(&Kinds::Cube);
    row({make.FlyAway(), make.Line(LineDirection::HORIZONTAL), make.Line(LineDirection::VERTICAL),
         make.Bomb()});
    randomAndColors(&Kinds::Rainbow);
    row({make.Macaron()});
    randomAndColors(&Kinds::ColorMacaron);
    row({make.Waffle(1), make.Waffle(2), make.Waffle(3)});
    randomAndColors(&Kinds::ColorWaffle);
    row({make.Bubble(1), make.Bubble(2)});
    row({make.Cake(), gap, make.CakeGoal()});
    row({make.Showcase(1), make.Showcase(2), make.Showcase(3), make.Showcase(4), make.Showcase(5)});
    row({make.Jar(COOKIEJAR), gap, gap, make.Cage(1), make.Cage(2)});
    // Ten strengths do not fit into seven cells, so 1 to 7 stand here and 8 to 10 in the next row.
    row({make.Muffin(1), make.Muffin(2), make.Muffin(3), make.Muffin(4), make.Muffin(5), make.Muffin(6),
         make.Muffin(7)});
    row({make.Muffin(8), make.Muffin(9), make.Muffin(10)});
    row({make.Movable(1, LEMONADE), make.Movable(2, LEMONADE)});
    row({make.Gelato(), gap, make.GelatoCup()});
    row({make.Chocolate()});
    row({make.Rabbit(), gap, make.LargeRabbit(1), make.LargeRabbit(2), make.LargeRabbit(3),
         make.LargeRabbit(4)});
    row({make.Movable(1, BISQUIT), make.Movable(2, BISQUIT), make.Movable(3, BISQUIT)});
    row({make.JellyBeans(4), make.JellyBeans(5), make.JellyBeans(6)});
    row({make.RolledJelly()});
    row({make.BubbleGum()});
    row({make.Gingerbread(1), make.Gingerbread(2)});
    // Strongest first, with a gap between kinds. With its two gaps this row is exactly full, so
    // one more entity needs a row of its own.
    row({make.Mousse(2), make.Mousse(1), gap, make.Toast(2), make.Toast(1), gap, make.Kettle()});
    row({make.Dispenser(), gap, make.Movable(1, COFFEE), make.Movable(2, COFFEE), make.Movable(3, COFFEE),
         make.Movable(4, COFFEE)});
    row({make.ClosedTart(), make.OpenTart(), gap, make.Ice(), gap, make.Madeleine()});
    colorsAnd([&](ColorIndex color) { return make.Jam(color); }, gap);
    colorsAnd([&](ColorIndex color) { return make.DirectionClear(color); }, gap);
    row({make.Fridge(7), make.Fridge(6), make.Fridge(5), make.Fridge(4), make.Fridge(3), make.Fridge(2),
         make.Fridge(1)});
    // The six colours have the default durability of 2. The last cell shows the weaker state once,
    // in red only.
    colorsAnd([&](ColorIndex color) { return make.Pot(color); }, make.Pot(RED, 1));
    row({make.Jar(TEST34)});

    // Goes by reference, so that the new entity lands in the list itself. Each empty cell gets a
    // BlankModifier of its own.
    for (Entity*& cell : cells) {
        if (cell == gap) cell = arena.Make<BlankModifier>();
    }
    return cells;
}

// The helpers below each stand for one way of counting, and the list pairs them with a target. The
// same target can appear under two of them: the bubble is there once to destroy and once to
// eliminate, as two separate goals.
std::vector<Named<Mission>> Missions(Arena& arena) {
    const Kinds make{arena};
    // Leaves the type at NORMAL. The dispenser's goal is made without this helper because it needs
    // SPREAD, which keeps it different from the plain macaron goal although both name a macaron.
    const auto destroy = [&](Entity* target) { return arena.Make<CustomDestroyEntityMission>(target); };
    // Uses the board's NormalPiece, not the CustomNormalPiece that Cube makes.
    const auto cubes = [&](ColorIndex color) { return destroy(arena.Make<NormalPiece>(color)); };
    const auto eliminate = [&](Entity* target) { return arena.Make<EliminateEntityMission>(target); };
    const auto hit = [&](Entity* target) { return arena.Make<HitEntityMission>(target); };
    const auto wearOut = [&](Entity* target) { return arena.Make<EliminateDurabilityEntityMission>(target); };
    // The first entry holds a null pointer, so whoever walks the list has to check before using a
    // mission.
    return {
        {"미션 없음", nullptr},
        {"일반블럭: RED", cubes(RED)},
        {"일반블럭: YELLOW", cubes(YELLOW)},
        {"일반블럭: GREEN", cubes(GREEN)},
        {"일반블럭: BLUE", cubes(BLUE)},
        {"일반블럭: PURPLE", cubes(PURPLE)},
        {"일반블럭: ORANGE", cubes(ORANGE)},
        {"마카롱", destroy(make.Macaron())},
        {"마카롱(색상)", destroy(make.ColorMacaron(ColorIndex::ALL))},
        {"와플", destroy(make.Waffle(1))},
        {"와플(색상)", destroy(make.ColorWaffle(ColorIndex::ALL))},
        {"버블", destroy(make.Bubble(1))},
        {"케이크", destroy(make.Cake())},
        {"케이크 쇼케이스", destroy(make.Showcase())},
        {"쿠키단지", hit(make.Jar(COOKIEJAR))},
        {"머핀", wearOut(make.Muffin())},
        {"레모네이드", destroy(make.Movable(2, LEMONADE))},
        {"젤라토", eliminate(make.Gelato())},
        {"젤라토 컵", eliminate(make.GelatoCup())},
        {"증식 초콜렛", eliminate(make.Chocolate())},
        {"초콜렛 토끼", destroy(make.Rabbit())},
        {"초콜렛 토끼 2x2", destroy(make.LargeRabbit())},
        {"비스킷", destroy(make.Movable(3, BISQUIT))},
        {"젤리빈", wearOut(make.JellyBeans())},
        {"롤 젤리", eliminate(make.RolledJelly())},
        {"풍선껌 팝", eliminate(make.BubbleGum())},
        {"진저맨", destroy(make.Gingerbread())},
        {"무스컵", destroy(make.Mousse())},
        {"토스트", destroy(make.Toast())},
        {"주전자", destroy(make.Kettle())},
        {"버블(주전자용)", eliminate(make.Bubble(1))},
        {"마카롱 디스팬서",
         arena.Make<CustomDestroyEntityMission>(make.Macaron(), CustomDestroyEntityMission::Type::SPREAD)},
        {"커피", destroy(make.Movable(4, COFFEE))},
        {"타르트", destroy(make.ClosedTart())},
        {"아이스", eliminate(make.Ice())},
        {"마들렌", wearOut(make.Madeleine())},
        {"잼", wearOut(make.Jam(RANDOM))},
        {"냉장고", wearOut(make.Fridge())},
        {"항아리", destroy(make.Pot(ColorIndex::NONE))},
        {"34번", hit(make.Jar(TEST34))},
    };
}

}  // namespace game::CustomEntityCatalogue
