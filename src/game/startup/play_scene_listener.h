#pragma once

#include "ui/transition/scene_switcher.h"

namespace game {

// For a change into a scene that shows no progress of its own.
class PlaySceneListener final : public ui::IChangeScene {
public:
    void OnChangeSceneUpdate(float) override {}
    void OnChangeSceneComplete() override {}
};

}  // namespace game
