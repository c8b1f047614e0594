/*
 * Supplies popups by name, either made from templates or borrowed from the pool, and takes them
 * back by name. Both policies keep a map of handles, so a name whose object is still alive gives
 * that object again, and a destroy takes the entry out before it lets the object go. The template
 * policy changes its map under a lock on the calling thread and leaves the destroying to a shared
 * Sweeper on the main thread, which also frees unused sprites from time to time. New objects are
 * handed out switched off.
 */
#include "ui/popup/popup_memory_policy.h"

#include "engine/core/stack_trace.h"
#include "engine/core/tasks/task_scope.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/debugger.h"
#include "platform/tasks/task_manager.h"
#include "resources/pool/pool.h"
#include "ui/popup/popup_manager.h"

#include <fmt/format.h>

namespace ui {

using namespace engine;
using foundation::Debugger;

// What happens on the main thread, perhaps after the policy has gone.
class PopupInstantiatePolicy::Sweeper {
public:
    void Destroy(const Handle<SceneObject>& popup) {
        // The popup may have gone with its scene between the request and this call. It then
        // doesn't count towards the threshold.
        if (!popup) return;
        // Taken before Destroy, while the popup can still be asked for its scene.
        SceneObject& root = popup->GetScene().Root();
        popup->Destroy();
        // With a threshold of 5, the first four destroys return here and the fifth sets the count
        // back to 0 and goes on to the clean-up.
        if (++destroyedPopupCount < cleanupThreshold) return;
        destroyedPopupCount = 0;
        // A clean-up that is still waiting will cover these popups as well, so no second one is
        // started.
        const bool isClearingResource = cleanup.RunningCount() > 0;
        if (!isClearingResource) cleanup.Run(CleanupResourcesAsync(root));
    }

private:
    // Looking through all sprites takes time, so it waits until the close is over and the frame is drawn.
    static Task<> CleanupResourcesAsync(Handle<SceneObject> root) {
        co_await Delay(0.2);
        FrameLoop::Current().AtFrameEnd([root] {
            // The scene may have ended during the delay, which empties the handle.
            if (root) root->GetScene().Assets().sprites.UnloadUnused();
        });
    }

    int destroyedPopupCount = 0;
    TaskScope cleanup{"popup clean-up"};
};

PopupInstantiatePolicy::PopupInstantiatePolicy(Parent parent) : sweeper(std::make_shared<Sweeper>()) {
    if (parent == Parent::Existing) {
        if (const auto* const found = Scene::Current().Root().GetBelow<PopupParent>())
            popupParent = found->Object();
    }
    // Called for its effect: the parent is made now if none was found, or if an own one was asked
    // for.
    PopupParentObject();
}

// Its own also where the scene has none, or has gone.
SceneObject& PopupInstantiatePolicy::PopupParentObject() {
    if (!popupParent) {
        popupParent = Scene::Current().Root().AddChild("Popup Parent");
        popupParent->Add<LayoutRect>().Fill();
    }
    return *popupParent;
}

SceneObject* PopupInstantiatePolicy::Find(const std::string& popupName) {
    // DestroyPopup may change the map from another thread. An entry whose object has been
    // destroyed gives null here, so LoadPopup makes a new one.
    const std::lock_guard lock(lockObject);
    const auto found = popupInstances.find(popupName);
    return found == popupInstances.end() ? nullptr : found->second.Get();
}

SceneObject* PopupInstantiatePolicy::Instantiate(const std::string& popupName) {
    SceneObject& parent = PopupParentObject();
    TemplateLibrary& templates = parent.GetScene().Assets().templates;
    SceneObject* const made = templates.Create(popupName, parent, Creation::SwitchedOff);
    if (!made) {
        Debugger::Warning(popupName +
                          (templates.Contains(popupName) ? " is not a scene object" : ": req.asset == null"));
        return nullptr;
    }
    if (!made->Get<IPopupHandler>())
        Debugger::Warning(popupName + " not have component: " + NameOf(typeid(IPopupHandler)));
    const std::lock_guard lock(lockObject);
    // Assigns over an old entry too: a plain insert would keep the empty handle of a popup that
    // was destroyed elsewhere.
    popupInstances.insert_or_assign(popupName, made);
    return made;
}

Task<IPopupHandler*> PopupInstantiatePolicy::LoadPopup(std::string popupName) {
    SceneObject* object = Find(popupName);
    if (!object) object = Instantiate(popupName);
    co_return object ? object->Get<IPopupHandler>() : nullptr;
}

bool PopupInstantiatePolicy::DestroyPopup(const std::string& popupName) {
    if (popupName.empty()) return false;
    std::unique_lock lock(lockObject);
    // Finding and removing are one step under the lock, so of two calls for the same name only one
    // gets the popup and the other returns false.
    const auto entry = popupInstances.extract(popupName);
    // Released early, so that neither the logging nor the work handed to the main thread runs
    // under the lock.
    lock.unlock();
    if (!entry) {
        Debugger::Warning("Pellory.DestroyPopup popup is null : " + popupName);
        return false;
    }
    try {
        // The lambda shares the sweeper and owns the popup's handle, so it needs nothing of the
        // policy when it runs. True says only that the work was handed over.
        platform::TaskManager::ExecuteOnMainThread(
            [sweeper = sweeper, popup = entry.mapped()] { sweeper->Destroy(popup); });
        return true;
    } catch (const std::exception& error) {
        Debugger::Error(
            fmt::format("Pellory.DestroyPopup Failed destroy popup : {} : {}", popupName, error.what()));
        return false;
    }
}

Task<IPopupHandler*> PopupPoolPolicy::LoadPopup(std::string popupName) {
    // Checked before the map is touched, so an unknown name leaves no empty entry behind.
    if (!resources::Pool::Contains(popupName) && !Scene::Current().Assets().templates.Contains(popupName))
        co_return nullptr;
    Handle<SceneObject>& object = popupInstances[popupName];
    // Empty for a new name, and also when the object from an earlier load has been destroyed.
    if (!object) {
        object = resources::Pool::GetItem(popupName);
        // The pool hands it out switched on, and the manager opens no popup that is.
        object->SetActive(false);
    }
    co_return object->Get<IPopupHandler>();
}

bool PopupPoolPolicy::DestroyPopup(const std::string& popupName) {
    const auto entry = popupInstances.extract(popupName);
    if (!entry) return false;
    // An object that was destroyed elsewhere can't go back to the pool. The result is still true,
    // which lets the caller take the name out of its registry.
    if (entry.mapped()) resources::Pool::AbandonImmediate(*entry.mapped());
    return true;
}

}  // namespace ui
