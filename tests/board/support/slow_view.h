#pragma once

#include "board/model/controller/instant_view.h"
#include "engine/core/tasks/completion_source.h"

#include <stdexcept>

namespace board {

// A view whose falls, hits and destructions last until the test ends them, well or not.
class SlowView : public InstantView {
public:
    // Ends everything that is being shown.
    void Finish() { std::exchange(showing, {}).SetResult(true); }
    void Fail() {
        std::exchange(showing, {})
            .SetError(std::make_exception_ptr(std::runtime_error("the animation broke")));
    }
    // From now on nothing takes time.
    void BeInstant() {
        isInstant = true;
        Finish();
    }

    engine::Task<> OnMove(Tile&, Tile&) override { return Show(); }
    engine::Task<> OnHitEntity(Tile&, Entity&, HitType) override { return Show(); }
    engine::Task<> OnDestroyEntity(Tile&, Entity&, Ignored) override { return Show(); }

private:
    engine::Task<> Show() {
        if (isInstant) co_return;
        const engine::CompletionSource<bool> source = showing;
        co_await source.Completion();
    }

    engine::CompletionSource<bool> showing;
    bool isInstant = false;
};

}  // namespace board
