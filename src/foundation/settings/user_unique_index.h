#pragma once

#include <string>

namespace foundation {

class UserUniqueIndex {
public:
    // A number from 0 to `max` - 1 that is always the same on one device, to place players in groups.
    static int GetUniqueIndex(const std::string& deviceId, int max);
    // The 16 bytes that it is drawn from: the MD5 of the identifier, with "?" for what is not ASCII.
    static std::string HashedVid(const std::string& deviceId);
};

}  // namespace foundation
