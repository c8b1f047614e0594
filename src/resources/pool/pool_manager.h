#pragma once

#include "engine/core/frame_loop.h"
#include "foundation/core/subject_manager.h"
#include "foundation/scene/singleton_component.h"
#include "resources/pool/pool_event.h"
#include "resources/pool/pool_setting.h"
#include "resources/pool/recycler.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace resources {

// Owns the pools. Use it through Pool, which explains them.
class PoolManager final : public foundation::SingletonComponent<PoolManager> {
public:
    using Progress = std::function<void(int completed, int total)>;

    bool Contains(std::string_view itemName) const;
    bool RegisterPool(std::string_view itemName, std::string_view templateName);
    bool UnregisterPool(std::string_view itemName);

    void WarmUpItem(const std::string& itemName, int count);
    engine::Task<> WarmUpItemAsync(std::string itemName, int count);
    // One more copy, however many there are.
    engine::Task<> WarmUpItemAsyncIndividually(std::string itemName);
    engine::Task<> WarmUpByRecordAsync(std::vector<PoolSetting::WarmUpInfo> infos, Progress progress);

    engine::SceneObject& GetItem(const std::string& itemName, engine::SceneObject* parent);
    engine::Task<engine::SceneObject*> GetItemAsync(std::string itemName, engine::SceneObject* parent);
    void Abandon(engine::SceneObject& object);
    void AbandonImmediate(engine::SceneObject& object);

    std::vector<engine::SceneObject*> GetUsingItems(std::string_view itemName) const;
    int GetPreparedItemCount(std::string_view itemName) const;
    bool IsOccupied(const engine::SceneObject& object) const;

    // Destroys every copy, and keeps the names.
    void ClearPool();
    // And forgets the names.
    void Clear();

    foundation::SubjectManager& Subjects() { return subjects; }
    IPoolRecorder* Recorder() const { return recorder.get(); }
    const PoolSetting& Setting() const { return setting; }
    void SetWarmUpInfos(std::vector<PoolSetting::WarmUpInfo> infos) {
        setting.warmUpInfos = std::move(infos);
    }

    void Init() override;
    void WhenDestroyed() override;

private:
    friend class Recycler;

    struct PoolInfo {
        std::string templateName;
        std::vector<Recycler*> pooledObjects;  // every copy, whatever its state
    };

    // Registers the template of that name, if need be. Throws when there is none.
    PoolInfo& Require(const std::string& itemName);
    // The same in the next frame, when it is not registered yet. Cancelled when the manager goes meanwhile.
    engine::Task<> CheckTemplateAsync(std::string itemName);
    Recycler& Make(PoolInfo& pool, const std::string& itemName, InstantiateReason reason);
    Recycler* Take(engine::SceneObject& object) const;
    void GiveBack(Recycler& recycler);
    void Store(engine::SceneObject& object);
    void Recycle();
    void ClearPooledObjects(PoolInfo& pool);
    void Forget(Recycler& recycler);

    PoolSetting setting;
    foundation::SubjectManager subjects;
    std::unique_ptr<IPoolRecorder> recorder;
    std::map<std::string, PoolInfo, std::less<>> pools;  // by the name in lower case
    std::vector<Recycler*> prepareQueue;                 // none in place of one that was destroyed
    engine::SceneObject* idle = nullptr;                 // holds what nobody uses
    engine::FrameSubscription recycling;
};

}  // namespace resources
