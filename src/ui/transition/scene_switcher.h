#pragma once

#include "engine/core/tasks/task.h"

#include <memory>
#include <string>

namespace ui {

class IChangeScene {
public:
    virtual ~IChangeScene() = default;
    // Every frame while the new scene loads, from 0 to 1.
    virtual void OnChangeSceneUpdate(float progress) = 0;
    // A frame after the old scene has gone.
    virtual void OnChangeSceneComplete() = 0;
};

class SceneSwitcher {
public:
    // Loads a scene in the background, lets it in when the listener has been shown all of the progress, which
    // takes two seconds, and unloads the one that was active. It goes on when its caller ends with that one.
    // Fails when there is no such scene; the old one stays then.
    static engine::Task<> Change(std::string sceneName, std::shared_ptr<IChangeScene> listener);
};

}  // namespace ui
