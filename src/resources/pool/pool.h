#pragma once

#include "resources/pool/pool_manager.h"

namespace resources {

// Short-lived scene objects (effects, board pieces, list rows, toasts) come from here and go back here, so
// that play makes no new ones. An item is a template of the scene, known by its name; letter case makes no
// difference.
//
//     EntityView* view = Pool::GetItem<EntityView>("CustomNormalPiece", &tile.Object());
//     Pool::Abandon(view->Object());
//
// An object that was given back is switched off and every handle to it is empty; its components keep their
// fields for the next use. It is handed out again after the pools' pass of the next frame, or at once after
// AbandonImmediate. Giving it back twice does no harm.
//
// GetItem and WarmUpItem throw when there is no such template.
class Pool {
public:
    enum class ClearFlag { None, DontClear };
    static inline ClearFlag clearFlag = ClearFlag::None;

    static bool Contains(std::string_view itemName) { return Manager().Contains(itemName); }
    // Gives a template another name as well. False when the name is taken.
    static bool RegisterPool(std::string_view itemName, std::string_view templateName) {
        return Manager().RegisterPool(itemName, templateName);
    }
    static bool UnregisterPool(std::string_view itemName) { return Manager().UnregisterPool(itemName); }

    // Without a parent it stands in the scene itself.
    static engine::SceneObject& GetItem(const std::string& itemName, engine::SceneObject* parent = nullptr) {
        return Manager().GetItem(itemName, parent);
    }
    // None when the item has no such component.
    template <typename T>
    static T* GetItem(const std::string& itemName, engine::SceneObject* parent = nullptr) {
        return GetItem(itemName, parent).template Get<T>();
    }

    // An item that is not registered yet takes a frame. Cancelled when the parent goes meanwhile.
    static engine::Task<engine::SceneObject*> GetItemAsync(std::string itemName,
                                                           engine::SceneObject* parent = nullptr) {
        return Manager().GetItemAsync(std::move(itemName), parent);
    }
    template <typename T>
    static engine::Task<T*> GetItemAsync(std::string itemName, engine::SceneObject* parent = nullptr) {
        const engine::SceneObject* object = co_await GetItemAsync(std::move(itemName), parent);
        co_return object->Get<T>();
    }

    static void Abandon(engine::SceneObject& object) { Manager().Abandon(object); }
    static void AbandonImmediate(engine::SceneObject& object) { Manager().AbandonImmediate(object); }

    // Copies made ahead: as many as are missing to that count.
    static void WarmUpItem(const std::string& itemName, int count) { Manager().WarmUpItem(itemName, count); }
    // So many more of each, over as many frames as it takes.
    static engine::Task<> WarmUpByRecordAsync(std::vector<PoolSetting::WarmUpInfo> infos,
                                              PoolManager::Progress progress = {}) {
        return Manager().WarmUpByRecordAsync(std::move(infos), std::move(progress));
    }
    static const std::vector<PoolSetting::WarmUpInfo>& GetWarmUpInfosFromSetting() {
        return Manager().Setting().warmUpInfos;
    }
    // For tools. It holds for this run: a running game cannot write its tables.
    static void SetWarmUpInfosEditorOnly(std::vector<PoolSetting::WarmUpInfo> infos) {
        Manager().SetWarmUpInfos(std::move(infos));
    }

    // What is not idle, of one item or of all.
    static std::vector<engine::SceneObject*> GetUsingItems(std::string_view itemName = {}) {
        return Manager().GetUsingItems(itemName);
    }
    template <typename T>
    static std::vector<engine::SceneObject*> GetUsingItems(std::string_view itemName = {}) {
        auto items = GetUsingItems(itemName);
        std::erase_if(items, [](const engine::SceneObject* object) { return !object->Get<T>(); });
        return items;
    }
    static bool IsOccupied(const engine::SceneObject& object) { return Manager().IsOccupied(object); }
    static int GetPreparedItemCount(std::string_view itemName) {
        return Manager().GetPreparedItemCount(itemName);
    }

    // Destroys all copies, in use or not; Clear also forgets the names. Neither does anything while the clear
    // flag says so, unless forced.
    static void Clear(bool force = false) {
        if (force || clearFlag != ClearFlag::DontClear) Manager().Clear();
    }
    static void ClearPool(bool force = false) {
        if (force || clearFlag != ClearFlag::DontClear) Manager().ClearPool();
    }

    static IPoolRecorder* GetRecorder() { return Manager().Recorder(); }

private:
    static PoolManager& Manager() { return PoolManager::Instance(); }
};

using QJPool = Pool;

}  // namespace resources
