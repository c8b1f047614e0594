/*
 * Sets up the special pieces, what happens when two of them merge, and the lists from which
 * creators, boss attacks and mystery pieces choose. MakeFrameworkMerges gives the merge rules with
 * their rank. AddSpecials adds the templates, derives the lists from one another and stores the
 * strategies and steps. It looks up the normal piece and the movable blocker by index, so the
 * plain game's constructor and AddBlockers must have run before it.
 */
#include "board/abilities/area_hit_abilities.h"
#include "board/abilities/fly_away/fly_away_abilities.h"
#include "board/abilities/fly_away/smart_fly_away_attack_strategy.h"
#include "board/abilities/rainbow/rainbow_convert_abilities.h"
#include "board/abilities/rainbow/rainbow_convert_strategy.h"
#include "board/abilities/ray_hit_abilities.h"
#include "board/abilities/spreading_explosion_abilities.h"
#include "board/entities/boss/boss_piece.h"
#include "board/entities/boss/check_boss_step.h"
#include "board/entities/dummy_piece.h"
#include "board/entities/specials/check_booster_step.h"
#include "board/entities/specials/cross_pieces.h"
#include "board/entities/specials/fill_pieces.h"
#include "board/entities/specials/mystery_piece.h"
#include "board/entities/specials/time_bomb_piece.h"
#include "board/model/rules/merge_condition.h"
#include "board/setup/framework_game.h"

