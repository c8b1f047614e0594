/*
 * Fills the panel of a booster with its picture, title and text, switches it on and lets it fall
 * into place; Hide only switches it off.
 */
#include "game/play/boosters/booster_mask_handler.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "game/meta/economy/boosters/booster_data.h"

namespace game {

using namespace engine;

void BoosterMaskHandler::Setup(BoosterType type) {
    boosterImage->SetSprite(BoosterData::GetBoosterSprite(type));
    boosterImage->UseSpriteSize();
    boosterNameImage->SetSprite(BoosterData::GetBoosterTitleSprite(type));
    boosterNameImage->UseSpriteSize();
    description->SetText(BoosterData::GetBoosterDescription(type));
    Object().SetActive(true);

    // An earlier drop that still runs would keep moving the same root, so it is stopped before the
    // start is set. Y then goes from 270 to -50, and OutBack carries it a little past -50 before
    // it settles.
    drop.Kill();
    boosterRoot->SetAnchoredPosition({0, 270});
    drop = MoveAnchored(*boosterRoot, Axis::Y, -50, 0.3).SetEase(Ease::OutBack, 1);
}

void BoosterMaskHandler::Hide() {
    Object().SetActive(false);
}

void BoosterMaskHandler::Describe(Fields& fields) {
    fields.Add("boosterRoot", boosterRoot)
        .Add("boosterImage", boosterImage)
        .Add("boosterNameImage", boosterNameImage)
        .Add("description", description);
}

}  // namespace game
