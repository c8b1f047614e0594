/*
 * Decides which pieces a colour eater may swallow and runs the panel's single meal. Validate looks
 * for a source tile through CanEat and starts Eat, which locks the panel's tile, waits for Swallow
 * to bring the piece in, and then destroys the panel with an ability that carries a new line
 * piece. The didEat flag ties these steps together, so that one panel never starts two meals.
 */
#include "board/entities/collectors/eat_color.h"

#include "board/abilities/placing/create_entity_abilities.h"
#include "board/entities/special_pieces.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"
#include "board/model/grid/tile_lock.h"

#include <algorithm>
#include <array>

namespace board {

BaseEatColorEntity::BaseEatColorEntity(EntityIndex index, board::Layer layer, ColorIndex color)
    : Colored(index, layer, ColorParameter(color)) {}

bool BaseEatColorEntity::CanEatEntity(const Entity& entity) const {
    const IColor* const colored = entity.As<IColor>();
    // Colour and mobility are required even when the list of kinds is empty; the list can only
    // narrow the choice further.
    if (!colored || colored->Color() != Color() || !entity.Answers(Rule::CanMove)) return false;
    return CanEatTypes().empty() || std::ranges::count(CanEatTypes(), entity.Index()) > 0;
}

bool BaseEatColorEntity::CanEat(const Tile& sourceTile) const {
    if (!sourceTile.Piece() || sourceTile.IsLocked()) return false;
    if (sourceTile.HasLayer(Layer::LOCK) || sourceTile.HasLayer(Layer::COVER)) return false;
    // One suitable entity is enough. It must be READY, so a piece that is already being matched or
    // destroyed is left alone.
    return std::ranges::any_of(sourceTile.Entities(), [this](const Entity* entity) {
        return entity->MatchState() == MatchState::READY && CanEatEntity(*entity);
    });
}

engine::Task<> BaseEatColorEntity::Swallow(PlayGameController& controller, Tile& sourceTile, Tile& tile) {
    // Detached before the first wait, so the source tile no longer holds these entities while
    // their move is being shown.
    const EntityArray swallowed = sourceTile.DetachCanMoveEntities();
    sourceTile.SetChecked(true);
    co_await controller.OnMoveEntitiesAsync(sourceTile, tile, swallowed);
    if (IPlayGameView* const view = controller.View()) {
        // Started but not awaited: the caller goes on while the view still shows them disappear.
        for (Entity* entity : swallowed)
            controller.Start(view->OnDestroyEntity(tile, *entity, {}));
    }
}

EatColorPanel::EatColorPanel(ColorIndex color)
    : EntityKind(EntityIndex::EAT_COLOR_PIECE, Layer::PANEL, color) {
    Answer({Rule::CanMove, Rule::CanPlacePiece}, false);
    Answer({Rule::PreventMatch, Rule::PreventSplashHit, Rule::IsExcludePiece, Rule::PreventSpread}, true);
}

Entity* EatColorPanel::CopyTo(Arena& arena) const {
    auto* const copy = static_cast<EatColorPanel*>(EntityKind::CopyTo(arena));
    copy->didEat = false;
    return copy;
}

std::span<const EntityIndex> EatColorPanel::CanEatTypes() const {
    static constexpr std::array kinds{EntityIndex::NORMAL_PIECE, EntityIndex::PLUMETH_PIECE,
                                      EntityIndex::ABSORBED_COLOR_PIECE};
    return kinds;
}

void EatColorPanel::Validate(Tile& tile, PlayGameController& controller) {
    // A large piece may stand on it, and would be torn by what the panel leaves.
    if (tile.Piece()) return;
    // The first edible source in the order of this list wins, and the rest are not looked at.
    for (Tile* source : tile.GravityRiseDirectionTiles()) {
        if (!CanEat(*source)) continue;
        // Set before the task starts, since Validate can run again while Eat is waiting; CanEat
        // then refuses every source.
        didEat = true;
        controller.Start(Eat(controller, *source, tile));
        return;
    }
}

engine::Task<> EatColorPanel::Eat(PlayGameController& controller, Tile& sourceTile, Tile& tile) {
    // Lives as long as the coroutine, so the tile stays locked across both waits, until the
    // panel's destruction has finished.
    const TileLock lock(tile);
    co_await Swallow(controller, sourceTile, tile);
    const LineDirection direction =
        LinePiece::CalculateRandomLineDirection(controller, LineDirection::RANDOM);
    // If no line piece is created, the panel is still destroyed below, only without this ability.
    if (LinePiece* const line = controller.CreateEntity<LinePiece>(EntityIndex::LINE_PIECE)) {
        line->SetColor(Color());
        line->SetLineDirection(direction);
        SetAbility(controller.Arena().Make<CreateEntityAbility>(*line));
    }
    co_await PlayTileExtension::DestroyEntityWithAbilityAsync(tile, controller, this, HitType::NONE);
}

}  // namespace board
