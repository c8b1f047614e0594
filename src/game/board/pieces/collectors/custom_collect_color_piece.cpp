/*
 * Matches the hits on a two-by-two piece to a list of wanted colours and a parallel list of flags,
 * clearing one flag for a hit that counts. Direct hits enter through CheckHit, which draws an open
 * slot at random, and splashes through SplashHit, which goes by the colour of the entity hit; both
 * lead to RemoveColor and Count. On that path removeIndex keeps the emptied slot for whoever reads
 * it after the hit. The wheel methods serve the editor.
 */
#include "game/board/pieces/collectors/custom_collect_color_piece.h"

#include "board/entities/editor_wheel.h"
#include "board/model/controller/play_game_controller.h"
#include "game/board/setup/custom_color_index.h"

#include <iterator>

#include <fmt/format.h>

namespace game {

using namespace board;

static constexpr int editedSlots = 6;

CustomCollectColorPiece::CustomCollectColorPiece(int colorCount, int durability)
    : EntityKind(EntityIndex::COLLECT_COLOR_PIECE, durability, 2, 2) {
    parameter->colors.assign(static_cast<size_t>(colorCount), true);
    parameter->OnDeserialize();
    Answer(Rule::PreventMove, true);
}

// The resize goes by the number of colours, so it has to follow OnDeserialize. With four colours
// and two flags, slots 2 and 3 become true, that is, still wanted; surplus flags are cut off.
void CustomCollectColorPiece::SetParameter(const Parameter* newParameter) {
    EntityKind::SetParameter(newParameter);
    if (!parameter) return;
    // A level need not list as many flags as colours.
    parameter->OnDeserialize();
    parameter->colors.resize(ColorIndices().size(), true);
}

HitResult CustomCollectColorPiece::CheckHit(const IncomingHit& hit) {
    if (!IsReady()) return HitResult::PREVENT;
    std::vector<int> left;
    // Gathers colours, not slots: a colour that two open slots share stands in the draw twice, and
    // RemoveColor then empties the first of them.
    for (size_t slot = 0; slot < Colors().size(); ++slot) {
        if (Colors()[slot]) left.push_back(ColorIndices()[slot]);
    }
    if (left.empty()) {
        // The level gave it more durability than slots, and it must still break.
        removeIndex = -1;
        return Count(hit);
    }
    return RemoveColor(
        hit, left[static_cast<size_t>(hit.controller.Random().Next(0, static_cast<int>(left.size())))]);
}

HitResult CustomCollectColorPiece::SplashHit(PlayGameController& controller, Tile&, HitType hitType,
                                             Entity* hitEntity, Tile& parentTile,
                                             board::Ability* hitAbility) {
    const IColor* const colored = hitEntity ? hitEntity->As<IColor>() : nullptr;
    if (!colored || !CanSplashHitByHitType(hitType)) return HitResult::NONE;
    return RemoveColor({controller, parentTile, hitType, hitAbility}, colored->Color().Value());
}

HitResult CustomCollectColorPiece::RemoveColor(const IncomingHit& hit, int color) {
    // Reset first, so that a colour no open slot wants leaves -1 and costs no durability. With the
    // colours 2, 5, 2 all open, a hit of 2 clears slot 0 and the next one slot 2.
    removeIndex = -1;
    for (size_t slot = 0; slot < Colors().size(); ++slot) {
        if (!Colors()[slot] || ColorIndices()[slot] != color) continue;
        removeIndex = static_cast<int>(slot);
        Record().colors[slot] = false;
        return Count(hit);
    }
    return HitResult::NONE;
}

HitResult CustomCollectColorPiece::Count(const IncomingHit& hit) {
    CloseTo(hit);
    return Wear();
}

std::string CustomCollectColorPiece::GetTooltipComment() const {
    std::string lines;
    for (int digit = 1; digit <= editedSlots; ++digit)
        lines += fmt::format("{0}- {1} + Wheel : Edit {1} Color", lines.empty() ? "" : "\n", digit);
    return lines;
}

bool CustomCollectColorPiece::OnWheelScrollCombination(GameController& controller, Tile& tile,
                                                       int scrollAmount, int keyCode) {
    // The keys 1 to 6 stand for slots 0 to 5. A digit beyond the last slot still counts as
    // handled, though SetTargetColor changes nothing.
    if (keyCode < '1' || keyCode >= '1' + editedSlots) return false;
    SetTargetColor(controller, tile, scrollAmount, static_cast<size_t>(keyCode - '1'));
    return true;
}

void CustomCollectColorPiece::SetTargetColor(GameController& controller, Tile& tile, int scrollAmount,
                                             size_t slot) {
    if (slot >= ColorIndices().size()) return;
    int& color = (*Record().colorIndices)[slot];
    color = AddScroll(color, scrollAmount, CustomColorIndex::RED.Value(), CustomColorIndex::ORANGE.Value());
    controller.OnChangeEntity(tile, *this);
}

}  // namespace game
