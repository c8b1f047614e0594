#pragma once

#include "board/entities/blockers/rect_blocker.h"

#include <string>
#include <vector>

namespace game {

// The jelly beans: a slot for each colour that it wants. A match beside it empties the slot of its colour, a
// direct hit any one.
class CustomCollectColorPiece final
    : public board::EntityKind<CustomCollectColorPiece,
                               board::DurableRectPiece<board::ColorListAndRectAndDurabilityParameter>> {
public:
    // With the first so many colours.
    CustomCollectColorPiece(int colorCount, int durability);

    // The colour of each slot, and whether it is still to be collected.
    const std::vector<int>& ColorIndices() const { return *Record().colorIndices; }
    const std::vector<bool>& Colors() const { return Record().colors; }
    // The slot that the last hit or splash emptied, and its colour; -1 when it emptied none.
    int RemoveIndex() const { return removeIndex; }
    int RemoveColorIndex() const {
        return removeIndex < 0 ? -1 : ColorIndices()[static_cast<size_t>(removeIndex)];
    }

    void SetParameter(const board::Parameter* newParameter) override;
    board::HitResult SplashHit(board::PlayGameController& controller, board::Tile& caller,
                               board::HitType hitType, board::Entity* hitEntity, board::Tile& parentTile,
                               board::Ability* hitAbility) override;

    std::string GetTooltipComment() const override;
    // The digits set the colours of the slots.
    bool OnWheelScrollCombination(board::GameController& controller, board::Tile& tile, int scrollAmount,
                                  int keyCode) override;

protected:
    board::HitResult CheckHit(const board::IncomingHit& hit) override;

private:
    board::HitResult RemoveColor(const board::IncomingHit& hit, int color);
    board::HitResult Count(const board::IncomingHit& hit);
    void SetTargetColor(board::GameController& controller, board::Tile& tile, int scrollAmount, size_t slot);

    int removeIndex = -1;
};

}  // namespace game
