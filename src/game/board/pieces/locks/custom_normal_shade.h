#pragma once

#include "board/entities/locks/covers.h"

#include <cstdint>

namespace game {

// The bubbles. Only a hit on a cube or a special piece above them counts, and none in the frame that laid
// them.
class CustomNormalShade final : public board::EntityKind<CustomNormalShade, board::NormalShade> {
public:
    explicit CustomNormalShade(int durability, int displayType = 0);

    static bool CanHitBubble(const board::Tile& tile, board::HitType hitType);

    void OnCreateInGame(board::PlayGameController& controller) override;

protected:
    board::HitResult CheckHit(const board::IncomingHit& hit) override;

private:
    int64_t createdFrame = 0;
};

}  // namespace game
