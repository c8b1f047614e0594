#pragma once

#include "engine/device/phone_service.h"

#include <string>

namespace engine {

// What the libraries of an app keep for it: on Android in files of the app's, on an iPhone in its defaults,
// which have the app's id for a name. A key that holds a value of another type throws.
class SharedPreferences : public PhoneService<SharedPreferences> {
public:
    virtual int GetInt(const std::string& file, const std::string& key, int defaultValue) = 0;
    virtual float GetFloat(const std::string& file, const std::string& key, float defaultValue) = 0;
    virtual std::string GetString(const std::string& file, const std::string& key,
                                  std::string defaultValue) = 0;
};

}  // namespace engine
