/*
 * Fills a transition screen with its pictures and a moving text. Show stretches the screen, asks
 * the subclass through GetSpriteNames for the pictures of the level, puts them into the slots and
 * starts the text. Close ends that text, which otherwise loops forever, so it belongs before the
 * screen is given back. The subclasses with tables choose a row by level.
 */
#include "game/ui/pages/transition_handler.h"

#include "engine/motion/tween.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/debugger.h"
#include "game/views/glintberry.h"

namespace game {

using namespace engine;

void TransitionHandler::Show(int level) {
    Init();
    SetImage(GetSpriteNames(level));
    if (textLoading) ShowTextAnimation(*textLoading);
}

void TransitionHandler::Close() {
    Tweens::Kill(TextAnimationKey);
}

void TransitionHandler::Init() {
    Object().ResetPlace();
    if (Object().Rect()) Object().Rect()->Fill();
}

void TransitionHandler::SetImage(const SpriteNames& spriteNames) {
    // With three names and four images the last image keeps its picture. With four names and three
    // images the first three are set, and the fourth is reported.
    for (size_t slot = 0; slot < spriteNames.size(); ++slot) {
        if (slot == images.size())
            return foundation::Debugger::Error(Object().Name() + " has no image for " + spriteNames[slot]);
        images[slot]->SetSprite(spriteNames[slot]);
        images[slot]->UseSpriteSize();
    }
}

void TransitionHandler::ShowTextAnimation(TextLabel& text) {
    Sequence dots;
    // Each step holds its text for half a second, so a round takes two. The callbacks keep a
    // reference to the label, which must outlive them.
    for (const char* step : {"Loading", "Loading.", "Loading..", "Loading..."})
        dots.AppendCallback([&text, step] { text.SetText(step); }).AppendInterval(0.5);
    dots.SetLoops(endlessly).SetId(TextAnimationKey).SetTarget(text.Object());
}

void TransitionHandler::Describe(Fields& fields) {
    fields.Add("images", images).Add("textLoading", textLoading);
}

TransitionHandler::SpriteNames TransitionByLevel::GetSpriteNames(int level) {
    // In the booster's table level 3 gets its own row, and prevIndex stays as it was. Level 20 has
    // none, so one of the keys 1 to 6 is drawn and remembered for the next draw.
    if (rows.contains(level)) return rows.at(level);
    std::vector<int> levels;
    for (const auto& row : rows)
        levels.push_back(row.first);
    prevIndex = Glintberry::GetRandomValue(std::move(levels), prevIndex).value_or(prevIndex);
    return rows.at(prevIndex);
}

TransitionBooster::TransitionBooster()
    : TransitionByLevel({
          {1, {"title_firecracker", "img_blcok6", "img_firecracker_transition"}},
          {2, {"title_bomb", "img_blcok8", "img_bomb_transition"}},
          {3, {"title_rocket", "img_blcok5", "img_rocket_transition"}},
          {4, {"title_firecracker", "img_blcok6", "img_firecracker_transition"}},
          {5, {"title_lollipopcandy", "img_blcok9", "img_lollipopcandy_transition"}},
          {6, {"title_rocket", "img_blcok5", "img_rocket_transition"}},
      }) {}

// Four names in a row need four images in the template, one more than the booster's rows.
TransitionCombine::TransitionCombine()
    : TransitionByLevel({
          {8,
           {"title_doublefirecracker", "img_firecracker_transition_booster",
            "img_firecracker_transition_booster", "img_doublefirecracker"}},
          {9,
           {"title_shootingbomb", "img_firecracker_transition_booster", "img_bomb_transition_booster",
            "img_shootingbomb"}},
          {10,
           {"title_rainbowlollipop", "img_rainbow_r_transition_booster", "img_rainbow_p_transition_booster",
            "img_rainbowlollipop"}},
          {11,
           {"title_giantbomb", "img_bomb_transition_booster", "img_bomb_transition_booster",
            "img_giantbomb"}},
      }) {}

}  // namespace game
