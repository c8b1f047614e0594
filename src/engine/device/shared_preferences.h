#pragma once

#include "engine/device/phone_service.h"

#include <string>

namespace engine {

// The files in which Android lets the libraries of an app keep their values. A key that holds a value of
// another type throws.
class SharedPreferences : public PhoneService<SharedPreferences> {
public:
    virtual int GetInt(const std::string& file, const std::string& key, int defaultValue) = 0;
    virtual float GetFloat(const std::string& file, const std::string& key, float defaultValue) = 0;
    virtual std::string GetString(const std::string& file, const std::string& key,
                                  std::string defaultValue) = 0;
};

}  // namespace engine
