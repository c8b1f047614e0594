#pragma once

#include "engine/device/phone_service.h"

#include <exception>
#include <string>

namespace engine {

// Tells the makers what went wrong. Each report carries the user id, the keys and the latest lines.
class CrashReports : public PhoneService<CrashReports> {
public:
    virtual void SetUserId(const std::string& id) = 0;
    virtual void SetCustomKey(const std::string& key, const std::string& value) = 0;
    virtual void Log(const std::string& line) = 0;
    // Makes a report of a failure that the game survives.
    virtual void LogException(const std::exception_ptr& error) = 0;
};

}  // namespace engine
