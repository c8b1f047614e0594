/*
 * Keeps a loading indicator in step with two panels, in an endless routine that sets it and then
 * waits until it no longer fits.
 */
#include "game/social/team/widgets/troupel_loading.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"

namespace game::troupel {

using namespace engine;

Task<> TroupelLoading::Loading() {
    const auto isLoading = [this] { return !goSolo->IsActive() && !goGroup->IsActive(); };
    for (;;) {
        goLoading->SetActive(isLoading());
        // Compared with the indicator itself, so switching it from elsewhere also wakes the loop.
        co_await WaitUntil([&] { return isLoading() != goLoading->IsSwitchedOn(); });
    }
}

void TroupelLoading::Describe(Fields& fields) {
    fields.Add("goLoading", goLoading).Add("goSolo", goSolo).Add("goGroup", goGroup);
}

}  // namespace game::troupel
