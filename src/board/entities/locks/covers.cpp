/*
 * Decides what a hit does to a cover and a shade, and which rules these and a panel answer. The
 * constructors fix the answers; hits then arrive in CheckHit, where the cover wears at once and
 * the shade first compares frames. A cover also checks its tile when it is set up in a game.
 */
#include "board/entities/locks/covers.h"

#include "board/model/controller/play_game_controller.h"

namespace board {

namespace {

// What lies flat under the pieces answers these with no.
constexpr Rules flatRules{Rule::CanMove, Rule::CanMoveOnConveyor, Rule::PreventSendSplashHit};

}  // namespace

DurableCover::DurableCover(int durability)
    : EntityKind(EntityIndex::DURABLE_COVER, Layer::COVER, DurabilityParameter(durability)) {
    Answer({Rule::CanShuffle, Rule::PreventSplashHit, Rule::PreventGrow, Rule::PreventPropagate,
            Rule::PreventClimberChange, Rule::PreventMerge},
           true);
}

bool DurableCover::CanCreateOn(const Tile& tile) const {
    return tile.HasEntity(EntityIndex::NORMAL_PIECE);
}

void DurableCover::InitializeAfterCreateEntityInGame(PlayGameController&, Tile& tile) {
    // A cover with no normal piece on its tile goes without counting for a mission or showing an
    // effect.
    if (!CanCreateOn(tile)) tile.DestroyEntity(this, HitType::NONE, {Ignore::Mission, Ignore::Effect});
}

HitResult DurableCover::CheckHit(const IncomingHit&) {
    return Wear();
}

MakeDurableCoverPanel::MakeDurableCoverPanel()
    : EntityKind(EntityIndex::MAKE_DURABLE_COVER_PANEL, Layer::PANEL) {
    Answer(flatRules, false);
    Answer({Rule::PreventSpread, Rule::PreventGrow}, true);
}

NormalShade::NormalShade(int durability, int displayType)
    : EntityKind(EntityIndex::NORMAL_SHADE, Layer::SHADE, DurabilityParameter(durability)) {
    SetDisplayType(displayType);
    Answer(flatRules, false);
    Answer(Rule::PreventSpread, true);
    SetShield(Shield::Never);
}

HitResult NormalShade::CheckHit(const IncomingHit& hit) {
    if (hitFrame == hit.controller.FrameCount()) return HitResult::NONE;
    const HitResult result = EntityKind::CheckHit(hit);
    // Only a hit that changed something claims the frame: after one in frame 120 a second in 120
    // is refused, but a hit without result leaves the frame open.
    if (result.Changed) hitFrame = hit.controller.FrameCount();
    return result;
}

}  // namespace board
