#pragma once

#include "engine/core/secret.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

// One social network's sign-in. A bridge remembers its last one, so that the next completes at once. One
// sign-in at a time; main thread only.
class LoginBridge {
public:
    // The numbers are stored on devices, and the names are sent.
    enum class TYPE { NONE, FACEBOOK, APPLE, GOOGLE };
    friend constexpr std::string_view EnumNames(TYPE) { return "NONE, FACEBOOK, APPLE, GOOGLE"; }

    using LoginCallback = std::function<void(bool success)>;
    using FriendsCallback = std::function<void(std::vector<std::string>)>;

    explicit LoginBridge(std::string bridgeName) : bridgeName(std::move(bridgeName)) {}
    virtual ~LoginBridge() = default;

    const std::string& BridgeName() const { return bridgeName; }
    void SetCustomBridgeName(std::string name) { bridgeName = std::move(name); }

    virtual bool IsReady() const = 0;
    virtual bool IsCurrentPlatformSupported() const = 0;
    virtual TYPE Type() const = 0;
    // The social id of the stored sign-in.
    virtual std::optional<std::string> UniqueId() = 0;

    // Calls back once, perhaps before it returns.
    virtual void Login(LoginCallback callback) = 0;
    virtual void Logout() = 0;
    // Forgets the stored sign-in, and leaves the network's own.
    virtual void Reset() = 0;

    virtual std::string GetDisplayName() const { return "Unknown"; }
    virtual void GetFriends(FriendsCallback callback) {
        if (callback) callback({});
    }
    // What the network gave at that sign-in, as a proof for others of whose social id it is.
    virtual engine::Secret GetAccessToken() const { return {}; }

private:
    std::string bridgeName;
};

}  // namespace platform
