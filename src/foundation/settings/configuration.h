#pragma once

#include "engine/core/tasks/task.h"

#include <string>

namespace foundation {

// The build's settings: switches and numbers by key, read from the asset "qorvimodule.configuration" on first
// use. T is bool, int, float or std::string. What is set here lasts until the program ends.
class Configuration {
public:
    // A key that is absent takes the default, for later reads too. Another type of value is converted; throws
    // when it cannot be (a word as a number), and when the asset is damaged.
    template <typename T>
    static T Get(const std::string& key, const T& defaultValue);
    // Loads without holding up the frame.
    template <typename T>
    static engine::Task<T> GetAsync(std::string key, T defaultValue);
    template <typename T>
    static void Set(const std::string& key, const T& value);
};

}  // namespace foundation
