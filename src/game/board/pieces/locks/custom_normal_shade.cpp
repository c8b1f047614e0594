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
    createdFrame = controller.FrameCount();
}

HitResult CustomNormalShade::CheckHit(const IncomingHit& hit) {
    if (createdFrame == hit.controller.FrameCount() || !CanHitBubble(hit.tile, hit.type))
        return HitResult::NONE;
    return EntityKind::CheckHit(hit);
}

}  // namespace game
