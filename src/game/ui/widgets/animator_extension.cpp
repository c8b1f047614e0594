/*
 * Suspends a coroutine for the length of an animator's state, or along a chain of states until its
 * last one has had its time.
 */
#include "game/ui/widgets/animator_extension.h"

#include "engine/core/frame_loop.h"
#include "engine/motion/animator.h"

namespace game {

using namespace engine;

Task<> AnimatorExtension::WaitForCurrentClip(const Animator& animator) {
    if (animator.State()) co_await Delay(animator.State()->length);
}

Task<> AnimatorExtension::WaitUntilIdleClip(Animator& animator) {
    // The animator may go away between two frames, so the handle is tested before the reference is
    // used again.
    const Handle<Animator> stillThere = &animator;
    while (stillThere && animator.State() && !animator.State()->loops && !animator.State()->next.empty())
        co_await NextFrame();
    if (stillThere) co_await WaitForCurrentClip(animator);
}

}  // namespace game
