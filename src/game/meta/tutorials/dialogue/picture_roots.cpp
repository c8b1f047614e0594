/*
 * Shows and hides the pictures of a dialogue by switching scene objects on and off, giving them
 * sprites looked up by name and running tweens on them. Init brings a root to its empty or hidden
 * state, and the setters switch its objects on again. The tasks that take a token wrap their tween
 * in OrStop, so a cancelled one can end halfway. The hand and the masks both get their place from
 * PlaceOfSlot, so one slot number means the same horizontal place for both.
 */
#include "game/meta/tutorials/dialogue/picture_roots.h"

#include "engine/core/tasks/waits.h"
#include "engine/graphics/units.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "engine/ui/image.h"
#include "game/meta/tutorials/dialogue/dialogue.h"
#include "resources/cache/sprite_cache_helper.h"

namespace game::dialogue {

using namespace engine;
using resources::SpriteCacheHelper;

// The height is in world units.
static Vec3 PlaceOfSlot(int slot, float height) {
    // Slot 1 gives x = -3.6, slot 4 gives 0 and slot 7 gives 3.6, before the scaling by worldUnit.
    return Vec3{1.2f * static_cast<float>(slot - 1) - 3.6f, height, 0} * worldUnit;
}

// -- the background

void BackgroundRoot::Init() {
    imageBackground->Object().SetActive(false);
    imgaeCurtain->SetTint({0, 0, 0, 0});
}

// The name is taken by value because the task goes on a frame later, when a caller's string might
// be gone.
Task<> BackgroundRoot::LoadImage(std::string spriteName) {
    co_await NextFrame();
    imageBackground->Object().SetActive(true);
    imageBackground->SetSprite(SpriteCacheHelper::Get(spriteName));
}

Task<> BackgroundRoot::ShowBackground(CancellationToken token) {
    co_await TintTo(*imgaeCurtain, {0, 0, 0, 0}, backgroundSeconds).OrStop(token);
}

void BackgroundRoot::Describe(Fields& fields) {
    fields.Add("imageBackground", imageBackground).Add("imgaeCurtain", imgaeCurtain);
}

// -- a character

void CharacterRoot::Init() {
    imageCharacter->Object().SetActive(false);
}

void CharacterRoot::SetCharacter(const std::string& spriteName) {
    imageCharacter->Object().SetActive(true);
    imageCharacter->SetSprite(SpriteCacheHelper::Get(spriteName));
}

Task<> CharacterRoot::ShowCharacter(CancellationToken token) {
    // Whatever scale the last tween left, the growth begins at 0.
    imageCharacter->Object().SetLocalScale(0);
    co_await ScaleTo(imageCharacter->Object(), 1.f, characterSeconds).OrStop(token);
}

// The object stays switched on at scale 0, which is why IsDisabledOrHidden looks at the scale too.
Task<> CharacterRoot::HideCharacter(CancellationToken token) {
    co_await ScaleTo(imageCharacter->Object(), 0.f, characterSeconds).OrStop(token);
}

bool CharacterRoot::IsDisabledOrHidden() const {
    const Vec3 scale = imageCharacter->Object().LocalScale();
    // The squared length spares a square root: 1e-10 stands for a length of 0.00001, which leaves
    // room for rounding.
    return !imageCharacter->Object().IsSwitchedOn() ||
           scale.x * scale.x + scale.y * scale.y + scale.z * scale.z < 1e-10f;
}

std::optional<std::string> CharacterRoot::GetCurrentCharacterName() const {
    return imageCharacter->Shown() ? std::optional(imageCharacter->Shown()->name) : std::nullopt;
}

void CharacterRoot::Describe(Fields& fields) {
    fields.Add("imageCharacter", imageCharacter);
}

// -- the curtain

void CurtainRoot::SetCurtain(bool isOn) {
    imageCurtain->Object().SetActive(isOn);
    spriteCurtain->Object().SetActive(isOn);
}

void CurtainRoot::Describe(Fields& fields) {
    fields.Add("imageCurtain", imageCurtain).Add("spriteCurtain", spriteCurtain);
}

// -- the hand

void HandRoot::Init() {
    imageHand->Object().SetActive(false);
    // The hand's tweens loop endlessly, so they have to be ended by their id.
    Tweens::Kill(TweenID);
}

void HandRoot::SetHand(const std::string& value) {
    constexpr float height = -1;
    // The value must hold at least one number, since front() of an empty list is undefined.
    const std::vector<int> slots = ParseNumbers(value);
    SceneObject& hand = imageHand->Object();
    hand.SetActive(true);
    hand.SetWorldPosition(PlaceOfSlot(slots.front(), height));
    // Its last tapping was stopped anywhere.
    hand.SetLocalScale(1);
    if (slots.size() > 1) {
        // With slots 2, 3 and 5 the hand goes from x = -2.4 to 1.2, and the 3 has no effect.
        MoveWorld(hand, PlaceOfSlot(slots.back(), height), 1).SetLoops(endlessly).SetId(TweenID);
    } else {
        ScaleTo(hand, 0.8f, 0.5).SetLoops(endlessly, LoopType::Yoyo).SetId(TweenID);
    }
}

void HandRoot::Describe(Fields& fields) {
    fields.Add("imageHand", imageHand);
}

// -- masks

void MaskRoot::Init() {
    // The list is emptied before the first mask is destroyed, and a handle whose object is already
    // gone is passed over.
    for (const Handle<SceneObject>& mask : std::exchange(maskObjects, {})) {
        if (mask) mask->Destroy();
    }
}

Task<> MaskRoot::SetMask(std::string path, std::string value) {
    co_await NextFrame();
    TemplateLibrary& templates = GetScene().Assets().templates;
    if (!templates.Contains(path)) throw std::runtime_error("there is no template " + path);
    for (const int slot : ParseNumbers(value)) {
        SceneObject* const mask = templates.Create(path, Object());
        if (!mask) throw std::runtime_error("the template " + path + " can't be read");
        mask->SetWorldPosition(PlaceOfSlot(slot, 0));
        // Each mask is kept as soon as it is made, so Init also removes those made before a throw.
        // A second call adds to the masks already there.
        maskObjects.emplace_back(mask);
    }
}

}  // namespace game::dialogue
