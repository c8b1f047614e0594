#pragma once

#include <string>
#include <string_view>

namespace platform {

// How a sync of the cloud save ended.
enum class SyncResult { Success, Fail, NotAllowed, ServiceUnavailable };
constexpr std::string_view EnumNames(SyncResult) {
    return "Success, Fail, NotAllowed, ServiceUnavailable";
}

// Whose data won. None: the two sides didn't conflict.
enum class ResolveDataConflictResult { None, SelectClient, SelectServer, Error };
constexpr std::string_view EnumNames(ResolveDataConflictResult) {
    return "None, SelectClient, SelectServer, Error";
}

// For the log of a module that follows the cloud save's decision.
std::string DescribeSyncForFollowers(SyncResult result, ResolveDataConflictResult choice);

}  // namespace platform
