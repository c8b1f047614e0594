#pragma once

#include "engine/core/tasks/task.h"
#include "engine/scene/handle.h"

#include <map>
#include <memory>
#include <mutex>
#include <string>

namespace engine {
class SceneObject;
}

namespace ui {

class IPopupHandler;

// Where popups come from, and where they go when they are closed.
class IPopupMemoryPolicy {
public:
    virtual ~IPopupMemoryPolicy() = default;
    // None when there is no such popup.
    virtual engine::Task<IPopupHandler*> LoadPopup(std::string popupName) = 0;
    // False for one that it did not load.
    virtual bool DestroyPopup(const std::string& popupName) = 0;
};

// Makes each popup from the template of its name. After every few that it has destroyed, it frees the
// pictures that nothing shows any more.
class PopupInstantiatePolicy final : public IPopupMemoryPolicy {
public:
    // Popups stand under an object that outlasts the scenes, or under the scene's PopupParent and end with
    // that.
    enum class Parent { Own, Existing };
    static constexpr int cleanupThreshold = 5;

    explicit PopupInstantiatePolicy(Parent parent = Parent::Own);

    // Templates are read at once, so there is never anything to wait for.
    engine::Task<IPopupHandler*> LoadPopup(std::string popupName) override;
    // From any thread.
    bool DestroyPopup(const std::string& popupName) override;

private:
    class Sweeper;

    engine::SceneObject& PopupParentObject();
    engine::SceneObject* Find(const std::string& popupName);
    engine::SceneObject* Instantiate(const std::string& popupName);

    engine::Handle<engine::SceneObject> popupParent;
    std::mutex lockObject;
    std::map<std::string, engine::Handle<engine::SceneObject>> popupInstances;
    std::shared_ptr<Sweeper> sweeper;
};

// Takes popups from the pool and gives them back.
class PopupPoolPolicy final : public IPopupMemoryPolicy {
public:
    engine::Task<IPopupHandler*> LoadPopup(std::string popupName) override;
    bool DestroyPopup(const std::string& popupName) override;

private:
    std::map<std::string, engine::Handle<engine::SceneObject>> popupInstances;
};

}  // namespace ui
