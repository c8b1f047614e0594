/*
 * Counts the living guards in one atomic number, so guards may overlap, on several threads too.
 */
#include "engine/core/quiet_log.h"

#include <atomic>

namespace engine {

static std::atomic<int> quietLogCount = 0;

QuietLog::QuietLog() {
    ++quietLogCount;
}

QuietLog::~QuietLog() {
    --quietLogCount;
}

bool QuietLog::IsKept() {
    return quietLogCount > 0;
}

}  // namespace engine
