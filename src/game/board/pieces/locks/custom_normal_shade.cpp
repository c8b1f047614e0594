/*
 * Sifts hits on a tile's cover by frame, by ability and by what stands on the tile, before the
 * base class counts them.
 */
#include "game/board/pieces/locks/custom_normal_shade.h"

#include "board/model/controller/play_game_controller.h"
#include "game/board/pieces/glintberry.h"

namespace game {

using namespace board;

CustomNormalShade::CustomNormalShade(int durability, int displayType) : EntityKind(durability, displayType) {
    Answer(Rule::CanGrow, true);
}

bool CustomNormalShade::CanHitBubble(const Tile& tile, HitType hitType) {
    return hitType == HitType::CHAIN_MERGE || tile.HasEntity(EntityIndex::NORMAL_PIECE) ||
           Glintberry::HasSpecialPiece(tile);
}

void CustomNormalShade::OnCreateInGame(PlayGameController& controller) {
    // SetHitAbility has to come after this call, which would wipe it.
    hitAbility = nullptr;
    createdFrame = controller.FrameCount();
}

HitResult CustomNormalShade::CheckHit(const IncomingHit& hit) {
    const bool isSpared =
        createdFrame == hit.controller.FrameCount() || (hitAbility && hit.ability == hitAbility);
    return isSpared || !CanHitBubble(hit.tile, hit.type) ? HitResult::NONE : EntityKind::CheckHit(hit);
}

}  // namespace game
