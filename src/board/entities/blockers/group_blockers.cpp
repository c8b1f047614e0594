/*
 * Blockers with the same group number share their fate, and no list of members is kept.
 * TurnOnPiece scans the playing tiles at its last layer and goes when its partners are worn down
 * too. GroupBlockerPiece instead answers when told that another entity was destroyed. The rest
 * serves editing: setting the number, keeping it when painting over, and refreshing neighbours.
 */
#include "board/entities/blockers/group_blockers.h"

#include "board/model/controller/play_game_controller.h"

namespace board {

GroupedBlocker::GroupedBlocker(EntityIndex index, Splashes splashes, int durability)
    : DurableBlocker(index, Mobility::Fixed, splashes, durability) {}

void GroupedBlocker::SetGroup(int group) {
    // Without a parameter record nothing is stored, and Group() keeps returning the smallest int.
    if (parameter) parameter->group = group;
}

bool GroupedBlocker::OnWheelScrollCombination(GameController& controller, Tile& tile, int scrollAmount,
                                              int keyCode) {
    if (keyCode != 't') return false;
    // The inner max lifts a missing group to 0 before the scroll is added; a negative scroll on
    // the smallest int would overflow. The outer one stops at 0, so group 1 scrolled by -3 gives
    // 0.
    SetGroup(std::max(std::max(Group(), 0) + scrollAmount, 0));
    controller.OnChangeEntity(tile, *this);
    return true;
}

void GroupedBlocker::ApplyKeepingGroup(GameController& controller, Tile* tile) {
    // Looked up before Apply, which may replace it.
    const Entity* const old = tile ? tile->GetEntity(Index()) : nullptr;
    Entity::Apply(controller, tile);
    // If the old one still stands on the tile, it was not replaced and there is no group to carry
    // over.
    if (!old || tile->HasEntity(*old) || !old->Has(Trait::Group)) return;
    // The copy of this one.
    auto& placed = static_cast<GroupedBlocker&>(*tile->Piece());
    placed.SetGroup(old->As<IGroup>()->Group());
    controller.OnChangeEntity(*tile, placed);
}

TurnOnPiece::TurnOnPiece(int durability)
    : EntityKind(EntityIndex::TURN_ON_PIECE, Splashes::MatchAndRainbow, durability) {}

HitResult TurnOnPiece::CheckHit(const IncomingHit& hit) {
    // A piece at 0 is on and waits for its partners, so more hits are stopped without wearing it.
    if (!IsReady() || Durability() < 1) return HitResult::PREVENT;
    HitResult result = Wear();
    // Wear comes first, so that this piece's own last layer is off before the partners are asked.
    // If one of them still has a layer, the piece stays, switched on.
    result.Destroyed = result.Destroyed && ArePartnersOn(hit.controller);
    if (!result.Destroyed) return result;
    for (Tile* tile : hit.controller.PlayingTiles()) {
        if (tile->IsSameGroup<TurnOnPiece>(*this, false)) tile->DestroyEntity(tile->GetEntity<TurnOnPiece>());
    }
    return result;
}

void TurnOnPiece::OnRestore(PlayGameController& controller, Tile& parentTile) {
    // Covers a piece that was worn down and then hidden while the others went.
    if (Durability() < 1 && ArePartnersOn(controller)) parentTile.DestroyEntity(this);
}

bool TurnOnPiece::ArePartnersOn(PlayGameController& controller) const {
    // Hidden partners count as well, so one with a layer left holds the whole group back. If no
    // such partner is found the answer is true, and a piece alone in its group goes with its own
    // last layer.
    return std::ranges::none_of(controller.PlayingTiles(), [&](const Tile* tile) {
        return tile->IsSameGroup<TurnOnPiece>(*this, true) &&
               tile->GetEntityIncludeHide<TurnOnPiece>()->Durability() >= 1;
    });
}

GroupBlockerPiece::GroupBlockerPiece(int durability)
    : EntityKind(EntityIndex::GROUP_BLOCKER_PIECE, Splashes::Match, durability) {
    Answer(Rule::ReactsToDestruction, true);
}

bool GroupBlockerPiece::OnDestroyEntity(PlayGameController&, Tile&, Tile&, Entity& destroyedEntity) {
    const auto* const other =
        destroyedEntity.Has(Trait::Group) ? destroyedEntity.As<GroupBlockerPiece>() : nullptr;
    // The layers left on this piece play no part: the same group number is enough.
    return other && other->Group() == Group();
}

void GroupBlockerPiece::Apply(GameController& controller, Tile* tile) {
    ApplyKeepingGroup(controller, tile);
    UpdateSideTiles(controller, tile);
}

void GroupBlockerPiece::UndoApply(GameController& controller, Tile* tile) {
    Entity::UndoApply(controller, tile);
    UpdateSideTiles(controller, tile);
}

bool GroupBlockerPiece::OnWheelScrollCombination(GameController& controller, Tile& tile, int scrollAmount,
                                                 int keyCode) {
    if (!EntityKind::OnWheelScrollCombination(controller, tile, scrollAmount, keyCode)) return false;
    UpdateSideTiles(controller, &tile);
    return true;
}

void GroupBlockerPiece::UpdateSideTiles(GameController& controller, const Tile* tile, Directions sides) {
    if (!tile) return;
    for (const Direction side : sides) {
        Tile* const neighbour = tile->Neighbor(side);
        Entity* const blocker = neighbour ? neighbour->GetEntity<GroupBlockerPiece>() : nullptr;
        // Neighbours are refreshed whatever their group, since a change here can join them to the
        // shape or part them from it.
        if (blocker) controller.OnChangeEntity(*neighbour, *blocker);
    }
}

}  // namespace board
