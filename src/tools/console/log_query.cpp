/*
 * Decides whether a log entry passes the filter. The entry is first mapped to the flag bits that
 * would hide it, and only one that clears the query's mask is searched for the word.
 */
#include "tools/console/log_query.h"

#include "engine/core/encoding/utf8.h"

namespace tools {
namespace {

// A platform Warning gives 32 | 2 = 34, so either bit in queryFlag is enough to hide it.
int FlagsThatHide(const ConsoleLogger::LogInfo& info) {
    using enum ConsoleLogger::CustomLogType;
    const int ofSource = info.IsFromPlatform() ? LogQuery::IgnorePlatformLog : LogQuery::IgnoreNothing;
    switch (info.Type) {
        case Log:
            return ofSource | LogQuery::IgnoreInfo;
        case Warning:
            return ofSource | LogQuery::IgnoreWarning;
        case Error:
            return ofSource | LogQuery::IgnoreError;
        case Assert:
            return ofSource | LogQuery::IgnoreAssert;
        case Exception:
            return ofSource | LogQuery::IgnoreException;
        default:
            return ofSource;
    }
}

}  // namespace

bool LogQuery::operator()(const ConsoleLogger::LogInfo& info) const {
    if (queryFlag & FlagsThatHide(info)) return false;
    // A word of nothing but spaces and tabs counts as no search. Any other word is matched
    // untrimmed.
    if (searchWord.find_first_not_of(" \t") == searchWord.npos) return true;
    const auto holdsWord = [&](const std::string& text) {
        return engine::ToLower(text).find(searchWord) != text.npos;
    };
    return holdsWord(info.Title) || (searchIncludeStackTrace && holdsWord(info.StackTrace));
}

}  // namespace tools
