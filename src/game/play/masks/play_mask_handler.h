#pragma once

#include "engine/graphics/color.h"
#include "engine/scene/handle.h"
#include "game/play/masks/mask_handler.h"

#include <utility>
#include <vector>

namespace engine {
class SpriteDrawer;
}

namespace game {

// The play page's mask, for the boosters that are aimed at the board. It also shades what they cannot hit.
class PlayMaskHandler final : public MaskHandler {
public:
    // The pointer is over a piece that is in play.
    bool IsClickingBoard() const;

    void Describe(engine::Fields& fields) override;

protected:
    void ToggleMaskSelf(bool active) override;
    void UpdateBoosterOrderInLayerSelf(BoosterType selected) override;
    void UpdateBoosterOrderInLayerToDefaultSelf() override;
    int GetBoosterOrderInLayer() const override { return 10000; }
    std::string GetBoosterSortingLayerName() const override { return "Front"; }

private:
    void UpdateTilesToHide(bool hide) { hide ? HideEntities() : UnHideEntities(); }
    void HideEntities();
    void UnHideEntities();
    void OnClickMiddleBackground();

    // With the colours that they had.
    std::vector<std::pair<engine::Handle<engine::SpriteDrawer>, engine::Color>> hiddenRenderers;
};

}  // namespace game
