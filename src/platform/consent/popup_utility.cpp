/*
 * Gives the consent screens their common footing: a reference size by orientation, a shared screen
 * lock, creation from templates, and one way to fail. CreateFromTemplate makes the object,
 * CreateScreen looks up its component, and whatever is missing there ends in FailOnMissing, whose
 * exception the caller's guard has to catch.
 */
#include "platform/consent/popup_utility.h"

#include "engine/core/enum_names.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas_scaler.h"
#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/tasks/task_manager.h"
#include "ui/lock/screen_lock.h"

#include <stdexcept>

namespace platform::consent {

namespace {

using engine::ScreenOrientation;

// Holds the lock weakly, so that this singleton doesn't keep the screen locked by itself.
struct SharedLock : foundation::Singleton<SharedLock> {
    std::weak_ptr<const void> held;
};

}  // namespace

void PopupUtility::UpdateUIWithOrientation(engine::Component& root, ScreenOrientation orientation,
                                           std::string_view operation) {
    constexpr engine::Vec2 upright{640, 1136}, onItsSide{1136, 640};
    Need(root.Object().Get<engine::CanvasScaler>(), operation, "scaler")
        .SetReferenceResolution(IsLandscape(orientation) ? onItsSide : upright);
}

std::string PopupUtility::ConvertOrientationToNoDirectionName(ScreenOrientation orientation) {
    if (IsLandscape(orientation)) return "landscape";
    foundation::Assertion::Check(
        orientation == ScreenOrientation::Portrait || orientation == ScreenOrientation::PortraitUpsideDown,
        "AccountDeletionBehaviour.ConvertOrientationToNoDirectionName invalid orientation: " +
            engine::EnumName(orientation));
    return "portrait";
}

LockShare ShareScreenLock() {
    std::weak_ptr<const void>& held = SharedLock::Instance().held;
    LockShare share = held.lock();
    // The local share is set first and owns the new lock; the weak pointer alone would lose it at
    // once. A second caller finds it through lock(): with two shares out, letting go of one leaves
    // the screen locked.
    if (!share) held = share = std::make_shared<ui::ScreenLock>();
    // Someone outside the module may have opened it meanwhile.
    if (!ui::ScreenLock::IsLock()) ui::ScreenLock::Lock();
    return share;
}

// What was destroyed holds its sprites until the frame ends.
void ReclaimMemory(engine::Scene& scene) {
    TaskManager::DoNextFrame([&sprites = scene.Assets().sprites] { sprites.UnloadUnused(); }, 2);
}

void FailOnMissing(std::string_view operation, std::string_view name) {
    foundation::Assertion::Check(false, std::string(operation).append(" ").append(name).append(" is null"));
    // Need dereferences its pointer after this call, so it must not return even where the
    // assertion does.
    throw std::runtime_error(std::string("it can't go on without ").append(name));
}

engine::SceneObject* CreateFromTemplate(std::string_view name, engine::SceneObject& parent,
                                        engine::Creation creation) {
    return parent.GetScene().Assets().templates.Create(name, parent, creation);
}

}  // namespace platform::consent
