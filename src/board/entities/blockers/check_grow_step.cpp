/*
 * Lets grow pieces of one display type strengthen and spread after a turn in which none of them
 * was damaged. The hit and destroy callbacks set a flag during play, and ActivateForGrow consumes
 * it: if it was set, the turn passes without growth. Otherwise one weakened piece gains durability
 * first, and then new pieces are placed next to existing ones or generators. Both choices go
 * through Draw and thus use up the controller's random numbers, so their order affects the outcome
 * for a given seed.
 */
#include "board/entities/blockers/check_grow_step.h"

#include "board/entities/blockers/grow_pieces.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/grid/rect.h"

#include <algorithm>

namespace board {

engine::Task<StepResult> CheckGrowStep::Activate(PlayGameController& controller, bool timePaused) {
    co_await ActivateForGrow(controller, timePaused, 1);
    co_return StepResult::FINISHED;
}

bool CheckGrowStep::IsValidForStep(const Tile& tile) const {
    return HasEntity(tile, EntityIndex::GROW_PIECE) || HasEntity(tile, EntityIndex::GENERATE_GROW_PIECE) ||
           HasEntity(tile, EntityIndex::MAKE_GROW_PIECE);
}

void CheckGrowStep::OnDestroyEntity(Tile& tile, Entity& entity) {
    // Either condition is enough: the destroyed entity is such a piece itself, or something else
    // goes on a tile that holds one.
    isDamaged = isDamaged || HasEntity(tile, EntityIndex::GROW_PIECE) || IsGrowEntity(entity);
}

void CheckGrowStep::OnHitEntity(Entity& entity) {
    isDamaged = isDamaged || IsGrowEntity(entity);
}

void CheckGrowStep::TakeOver(const AfterMatchStep& other) {
    // The cast is unchecked, so the other step has to be a CheckGrowStep too.
    isDamaged = static_cast<const CheckGrowStep&>(other).isDamaged;
}

engine::Task<> CheckGrowStep::ActivateForGrow(PlayGameController& controller, bool timePaused,
                                              int growCount) {
    // A paused run returns before the flag is read, so damage noted earlier still holds back the
    // growth at the next real turn.
    if (timePaused || std::exchange(isDamaged, false)) return {};
    Fortify(controller);
    return Grow(controller, growCount);
}

void CheckGrowStep::Fortify(PlayGameController& controller) const {
    std::vector<Tile*> weak;
    std::ranges::copy_if(controller.PlayingTiles(), std::back_inserter(weak),
                         [this](const Tile* tile) { return CanFortify(*tile); });
    for (Tile* tile : Draw(controller, weak, 1)) {
        GrowPiece& piece = *tile->GetEntity<GrowPiece>();
        // Cannot pass the maximum, as CanFortify only lets through pieces below it.
        piece.SetDurability(piece.Durability() + 1);
        controller.OnChangeEntity(*tile, piece);
    }
}

engine::Task<> CheckGrowStep::Grow(PlayGameController& controller, int growCount) {
    const auto holdsCube = [](const Tile& tile) { return tile.HasEntity(EntityIndex::NORMAL_PIECE); };
    // Tiles with a normal piece are preferred; others get their turn only when there are too few
    // of those.
    const std::vector<Tile*> chosen = Draw(controller, FindGrowTargets(controller), growCount, holdsCube);
    for (Tile* tile : chosen) {
        // Each placement is awaited before the next one starts, and a tile is skipped if no piece
        // could be created.
        if (GrowPiece* const piece = CreateGrowPiece(controller)) co_await GrowOn(controller, *tile, *piece);
    }
}

std::vector<Tile*> CheckGrowStep::FindGrowTargets(PlayGameController& controller) const {
    std::vector<Tile*> targets;
    for (Tile* tile : controller.PlayingTiles()) {
        if (!CanCreateGrowPiece(*tile)) continue;
        for (const auto& [origin, adjacent] : tile->AdjacentTilesWithThis()) {
            // A tile beside two growing pieces is listed twice, gets two keys in Draw and is
            // therefore more likely to be chosen.
            if (CanGrow(controller, *origin, adjacent)) targets.push_back(adjacent);
        }
    }
    return targets;
}

std::vector<Tile*> CheckGrowStep::Draw(PlayGameController& controller, std::span<Tile* const> tiles,
                                       int count, bool (*isPreferred)(const Tile&)) {
    // Random keys lie between 0 and 9999, and preferred tiles get 10000 on top. Even the lowest
    // preferred key, 10000, thus beats the highest ordinary one.
    constexpr int keys = 10000;
    using Keyed = std::pair<int, Tile*>;
    std::vector<Keyed> keyed;
    for (Tile* tile : tiles)
        keyed.emplace_back(controller.Random().Next(0, keys) + (isPreferred && isPreferred(*tile) ? keys : 0),
                           tile);
    // Highest key first; being stable, the sort leaves equal keys in list order, which keeps the
    // result repeatable.
    std::ranges::stable_sort(keyed, std::greater(), &Keyed::first);
    std::vector<Tile*> drawn;
    for (const auto& [key, tile] : keyed) {
        if (std::ssize(drawn) < count) drawn.push_back(tile);
    }
    return drawn;
}

engine::Task<> CheckGrowStep::GrowOn(PlayGameController& controller, Tile& tile, GrowPiece& piece) {
    // The piece is on the board before the view hears of it, so the returned task only covers the
    // display.
    tile.SetEntity(piece, {Ignore::Mission, Ignore::Effect});
    IPlayGameView* const view = controller.View();
    return view ? view->OnMakeEntity(tile, piece, MakeEntityReason::GROW) : engine::Task<>();
}

GrowPiece* CheckGrowStep::CreateGrowPiece(PlayGameController& controller) const {
    GrowPiece* const piece = GrowPiece::Create(controller);
    // Set before the piece is placed, because HasEntity finds pieces by display type and this step
    // would otherwise not recognise its own.
    if (piece) piece->SetDisplayType(displayType);
    return piece;
}

bool CheckGrowStep::CanFortify(const Tile& tile) const {
    const auto* const piece =
        HasEntity(tile, EntityIndex::GROW_PIECE) ? tile.GetEntity<GrowPiece>() : nullptr;
    return piece && piece->Durability() < piece->MaxDurability();
}

bool CheckGrowStep::CanCreateGrowPiece(Tile& tile) const {
    // Locked tiles and generators are settled before TakeJustCreated is asked, so it is called
    // only for unlocked grow pieces.
    if (tile.HasLock()) return false;
    if (HasEntity(tile, EntityIndex::GENERATE_GROW_PIECE)) return true;
    auto* const piece = HasEntity(tile, EntityIndex::GROW_PIECE) ? tile.GetEntity<GrowPiece>() : nullptr;
    return piece && !piece->TakeJustCreated();
}

bool CheckGrowStep::CanGrow(const PlayGameController& controller, const Tile& origin,
                            const Tile* adjacent) const {
    // The null check has to come first, since a neighbour may be missing at the edge of the board.
    return adjacent && controller.IsInsideCurrentCamera(*adjacent) && adjacent->CanGrow() &&
           !WallChecker::HasWall(origin, *adjacent);
}

bool CheckGrowStep::IsGrowEntity(const Entity& entity) const {
    return entity.Index() == EntityIndex::GROW_PIECE && entity.DisplayType() == displayType;
}

bool CheckGrowStep::HasEntity(const Tile& tile, EntityIndex index) const {
    return tile.GetEntity(index, displayType) != nullptr;
}

}  // namespace board
