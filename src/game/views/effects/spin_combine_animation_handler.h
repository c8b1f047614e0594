#pragma once

#include "engine/core/tasks/task.h"
#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"

#include <array>

namespace board {
class EntityView;
}

namespace game {

// Two special pieces whirl around each other until they are one. The template's animation moves the slots
// that hold them.
class SpinCombineAnimationHandler final : public engine::Component {
public:
    // The pieces' own views take part.
    void Setup(board::EntityView& first, board::EntityView& second);
    // Ends when the whirl is over, the views are back and this is in its pool.
    engine::Task<> DestroyAsync();

    void Describe(engine::Fields& fields) override;

private:
    struct Guest {
        engine::Handle<engine::SceneObject> view, home;
    };
    Guest Take(board::EntityView& view, engine::SceneObject& slot);

    engine::SceneObject* item1 = nullptr;
    engine::SceneObject* item2 = nullptr;
    std::array<Guest, 2> guests;
};

}  // namespace game
