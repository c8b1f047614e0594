/*
 * Darkens the page behind a chosen booster and lifts that booster's button above the dark. The
 * static functions act on the mask enabled last, which the shared list of enabled masks supplies,
 * and do nothing or give a default when there is none. Enabling adds a mask to that list and
 * disabling takes it out, so the one before it becomes current again. LevelMaskHandler does the
 * same for the start boosters, but lets several stay lifted.
 */
#include "game/play/masks/mask_handler.h"

#include "engine/scene/drawing/sorting.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/boosters/booster_handler.h"
#include "game/meta/tutorials/level/tutorial_popup.h"

#include <vector>

namespace game {
namespace {

constexpr BoosterType startBoosterTypes[] = {BoosterType::ROCKET, BoosterType::FIRECRACKER, BoosterType::BOMB,
                                             BoosterType::RAINBOW};

// Also the value to which a shuffle returns the mask when it ends.
constexpr float usualDimming = 0.75f;

// In the order in which they came, so that the page's mask is the current one again when a popup has gone.
struct EnabledMasks : foundation::Singleton<EnabledMasks> {
    std::vector<engine::Handle<MaskHandler>> masks;
};

MaskHandler* CurrentMaskHandler() {
    const auto& masks = EnabledMasks::Instance().masks;
    // The handle can be empty if its mask has gone, so callers test the result in either case.
    return masks.empty() ? nullptr : masks.back().Get();
}

}  // namespace

void MaskHandler::WhenEnabled() {
    EnabledMasks::Instance().masks.push_back(this);
    // A mask starts hidden, with no booster chosen, whatever state it was left in.
    ToggleBoosterMaskSelf(BoosterType::NONE, false);
}

void MaskHandler::WhenDisabled() {
    // Masks need not go in the order in which they came, so the whole list is searched. Handles
    // whose mask no longer exists are dropped along the way.
    std::erase_if(EnabledMasks::Instance().masks,
                  [this](const auto& mask) { return !mask || mask.Get() == this; });
}

void MaskHandler::ToggleMask(bool active) {
    if (MaskHandler* const mask = CurrentMaskHandler()) mask->ToggleMaskSelf(active);
}

void MaskHandler::ToggleBoosterMask(BoosterType selected, bool hideEverythingExceptBooster) {
    if (MaskHandler* const mask = CurrentMaskHandler())
        mask->ToggleBoosterMaskSelf(selected, hideEverythingExceptBooster);
}

void MaskHandler::ToggleShuffleMask(bool active) {
    MaskHandler* const mask = CurrentMaskHandler();
    // The mask shows through its children; without them there is nothing to switch or to lift.
    if (!mask || mask->Object().ChildCount() == 0) return;
    mask->ToggleMaskSelf(active);
    // A shuffle lifts the children to another layer and dims less. Its end has to undo both, or
    // the next booster mask would appear with the shuffle's look.
    mask->SetChildrenDrawRootLayer(active ? "Tool" : "Canvas");
    mask->Dim(active ? 0.3f : usualDimming);
}

void MaskHandler::Dim(float opacity) {
    if (Object().ChildCount() == 0) return;
    // Only the first child is taken for the dark image. Its tint is replaced as a whole, so it is
    // always black.
    if (auto* const dimming = Object().Child(0).Get<engine::Image>()) dimming->SetTint({0, 0, 0, opacity});
}

void MaskHandler::UpdateBoosterOrderInLayer(BoosterType selected) {
    if (MaskHandler* const mask = CurrentMaskHandler()) mask->UpdateBoosterOrderInLayerSelf(selected);
}

void MaskHandler::UpdateBoosterOrderInLayerToDefault() {
    if (MaskHandler* const mask = CurrentMaskHandler()) mask->UpdateBoosterOrderInLayerToDefaultSelf();
}

int MaskHandler::GetCurrentBoosterSortingOrder() {
    const MaskHandler* const mask = CurrentMaskHandler();
    // Without a mask the order is 0, and the layer name below is empty.
    return mask ? mask->GetBoosterOrderInLayer() : 0;
}

std::string MaskHandler::GetCurrentBoosterSortingLayerName() {
    const MaskHandler* const mask = CurrentMaskHandler();
    return mask ? mask->GetBoosterSortingLayerName() : "";
}

void MaskHandler::ToggleBoosterMaskSelf(BoosterType selected, bool hideEverything) {
    hideEverythingExceptBooster = hideEverything;
    const bool isTaught = TutorialPopup::IsProcessingTutorial();
    // In a lesson, HAMMER and HORIZONTAL get no mask from here, though their button is still
    // brought into order below. ROCKET in a lesson does get the mask, at 0.05 instead of 0.75.
    const bool leavesItToTutorial =
        isTaught && (selected == BoosterType::HAMMER || selected == BoosterType::HORIZONTAL);
    // The lesson's own curtain is dark enough.
    Dim(isTaught ? 0.05f : usualDimming);
    ToggleMaskSelf(selected != BoosterType::NONE && !leavesItToTutorial);
    UpdateBoosterOrderInLayerSelf(selected);
}

void MaskHandler::ToggleBoosterOrderInLayer(BoosterType type, BoosterType selected) {
    BoosterHandler* const button = BoosterData::GetBoosterButton(type);
    if (!button) return;
    // The chosen button goes to the mask's layer. Any other one returns to its own and also loses
    // its selection mark, so calling this for each type leaves at most one lifted.
    if (type == selected)
        return button->SetSortingOrder(GetBoosterSortingLayerName(), GetBoosterOrderInLayer());
    button->SetSortingOrderToDefault();
    button->SetSelectRoot(false);
}

// Resets the order alone; the selection mark stays as it is.
void MaskHandler::PutBackButton(BoosterType type) {
    if (BoosterHandler* const button = BoosterData::GetBoosterButton(type))
        button->SetSortingOrderToDefault();
}

void MaskHandler::ToggleChildren(bool active) {
    for (engine::SceneObject* child : Object().Children())
        child->SetActive(active);
}

void MaskHandler::SetChildrenDrawRootLayer(const std::string& layerName) {
    for (const engine::SceneObject* child : Object().Children()) {
        if (auto* const drawRoot = child->Get<engine::Canvas>()) drawRoot->SetSortingLayer(layerName);
    }
}

void LevelMaskHandler::UpdateBoosterOrderInLayerSelf(BoosterType selected) {
    // NONE is not among these types, so with it no button changes.
    for (const BoosterType type : startBoosterTypes)
        ToggleBoosterOrderInLayer(type, selected);
}

void LevelMaskHandler::UpdateBoosterOrderInLayerToDefaultSelf() {
    for (const BoosterType type : startBoosterTypes)
        PutBackButton(type);
}

void LevelMaskHandler::ToggleBoosterOrderInLayer(BoosterType type, BoosterType selected) {
    // Only the lifting is passed on, not the putting back, since several start boosters can be
    // chosen together. With ROCKET lifted, choosing BOMB leaves both up, until
    // UpdateBoosterOrderInLayerToDefaultSelf puts them all back.
    if (type == selected) MaskHandler::ToggleBoosterOrderInLayer(type, selected);
}

}  // namespace game
