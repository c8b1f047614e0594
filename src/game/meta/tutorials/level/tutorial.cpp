/*
 * Builds a tutorial step and, when no trigger is given, works out from its first mask what the
 * player must do to go on.
 */
#include "game/meta/tutorials/level/tutorial.h"

namespace game {

// The order of the tests matters: later ones rely on the earlier kinds being ruled out.
static TutorialTrigger DerivedTriggerOf(const TutorialInfo& step) {
    if (step.maskInfos.empty()) return TutorialTrigger::CLICK_CONTINUE;
    const MaskInfo& first = step.maskInfos.front();
    if (MaskAs<MissionMaskInfo>(first)) return TutorialTrigger::CLICK_CONTINUE;
    if (MaskAs<BoosterMaskInfo>(first)) return TutorialTrigger::CLICK_BOOSTER;
    // The kinds left all derive from BoardMaskInfo, so the pointer can't be null. Several cells
    // mean a match, and so does an empty list.
    if (MaskAs<BoardMaskInfo>(first)->maskedTileCoords.size() != 1) return TutorialTrigger::MATCH;
    return step.tutorialAnimInfo ? TutorialTrigger::USE_BOOSTER : TutorialTrigger::CLICK_CONTINUE;
}

TutorialInfo::TutorialInfo(std::string description, TutorialTrigger continueTrigger, TutorialTextPos textPos,
                           std::optional<TutorialAnimInfo> animation, std::vector<MaskInfo> masks)
    : description(std::move(description)),
      maskInfos(std::move(masks)),
      textPos(textPos),
      tutorialAnimInfo(animation),
      continueTrigger(continueTrigger) {}

TutorialInfo::TutorialInfo(std::string description, TutorialTextPos textPos,
                           std::optional<TutorialAnimInfo> animation, std::vector<MaskInfo> masks)
    : TutorialInfo(std::move(description), TutorialTrigger::CLICK_CONTINUE, textPos, animation,
                   std::move(masks)) {
    // Derived in the body because it reads the masks and the animation, which the other
    // constructor has just stored.
    continueTrigger = DerivedTriggerOf(*this);
}

}  // namespace game
