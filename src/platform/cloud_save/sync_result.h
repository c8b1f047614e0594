#pragma once

#include <string>
#include <string_view>

namespace platform {

// How a sync of the cloud save ended.
enum class SyncResult { Success, Fail, NotAllowed, ServiceUnavailable };
constexpr std::string_view EnumNames(SyncResult) {
    return "Success, Fail, NotAllowed, ServiceUnavailable";
}

// How far it is decided which copy the phone goes on with. Open: nobody knows whether the cloud's is the
// same. Differs: it isn't, and the player is asked, or gets it unasked, as soon as he is free. Deciding: he
// is being asked, or what came of it is under way.
enum class SyncStage { Open, Looking, Differs, Deciding, Settled };

// Whose data won. None: the two sides didn't conflict.
enum class ResolveDataConflictResult { None, SelectClient, SelectServer, Error };
constexpr std::string_view EnumNames(ResolveDataConflictResult) {
    return "None, SelectClient, SelectServer, Error";
}

// Why a change to another account's game was given up. No: it wasn't.
enum class AccountKept { No, OwnGameNotSaved, PlayedElsewhere, OtherGameNotLoaded };
constexpr std::string_view EnumNames(AccountKept) {
    return "No, OwnGameNotSaved, PlayedElsewhere, OtherGameNotLoaded";
}

// For the log of a module that follows the cloud save's decision.
std::string DescribeSyncForFollowers(SyncResult result, ResolveDataConflictResult choice);

}  // namespace platform
