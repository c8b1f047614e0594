/*
 * Fades the whole screen out and in with a curtain borrowed from the pool. The helper starts the
 * fade in the application's scope, waits for the curtain's sequence, and then gives the curtain
 * back.
 */
#include "game/ui/rewards/fade_out.h"

#include "engine/core/tasks/waits.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/ui/widgets/constants.h"
#include "resources/pool/pool.h"

#include <algorithm>

namespace game {

using namespace engine;
using resources::Pool;

namespace {

constexpr const char* fadeOutItem = "fadeOut";

Task<> ShowPooledFade() {
    const Handle<FadeOut> fadeOut = Pool::GetItem<FadeOut>(fadeOutItem);
    co_await fadeOut->Show();
    // The curtain may have been destroyed while its fade was awaited, and then there is nothing to
    // return.
    if (fadeOut) Pool::Abandon(fadeOut->Object());
}

}  // namespace

Task<> FadeOut::Show() {
    // With the default values this takes 1.5 + 0.2 + 1.5 = 3.2 seconds.
    return Sequence()
        .Append(FadeTo(*curtain, 1, duration))
        .AppendInterval(delay)
        .Append(FadeTo(*curtain, 0, duration))
        .SetTarget(Object())
        .AsTask();
}

void FadeOut::WhenCreated() {
    curtain->SetTint(Constants::Transparent);
}

void FadeOut::Describe(Fields& fields) {
    fields.Add("curtain", curtain).Add("duration", duration).Add("delay", delay);
}

Task<> FadeOutHelper::Show() {
    return WithCancellation(ShowPooledFade(), {}, foundation::ApplicationScope());
}

bool FadeOutHelper::IsShowing() {
    return std::ranges::any_of(Pool::GetUsingItems(fadeOutItem), &SceneObject::IsSwitchedOn);
}

}  // namespace game
