#pragma once

namespace engine {

// While one lives, the entries that the console doesn't show still reach its listeners.
class QuietLog {
public:
    QuietLog();
    QuietLog(const QuietLog&) = delete;
    QuietLog& operator=(const QuietLog&) = delete;
    ~QuietLog();

    static bool IsKept();
};

}  // namespace engine
