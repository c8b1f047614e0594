#pragma once

#include <string>

namespace platform {

// Where log dumps go, and whose they are. Asked anew each time, for the player may sign in meanwhile.
class IAddressData {
public:
    virtual ~IAddressData() = default;
    virtual std::string GetURL() const = 0;
    virtual std::string GetRepoId() const = 0;
    // The account's user id.
    virtual std::string GetOstraneId() const = 0;
};

}  // namespace platform