namespace board {
namespace {

// Wraps a piece kind in TapMerging and copies itself as the wrapped type, so that a piece copied
// from a template keeps what TapMerging adds.
template <typename Kind>
class FrameworkSpecial final : public TapMerging<Kind> {
public:
    using TapMerging<Kind>::TapMerging;

protected:
    Entity* CopyTo(Arena& arena) const override {
        Entity* const copy = arena.Make<FrameworkSpecial>(*this);
        // Concerns the fly-away piece alone; the other kinds skip it. The departure ability is
        // cloned into the arena of the copy, so that the copy does not share it with its source,
        // which may live in another arena.
        if (FlyAwayPiece* const flyAway = copy->As<FlyAwayPiece>()) {
            flyAway->SetDepartureAbility(Ability::CloneIfAny(flyAway->DepartureAbility(), arena));
        }
        return copy;
    }
};

// From the weakest merge to the strongest.
std::vector<MergeCondition*> MakeFrameworkMerges(Arena& arena) {
    using enum EntityIndex;
    enum Pieces { Stay, Go };
    constexpr ColorIndex noColor = ColorIndex::NO_COLOR;
    std::vector<MergeCondition*> merges;
    const auto add = [&](EntityIndex first, EntityIndex second, Ability* ability, Pieces pieces) {
        merges.push_back(arena.Make<MergeCondition>(
            MergeRule{first, second, ability, pieces == Go, false, static_cast<int>(merges.size())}));
    };
    add(FLY_AWAY_PIECE, FLY_AWAY_PIECE, arena.Make<FlyAwayByMergeAbility>(3), Stay);
    // Each carried piece gets an ability object of its own. These rules take the numbers 1 to 3.
    for (const EntityIndex carried : {LINE_PIECE, BOMB_PIECE, CROSS_PIECE})
        add(carried, FLY_AWAY_PIECE, arena.Make<FlyAwayWithEntityAbility>(), Stay);
    add(LINE_PIECE, LINE_PIECE,
        arena.Make<RemoveCrossWithSpreadAbility>(true, RemoveCrossWithSpreadAbility::DISPLAY_COMBINATION),
        Go);
    add(LINE_PIECE, CROSS_PIECE, arena.Make<RemoveLineAndCrossAbility>(), Go);
    add(LINE_PIECE, BOMB_PIECE, arena.Make<RemoveWideCrossWithSpreadAbility>(), Go);
    add(CROSS_PIECE, BOMB_PIECE, arena.Make<RemoveWideDiagonalCrossAbility>(noColor), Go);
    add(BOMB_PIECE, BOMB_PIECE, arena.Make<RemoveRhombusBombWithSpreadAbility>(noColor, 3, false, true), Go);
    add(RAINBOW_PIECE, FLY_AWAY_PIECE, arena.Make<RainbowFlyAwayAbility>(), Stay);
    add(RAINBOW_PIECE, LINE_PIECE, arena.Make<RainbowLineAbility>(), Stay);
    add(RAINBOW_PIECE, CROSS_PIECE, arena.Make<RainbowCrossAbility>(), Stay);
    add(RAINBOW_PIECE, BOMB_PIECE, arena.Make<RainbowBombAbility>(), Stay);
    add(RAINBOW_PIECE, RAINBOW_PIECE, arena.Make<HitAllAbility>(), Go);
    return merges;
}

}  // namespace

void FrameworkGame::AddSpecials() {
    // A fifth entry at the end here would also shift the lists built from this one: the movable
    // blocker would go from place 4 to 5 in the boss attacks and from 5 to 6 in the mystery
    // outcomes.
    specialPieceEntities = {
        {"Line", AddTemplate<FrameworkSpecial<LinePiece>>(ColorIndex::NO_COLOR, LineDirection::RANDOM), 2,
         ""},
        {"Bomb", AddTemplate<FrameworkSpecial<BombPiece>>(ColorIndex::NO_COLOR), 2, ""},
        {"Cross", AddTemplate<FrameworkSpecial<CrossPiece>>(ColorIndex::NO_COLOR), 2, ""},
        {"Fly-away", AddTemplate<FrameworkSpecial<FlyAwayPiece>>(ColorIndex::NO_COLOR), 2, ""},
    };
    AddTemplate<ColoredRainbowPiece>(ColorIndex::NO_COLOR);
    AddTemplate<ShortCrossPiece>(ColorIndex::RANDOM);
    AddTemplate<CrossExplosionPiece>(1);
    AddTemplate<FillColorPiece>(ColorIndex(0));
    AddTemplate<ReverseGravityFillPiece>(ColorIndex::RANDOM);
    AddTemplate<DummyPiece>();
    const CreatorDetail timeBomb{"Time bomb", AddTemplate<TimeBombPiece>(ColorIndex::RANDOM, 10), 1, ""};
    const CreatorDetail mystery{"Mystery", AddTemplate<MysteryPiece>(ColorIndex::RANDOM, 1), 1, ""};
    const CreatorDetail blocker{"Movable blocker", templates.at(EntityIndex::MOVABLE_BLOCKER_PIECE), 1, ""};
    // Listed for its spawn setting, by which the boss step lets new ones in. No creator offers it.
    const CreatorDetail boss{"Boss", AddTemplate<BossPiece>(ColorIndex::NO_COLOR, 2, 2), -1, ""};

    creatorEntities.insert(creatorEntities.end(), specialPieceEntities.begin(), specialPieceEntities.end());
    creatorEntities.insert(creatorEntities.end(), {timeBomb, mystery, boss});
    // Levels name the entries of these two lists by their places: add at the end only.
    bossAttackEntities = specialPieceEntities;
    bossAttackEntities.insert(bossAttackEntities.end(), {blocker, timeBomb});
    mysteryEntities = {{"Cube", templates.at(EntityIndex::NORMAL_PIECE)}};
    for (const CreatorDetail& detail : bossAttackEntities)
        mysteryEntities.push_back({detail.name, detail.entity});

    mergeConditions = MakeFrameworkMerges(arena);
    // Each call gives a new strategy, while the rainbow strategy below is one object that the
    // whole game shares.
    makeFlyAwayStrategy = [] { return std::make_shared<SmartFlyAwayPieceAttackStrategy>(); };
    rainbowConvertStrategy = arena.Make<DefaultRainbowConvertStrategy>();
    AddStep<CheckBoosterStep>(StepPlace::Booster);
    AddStep<CheckBossStep>(StepPlace::Boss);
}

}  // namespace board
