/*
 * Holds the filter of the log list, a mask of what to hide and a search word, and works as a
 * predicate on one entry.
 */
#pragma once

#include "tools/console/console_logger.h"

#include <string>

namespace tools {

// Which entries the log tab shows.
struct LogQuery {
    enum QueryFlag {
        IgnoreNothing = 0,
        IgnoreInfo = 1,
        IgnoreWarning = 2,
        IgnoreError = 4,
        IgnoreAssert = 8,
        IgnoreException = 16,
        IgnorePlatformLog = 32,
        IgnoreAllError = IgnoreError | IgnoreAssert | IgnoreException,
        IgnoreAll = (1 << 30) - 1,
    };

    bool operator()(const ConsoleLogger::LogInfo& info) const;
    // Needs all the given bits: with queryFlag 4, Ignores(IgnoreAllError) is false, since 4 & 28
    // is 4, not 28.
    bool Ignores(int flags) const { return (queryFlag & flags) == flags; }

    int queryFlag = IgnoreNothing;
    std::string searchWord;  // in lower case
    bool searchIncludeStackTrace = false;
};

}  // namespace tools
