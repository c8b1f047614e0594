/*
 * Plays one script on a stage laid over the page and tells whether it reached its end.
 * ShowDialogue runs Play as a routine of the object and waits for it to stop; Play leaves its
 * result in hasReachedEnd.
 */
#include "game/meta/tutorials/page/page_tutorial_object.h"

#include "engine/core/tasks/waits.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/fields.h"
#include "engine/scene/handle.h"
#include "engine/scene/layout_rect.h"
#include "foundation/diagnostics/debugger.h"

namespace game::page_tutorial {

using namespace engine;

Task<bool> PageTutorialObject::ShowDialogue(std::string fileName) {
    // As a routine the script ends with the object, which its caller outlives.
    const Handle<PageTutorialObject> self = this;
    const RoutineId script = StartRoutine(Play(std::move(fileName)));
    // The handle is tested first, here and below, since no member may be touched once the object
    // is gone.
    co_await WaitUntil([&] { return !self || !self->IsRunning(script); });
    co_return self && self->hasReachedEnd;
}

Task<> PageTutorialObject::Play(std::string fileName) {
    // Lowered first, so that an earlier success can't count for this play. A script that fails to
    // load or throws leaves it false.
    hasReachedEnd = false;
    try {
        manager.LoadJson(fileName);
        co_await manager.ShowDialogue(*this);
        hasReachedEnd = true;
    } catch (const std::exception& error) {
        foundation::Debugger::Warning(error.what());
    }
}

void PageTutorialObject::AllSkip() {
    if (IsPlaying()) manager.AllSkip();
}

void PageTutorialObject::WhenStarted() {
    canvas->SetSortingLayer("Front");
    canvas->SetSortingOrder(-10000);
    // Anchors at the parent's opposite corners make the rectangle change size with the page.
    Object().Rect()->SetAnchors({0, 0}, {1, 1});
    Object().Rect()->SetPivot({0.5f, 0.5f});
    Object().SetLocalScale(1);
}

void PageTutorialObject::Describe(Fields& fields) {
    fields.Add("canvas", canvas);
}

}  // namespace game::page_tutorial
