#pragma once

#include "engine/scene/component.h"
#include "game/board/match/booster_type.h"

#include <string>

namespace game {

// Dims a screen and lifts a booster's button above the dimming. Its children are the mask's parts, the
// dimming image first. The static operations mean the mask that was enabled last among those that still are,
// and do nothing without one.
class MaskHandler : public engine::Component {
public:
    static void ToggleMask(bool active);
    // NONE takes the mask away. With `hideEverythingExceptBooster` a tap beside the board keeps the booster.
    static void ToggleBoosterMask(BoosterType selected, bool hideEverythingExceptBooster = false);
    // Lighter, and over the board too.
    static void ToggleShuffleMask(bool active);
    static void UpdateBoosterOrderInLayer(BoosterType selected);
    static void UpdateBoosterOrderInLayerToDefault();
    // Where a lifted button stands.
    static int GetCurrentBoosterSortingOrder();
    static std::string GetCurrentBoosterSortingLayerName();

    void WhenEnabled() override;
    void WhenDisabled() override;

protected:
    virtual void ToggleMaskSelf(bool active) { ToggleChildren(active); }
    virtual void UpdateBoosterOrderInLayerSelf(BoosterType selected) = 0;
    virtual void UpdateBoosterOrderInLayerToDefaultSelf() = 0;
    virtual void ToggleBoosterOrderInLayer(BoosterType type, BoosterType selected);
    virtual int GetBoosterOrderInLayer() const = 0;
    virtual std::string GetBoosterSortingLayerName() const = 0;

    static void PutBackButton(BoosterType type);

    bool hideEverythingExceptBooster = false;

private:
    void ToggleBoosterMaskSelf(BoosterType selected, bool hideEverything);
    void ToggleChildren(bool active);
    void Dim(float opacity);
    void SetChildrenDrawRootLayer(const std::string& layerName);
};

// For a screen with the buttons of the start boosters.
class LevelMaskHandler final : public MaskHandler {
protected:
    void UpdateBoosterOrderInLayerSelf(BoosterType selected) override;
    void UpdateBoosterOrderInLayerToDefaultSelf() override;
    // Several may be lifted at once.
    void ToggleBoosterOrderInLayer(BoosterType type, BoosterType selected) override;
    int GetBoosterOrderInLayer() const override { return 4990; }
    std::string GetBoosterSortingLayerName() const override { return "Front"; }
};

}  // namespace game
