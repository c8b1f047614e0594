#pragma once

#include "engine/core/listeners.h"
#include "engine/core/tasks/task.h"
#include "platform/update/version_suggestion.h"

#include <functional>
#include <memory>
#include <optional>
#include <vector>

namespace platform {

class IStoreVersionGetter {
public:
    virtual ~IStoreVersionGetter() = default;
    virtual engine::Task<foundation::QorviVersion> Get(engine::CancellationToken token) = 0;
};

class IVersionSuggestionsGetter {
public:
    virtual ~IVersionSuggestionsGetter() = default;
    virtual engine::Task<std::vector<VersionSuggestion>> Get(engine::CancellationToken token) = 0;
};

class ISystemUpdatePopupHandler {
public:
    virtual ~ISystemUpdatePopupHandler() = default;
    virtual bool IsAvailable() const = 0;
    // Only when an update is needed.
    virtual engine::Task<> Show() = 0;
};

// The version that is installed.
class LocalVersionGetter final : public IStoreVersionGetter {
public:
    engine::Task<foundation::QorviVersion> Get(engine::CancellationToken token) override;
};

// Decides whether the player should be offered a newer version, and how urgently. Of the server's suggestions
// it takes the most urgent one that is newer than the installed version and that the store really has.
class StoreUpdateChecker {
public:
    static constexpr float DefaultTimeoutSeconds = 3;
    static constexpr const char* TimeoutConfigKey = "StoreupdateTimeoutSeconds";
    using Callback = std::function<void(const std::optional<VersionSuggestion>& suggestion)>;

    // The program installs the three when it starts.
    static void SetStoreVersionGetter(std::shared_ptr<IStoreVersionGetter> getter);
    static void SetVersionSuggestionsGetter(std::shared_ptr<IVersionSuggestionsGetter> getter);
    static void SetSystemUpdatePopupHandler(std::shared_ptr<ISystemUpdatePopupHandler> handler);

    // One check. It waits for as long as the phone is offline; the time-out begins after that.
    static engine::Task<> InitializeAsync();
    // True until a check has completed, and again during the next.
    static bool IsProgressing();
    static std::optional<VersionSuggestion> GetVersionSuggestion();
    static engine::Subscription OnCheckCompleted(Callback handler);
    // The same while a check is awaited; otherwise it is called at once, and never again.
    static engine::Subscription AddCallback(Callback onCheckCompleted);

    static bool IsNeedUpdate();
    // Waits that long at most for a check to complete.
    static engine::Task<bool> IsNeedUpdateAsync(float timeOutSeconds);
    // Disables the update, so it says yes once a run at most.
    static bool IsNeedUpdateOnce();
    // For the rest of the run.
    static void DisableStoreUpdate();
    // The older form of IsNeedUpdateAsync: it waits five seconds.
    static engine::Task<bool> IsStoreUpdated(std::function<void(bool)> result = {});

    static bool IsAvailableSystemUpdatePopup();
    static void ShowSystemUpdatePopup();
};

}  // namespace platform
