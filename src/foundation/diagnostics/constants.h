#pragma once

namespace foundation {

// The status of operations that have no result of their own, where callers read one.
struct QorviConstants {
    static constexpr int Success = 999999999;
    static constexpr int Fail = -999999999;
    // Seconds that a guarded operation may take before it is reported.
    static constexpr double ExecThreshold = 10;
};

}  // namespace foundation
