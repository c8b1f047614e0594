#pragma once

#include "engine/device/app_updates.h"
#include "engine/device/desktop/stand_in.h"

namespace engine {

class Preferences;
class SystemScreens;
struct DeviceFacts;

struct StoreVersion {
    std::string version;
    int versionCode = 0;
};

// The store has the installed version until it is given another. An update that the player takes is the
// installed version from the phone's next start on.
class DesktopAppUpdates final : public AppUpdates, public StandIn {
public:
    DesktopAppUpdates(SystemScreens& screens, Preferences& storage, DeviceFacts& installed);

    Task<AppUpdateReply> GetAppUpdateInfo(CancellationToken token) override;
    Task<> StartUpdate(AppUpdateInfo info, AppUpdateOptions options) override;

    void SetStoreVersion(StoreVersion version) { offered = std::move(version); }

private:
    Task<bool> Offer(AppUpdateType type);

    SystemScreens& screens;
    Preferences& storage;
    const DeviceFacts& installed;
    StoreVersion offered;
};

}  // namespace engine
