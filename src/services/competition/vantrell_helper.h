#pragma once

#include "engine/core/listeners.h"
#include "services/competition/vantrell_helper_impl.h"

namespace services::vantrell {

// The door to the competition client, and the register of its users. Main thread only.
class VantrellHelper {
public:
    using Users = engine::OrderedMap<std::string, std::shared_ptr<const IVantrellUser>>;

    // The program's start calls these before the account's: first each user, then the hook.
    static void SetVantrellUser(std::shared_ptr<const IVantrellUser> user);
    static void SetOstraneCallback();

    // None, and a warning, for a key that nobody has. A user stays for the whole run.
    static const IVantrellUser* GetVantrellUser(const std::string& key);
    // In the order in which they came.
    static const Users& VantrellUsers();

    // Made and started at its first use, for the environment of that moment.
    static VantrellHelperImpl& Instance();
    // When the preferences have changed below it. One that was never used stays unmade.
    static void Reload();
    // After a failed refresh or a sign-in: what was asked for before must be asked for anew. It may come in
    // the middle of a level.
    static engine::Listeners<>& OnReadyAgain();

    // Made once for each installation; "NONE" until the client is first used.
    static std::string DeviceId();
    static void SetDeviceId(const std::string& deviceId);
    static void PrepareDeviceId();
    static std::string CreateDeviceId();
};

}  // namespace services::vantrell
