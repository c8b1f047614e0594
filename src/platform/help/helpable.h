#pragma once

#include <string>

namespace platform {

// A way for the player to reach support.
class IHelpable {
public:
    virtual ~IHelpable() = default;
    virtual void Initialize() = 0;
    virtual void ShowHelp() = 0;
    virtual void ShowContact() = 0;
    virtual void SetCustomMetaData(const std::string& key, const std::string& value) = 0;
};

}  // namespace platform
