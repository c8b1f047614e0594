#pragma once

#include "ui/transition/scene_switcher.h"

namespace tools {

// Opens the editor's page when the scene has changed.
class EditSceneListener final : public ui::IChangeScene {
public:
    void OnChangeSceneUpdate(float) override {}
    void OnChangeSceneComplete() override;
};

}  // namespace tools
