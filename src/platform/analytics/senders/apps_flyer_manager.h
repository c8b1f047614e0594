#pragma once

#include "engine/core/tasks/task_scope.h"
#include "engine/scene/handle.h"
#include "platform/core/handlers.h"
#include "platform/core/module.h"

#include <string>
#include <vector>

namespace engine {
class SceneObject;
}

namespace platform {

struct ConfigurationTable;

// The attribution SDK's module context. The SDK is started only if consent allows it at the start-up, and any
// refusal after that stops it for the rest of the run.
class AppsFlyerManager final : public IModuleContext {
public:
    enum class Tracking { Off, On };

    // For other modules; the manager doesn't read them.
    struct Notes {
        std::string CampaignName = "none";
        std::string PurchaseID;
        std::string PurchaseItem;
    };

    AppsFlyerManager();
    ~AppsFlyerManager() override;

    // None until one has set up the SDK.
    static AppsFlyerManager* Instance();
    static Notes& SharedNotes();
    // Between the SDK's initialisation and its start.
    static Handlers<void()>& OnAfterInitialize();

    // Goes on in the next frame.
    void Initialize() override;
    bool IsInitialized() const { return isInitialized; }
    void TrackingONOFF(Tracking tracking);

    static std::string GetAppId(const ConfigurationTable& table);
    // On the days 1, 2, 3, 7, 14 and 28 after the install.
    static void LogAFRetentionEvent();

private:
    engine::Task<> InitializeNextFrame();
    void InitializeInternal();
    void CreateAppsFlyerObject();

    bool isInitialized = false;
    engine::Handle<engine::SceneObject> appsFlyerObject;
    std::vector<engine::Subscription> subscriptions;
    engine::TaskScope tasks{"the attribution's start"};
};

}  // namespace platform
