/*
 * Wears a mystery piece down by one layer with each hit that finds it ready, and sets a
 * MysteryAbility on it before it is destroyed. A level without the mystery setting is only
 * reported to the log by OnCreateAfterLoad; loading goes on.
 */
#include "board/entities/specials/mystery_piece.h"

#include "board/abilities/placing/mystery_ability.h"
#include "board/model/controller/play_game_controller.h"
#include "foundation/diagnostics/debugger.h"

namespace board {

MysteryPiece::MysteryPiece(ColorIndex color, int durability) : EntityKind(EntityIndex::MYSTERY_PIECE, color) {
    parameter->durability = durability;
}

void MysteryPiece::SetParameter(const Parameter* newParameter) {
    EntityKind::SetParameter(newParameter);
    // Without a parameter Durability() already says 1, so this does nothing then.
    if (Durability() == 0) SetDurability(1);
}

void MysteryPiece::OnCreateAfterLoad(GameController& controller, Tile&) {
    if (!controller.FindGlobalSetting(GlobalSettingIndex::MYSTERY)) {
        foundation::Debugger::Error("The level has a mystery piece, but no mystery setting");
    }
}

HitResult MysteryPiece::Hit(PlayGameController&, Tile&, HitType, board::Ability*) {
    if (MatchState() != MatchState::READY) return HitResult::NONE;
    // With 2 layers the first hit leaves 1 and the piece stays; the second leaves 0 and destroys
    // it. Without a parameter the first hit does.
    const int left = Durability() - 1;
    SetDurability(left);
    return {.Changed = true, .Destroyed = left < 1, .PreventHit = false};
}

void MysteryPiece::OnBeforeDestroy(PlayGameController& controller) {
    SetAbility(controller.Arena().Make<MysteryAbility>());
}

}  // namespace board
