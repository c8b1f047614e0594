#pragma once

#include "engine/graphics/geometry.h"
#include "game/ui/widgets/effect_handler.h"

#include <optional>

namespace board {
class PlayGameView;
}

namespace game {

// The frame around a tile that waits for its partner.
class SelectBlockHandler {
public:
    // The position is a tile's, see PlayGameView::GetTilePosition.
    void Show(const board::PlayGameView& view, engine::Vec3 position);
    void Reset() { effect.reset(); }

private:
    std::optional<EffectHolder> effect;
};

}  // namespace game
