/*
 * Covers the screen while pages change and uncovers it again. On creation the component makes
 * itself known to PageChanger. TransitionOut by page name then switches the canvas on, notes the
 * time and brings up the splash or a screen from the pool, and TransitionIn waits for the rest of
 * the minimum time before TakeDown clears it all. The noted time links the two halves, and
 * EditPage passes through both without a cover.
 */
#include "game/ui/pages/custom_transition.h"

#include "engine/core/frame_loop.h"
#include "engine/core/random.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/guard.h"
#include "game/board/progress/player_info.h"
#include "game/board/setup/automated_run.h"
#include "game/ui/pages/page_changer.h"
#include "game/ui/pages/transition_handler.h"
#include "resources/pool/pool.h"

namespace game {

using namespace engine;

namespace {

// Before the first levels it shows what they introduce.
const char* ChooseTransitionScreen(const std::string& pageName, int level) {
    constexpr const char* booster = "TransitionBooster";
    constexpr const char* rockets = "TransitionTripleRocket";
    constexpr const char* combine = "TransitionCombine";
    // The ranges follow the tables of the screens: the booster has rows for 1 to 6, the
    // combination for 8 to 11, and 7 between them goes to the rockets.
    if (pageName == "PlayPage" && level >= 1 && level <= 11)
        return level < 7 ? booster : level == 7 ? rockets : combine;
    if (Random::Shared().Next(0, 2) == 0) return booster;
    return Random::Shared().Next(0, 4) == 0 ? rockets : combine;
}

}  // namespace

void CustomTransition::WhenCreated() {
    PageChanger::AddTransition(Key, *this);
}

void CustomTransition::TransitionOut(const std::string& pageName) {
    if (pageName == "EditPage") return;
    transitionStartTime = FrameLoop::Current().Time();
    fadeCanvas->Object().SetActive(true);
    if (splash) return splash->Show(-1);
    // A screen that is still held is kept, so two calls in a row take one item from the pool.
    if (!currTransition)
        foundation::Guard("CustomTransition.SetTransition", [&] { SetTransition(pageName); });
}

void CustomTransition::SetTransition(const std::string& pageName) {
    const int level = PlayerInfo::HighestClearedLevelIndex() + 1;
    imageBackground->SetSprite(spriteBackgrounds.at(0));
    currTransition =
        resources::Pool::GetItem<TransitionHandler>(ChooseTransitionScreen(pageName, level), &Object());
    if (currTransition) currTransition->Show(level);
}

Task<> CustomTransition::TransitionIn(ui::IPageHandler& entering) {
    if (entering.GetName() == "EditPage") co_return;
    // This object may be destroyed during the wait, so a handle is asked before its members are
    // used again.
    const Handle<CustomTransition> stillThere = this;
    co_await DelayMinTime();
    if (stillThere) TakeDown();
}

Task<> CustomTransition::DelayMinTime() const {
    if (AutomatedRun::Instance().isSolverActive) co_return;
    // Put up at 10.0 and asked at 10.4, it waits for 0.6 more. Asked at 11.3 the rest is -0.3, and
    // it goes on at once.
    const double left = transitionStartTime + MinTime - FrameLoop::Current().Time();
    if (left > 0) co_await Delay(left);
}

void CustomTransition::TakeDown() {
    fadeCanvas->Object().SetActive(false);
    if (splash) DestroySplash();
    if (!currTransition) return;
    currTransition->Close();
    resources::Pool::AbandonImmediate(std::exchange(currTransition, nullptr)->Object());
}

void CustomTransition::DestroySplash() {
    std::exchange(splash, nullptr)->Object().Destroy();
}

void CustomTransition::Describe(Fields& fields) {
    fields.Add("fadeCanvas", fadeCanvas)
        .Add("imageBackground", imageBackground)
        .Add("spriteBackgrounds", spriteBackgrounds)
        .Add("splash", splash);
}

}  // namespace game
