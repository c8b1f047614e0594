#pragma once

#include "engine/device/desktop/services/sdk_journal.h"
#include "engine/device/desktop/stand_in.h"
#include "engine/device/mobile_sdk.h"

#include <mutex>
#include <vector>

namespace engine {

class Preferences;

class DesktopMobileSdk final : public MobileSdk, public StandIn {
public:
    Task<DependencyStatus> CheckAndFixDependencies() override;
    const SdkApp& DefaultApp() override;
    void DisposeDefaultApp() override { Accept("DisposeDefaultApp"); }

    // What the check finds, and how long it takes.
    DependencyStatus status = DependencyStatus::Available;
    double checkSeconds = 0;

private:
    SdkApp app{"storage.backend.test"};
};

// Sends nothing anywhere: it keeps what it was told, for tests and the gallery.
class DesktopSdkAnalytics final : public SdkAnalytics, public StandIn {
public:
    explicit DesktopSdkAnalytics(Preferences& storage) : storage(storage) {}

    void SetCollectionEnabled(bool enabled) override;
    void SetConsent(const std::map<ConsentType, ConsentStatus>& modes) override;
    void SetUserId(const std::string& id) override;
    void SetUserProperty(const std::string& key, const std::string& value) override;
    void LogEvent(const std::string& name, const SdkParameters& parameters) override;
    Task<std::string> GetInstanceId() override;

    bool isCollecting = true;
    std::map<ConsentType, ConsentStatus> consent;
    std::string userId;
    std::map<std::string, std::string> userProperties;
    // Events and properties, while it is collecting.
    SdkJournal journal;

private:
    Preferences& storage;
};

// Its first token waits for a network.
class DesktopSdkMessaging final : public SdkMessaging, public StandIn {
public:
    explicit DesktopSdkMessaging(Preferences& storage) : storage(storage) {}

    Subscription OnToken(std::function<void(const std::string&)> listener) override;
    Subscription OnMessage(std::function<void(const PushMessage&)> listener) override;
    void SetTokenRegistrationOnInit(bool enabled) override;
    Task<std::string> GetToken() override;

    // As the push service does; from any thread.
    void Deliver(const PushMessage& message);
    // The old token ends, and the listeners hear of the new one.
    void RenewToken();

private:
    Task<> AnnounceToken();
    Task<> DeliverWaiting();

    Preferences& storage;
    Listeners<const std::string&> tokenListeners;
    Listeners<const PushMessage&> messageListeners;
    std::mutex mutex;
    std::vector<PushMessage> waiting;
    Task<> announcing, delivering;
};

class DesktopSdkAuth final : public SdkAuth, public StandIn {
public:
    explicit DesktopSdkAuth(Preferences& storage) : storage(storage) {}

    std::optional<std::string> CurrentUser() override;
    Task<> SignInAnonymously() override;

private:
    Preferences& storage;
};

}  // namespace engine
