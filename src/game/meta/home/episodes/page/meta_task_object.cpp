/*
 * Places and paints the button of the next task. Init takes the position, side, text and cost from
 * the task data, while the price state alone picks the colours and sprites. A change in what the
 * player can afford shows only after Init is called again, since nothing here watches the stars.
 */
#include "game/meta/home/episodes/page/meta_task_object.h"

#include "engine/motion/particle_effect.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "game/meta/home/episodes/episode_data.h"
#include "game/meta/home/episodes/scenery/scenery.h"
#include "game/ui/status/gain/gain_animatable.h"
#include "game/ui/widgets/haptic_helper.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"

namespace game {

using namespace engine;

void MetaTaskObject::Init(const TaskData& task, Price price) {
    const Vec2 scale = Scenery::ObjectScale();
    // Task coordinates are in the scenery's own measure and are stretched with it: at a scale of
    // 0.5, an x of 200 becomes 100.
    Object().SetLocalPosition({scale.x * task.x, scale.y * task.y, 0});
    SetDirection(task);
    textContent->SetText(task.content);
    textCost->SetText(std::to_string(task.cost));
    SetSprite(price);
}

void MetaTaskObject::SetDirection(const TaskData& task) {
    // The content moves 180 to the chosen side of the object's origin, and the text gets its own
    // small offset for each side, so the two must be changed together.
    tsContent->SetLocalPosition({task.isRight ? 180.f : -180.f, 0, 0});
    textContent->Object().SetLocalPosition({task.isRight ? 15.f : -10.f, 6, 0});
}

void MetaTaskObject::SetSprite(Price price) {
    constexpr Color brown{132 / 255.f, 61 / 255.f, 14 / 255.f, 1},
        grey{91 / 255.f, 91 / 255.f, 91 / 255.f, 1};
    // One flag drives the sprites, the text tint and the cost's font material, so that the button
    // can't end up half grey.
    const bool isOpen = price == Price::Affordable;
    imageContentBg->SetSprite(isOpen ? "txtbox_brown_metalayer" : "txtbox_grey_metalayer");
    textContent->SetTint(isOpen ? brown : grey);
    imageIconBg->SetSprite(isOpen ? "bg_star_brown_metalayer" : "bg_star_grey_metalayer");
    imageIcon->SetSprite(isOpen ? "icon_star_metalayer" : "icon_star_grey_metalayer");
    textCost->SetFontMaterial(isOpen ? "Display SDF - Outline-6a3802-bold" : "Display SDF - Outline-000000");
}

SceneObject& MetaTaskObject::GetStarTransform() const {
    // The star icon itself and not the button's root, whose origin lies away from the star.
    return imageIcon->Object();
}

void MetaTaskObject::ArrivedTween() {
    HapticHelper::VibrateLevel2();
    SFXSoundIntervalHelper::Play("star_use");
    // The qualifier is needed: inside the class the plain name finds this method, which hides the
    // free function and takes no argument.
    game::ArrivedTween(Object());
    particle->Play();
}

void MetaTaskObject::Describe(Fields& fields) {
    fields.Add("tsContent", tsContent)
        .Add("imageContentBg", imageContentBg)
        .Add("textContent", textContent)
        .Add("imageIconBg", imageIconBg)
        .Add("imageIcon", imageIcon)
        .Add("textCost", textCost)
        .Add("particle", particle);
}

}  // namespace game
