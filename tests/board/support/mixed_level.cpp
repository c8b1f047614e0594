/*
 * Makes random but repeatable levels. MixedLevel loads a full board of cubes, carries it over to a
 * still board and paints strokes of random kinds on it. It then adds two missions, sets the
 * creators and panels going and saves the result. One generator, seeded once, is handed through
 * all these steps, so adding, dropping or reordering a draw changes the levels of every seed.
 */
#include "support/mixed_level.h"

#include "board/level/binary/record_serialization_manager.h"
#include "board/level/convert/still_board.h"
#include "board/level/model/creator_parameter.h"
#include "board/level/model/global_settings.h"
#include "engine/core/random.h"
#include "support/plain_game.h"

namespace board {

namespace {

// The painted area is 9 by 9. FullBoardPicture has a tenth row of creators above it, at y 9, which
// strokes neither start on nor reach.
constexpr int mixedSide = 9;

// Paths are dragged, and the rest mostly dabbed.
void PaintStroke(GameController& board, Entity& brush, engine::Random& random) {
    const int x = random.Next(0, mixedSide);
    std::vector<Tile*> stroke{board.GetTile(x, random.Next(0, mixedSide))};
    // A path gets 2 to 5 tiles, as does another brush one time in four; otherwise the stroke is a
    // single tile. The upper bound of Next is not included.
    const int length = brush.As<IPath>() || random.Next(0, 4) == 0 ? random.Next(2, 6) : 1;
    const auto direction = static_cast<Direction>(2 * random.Next(0, 4));
    // Stops at the board's edge, below the row of creators or at the full length, so a stroke can
    // turn out shorter than drawn.
    for (Tile* next = stroke.back()->Neighbor(direction);
         next && next->Y() < mixedSide && std::ssize(stroke) < length; next = next->Neighbor(direction)) {
        stroke.push_back(next);
    }
    for (Tile* tile : stroke)
        brush.Apply(board, tile);
    // Also called for a single tile, as brushes that need the whole stroke do their work here.
    brush.DragFinished(board, stroke);
}

// Each creator option is switched on with a chance of 1 in 20. Outcomes of panels and of mystery
// settings get a weight from 1 to 3, so none of them is ruled out.
void SwitchOnMakers(GameController& board, engine::Random& random) {
    for (const Tile* tile : board.Tiles()) {
        for (Entity* entity : tile->Entities()) {
            if (auto* const creator = dynamic_cast<CreatorParameter*>(entity->GetParameter())) {
                for (CreatorSelectionParameter& selection : *creator->creatorSelections)
                    selection.selected = random.Next(0, 20) == 0;
            }
            if (auto* const panel = dynamic_cast<MysteryParameter*>(entity->GetParameter())) {
                for (MysteryProbability& outcome : panel->generatableEntities)
                    outcome.probability = random.Next(1, 4);
            }
        }
    }
    for (GlobalSetting* setting : board.GlobalSettings()) {
        if (auto* const mystery = dynamic_cast<MysteryParameter*>(setting->GetParameter())) {
            for (MysteryProbability& outcome : mystery->generatableEntities)
                outcome.probability = random.Next(1, 4);
        }
        if (auto* const bombs = dynamic_cast<TimeBombGlobalSettingParameter*>(setting->GetParameter()))
            bombs->creationTimeCount = 20;
    }
}

}  // namespace

std::vector<EntityIndex> AllKinds(const IGameInitializer& game) {
    std::vector<EntityIndex> kinds;
    for (const auto& [kind, entity] : game.EntityTemplates())
        kinds.push_back(kind);
    std::erase(kinds, EntityIndex::SCORE_DISPLAYER);
    std::erase(kinds, EntityIndex::MULTI_ENTITY);
    // MixedLevel picks kinds by their place in this list, so a fixed order is part of what makes a
    // seed repeatable.
    std::ranges::sort(kinds);
    return kinds;
}

std::string MixedLevel(std::shared_ptr<const FrameworkGame> game, std::span<const EntityIndex> kinds,
                       int strokes, int seed) {
    engine::Random random(seed);
    StillBoard board(game);
    const auto cubes = LoadBoard(game, FullBoardPicture(), {.moves = 20, .seed = seed});
    if (const auto loaded = RecordSerializationManager::Load(board, RecordSerializationManager::Save(*cubes));
        loaded.HasError())
        throw std::logic_error(loaded.message);
    for (int stroke = 0; stroke < strokes; ++stroke) {
        // Needs at least one kind; an empty list leaves no valid place to pick.
        const EntityIndex kind = kinds[static_cast<size_t>(random.Next(0, static_cast<int>(kinds.size())))];
        PaintStroke(board, *board.CreateEntity(kind), random);
    }
    // For the kinds that need a mission.
    for (const EntityIndex kind :
         {EntityIndex::HIT_MISSION_BLOCKER_PIECE, EntityIndex::PERMANENT_BLOCKER_PIECE}) {
        // Each takes the first free slot. LayOutBoard fills one of four, which leaves room for
        // both; without a free slot the search would yield the end.
        auto* const mission = board.Arena().Make<HitEntityMission>(game->templates.at(kind));
        mission->SetGoal(5);
        *std::ranges::find(board.Missions(), nullptr) = mission;
    }
    // Comes after the painting, so that painted creators and panels are reached as well.
    SwitchOnMakers(board, random);
    return RecordSerializationManager::Save(board);
}

}  // namespace board
