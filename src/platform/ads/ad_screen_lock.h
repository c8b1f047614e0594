#pragma once

#include <string>

namespace platform::promotion {

// What keeps touches from the game while a full-screen ad is on.
class IScreenLock {
public:
    virtual ~IScreenLock() = default;
    virtual void Lock(const std::string& displayMessage) = 0;
    virtual void Unlock() = 0;
};

class DefaultScreenLock final : public IScreenLock {
public:
    void Lock(const std::string& displayMessage) override;
    void Unlock() override;
};

}  // namespace platform::promotion
