#pragma once

#include "board/entities/locks/covers.h"

#include <cstdint>

namespace game {

// The bubbles. Only a hit on a cube or a special piece above them counts, and none in the frame that laid
// them or of the blast that did.
class CustomNormalShade final : public board::EntityKind<CustomNormalShade, board::NormalShade> {
public:
    explicit CustomNormalShade(int durability, int displayType = 0);

    static bool CanHitBubble(const board::Tile& tile, board::HitType hitType);

    // The blast that broke the kettle from which they came.
    void SetHitAbility(const board::Ability* ability) { hitAbility = ability; }

    void OnCreateInGame(board::PlayGameController& controller) override;
    void MoveToCopy(board::BoardCopy&) override { hitAbility = nullptr; }

protected:
    board::HitResult CheckHit(const board::IncomingHit& hit) override;

private:
    int64_t createdFrame = 0;
    const board::Ability* hitAbility = nullptr;
};

}  // namespace game
