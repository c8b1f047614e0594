#pragma once

#include <string>

namespace platform {

// Tells the console when the system wants memory back.
class MemoryReporter {
public:
    // Once a run.
    static void StartReporting();
    static void onTrimMemory(int level, const std::string& pss);
};

}  // namespace platform
