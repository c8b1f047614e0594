#pragma once

#include "engine/device/device.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/template_library.h"

#include <memory>
#include <string>
#include <string_view>

namespace platform::consent {

// What the screens of this module share. They stand outside the popup framework, above the lock's cover.
class PopupUtility {
public:
    // `operation` names the caller in the report of a missing scaler.
    static void UpdateUIWithOrientation(engine::Component& root, engine::ScreenOrientation orientation,
                                        std::string_view operation);
    // "portrait" or "landscape"
    static std::string ConvertOrientationToNoDirectionName(engine::ScreenOrientation orientation);
};

// The developer panel may show itself along with these screens.
class ITinkerdeckHandler {
public:
    virtual ~ITinkerdeckHandler() = default;
    virtual void AddTinkerdeckView() = 0;
    virtual void RemoveTinkerdeckView() = 0;
};

// ScreenLock isn't counted, so the steps and screens share one: it opens when the last of them lets go.
using LockShare = std::shared_ptr<const void>;
LockShare ShareScreenLock();

// Lets go of the pictures of what has just been destroyed.
void ReclaimMemory(engine::Scene& scene);

// Reports "OPERATION NAME is null" as an assertion, and ends the operation through its guard.
[[noreturn]] void FailOnMissing(std::string_view operation, std::string_view name);

template <typename T>
T& Need(T* reference, std::string_view operation, std::string_view name) {
    if (!reference) FailOnMissing(operation, name);
    return *reference;
}

engine::SceneObject* CreateFromTemplate(std::string_view name, engine::SceneObject& parent,
                                        engine::Creation creation);

// The component at the top of a template, or the same failure.
template <typename T>
T& CreateScreen(std::string_view name, engine::SceneObject& parent, std::string_view operation,
                engine::Creation creation = engine::Creation::SwitchedOff) {
    engine::SceneObject* const made = CreateFromTemplate(name, parent, creation);
    T* const screen = made ? made->Get<T>() : nullptr;
    if (made && !screen) made->Destroy();
    return Need(screen, operation, "resource");
}

}  // namespace platform::consent
