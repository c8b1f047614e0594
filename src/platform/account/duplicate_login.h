#pragma once

#include "engine/core/secret.h"
#include "engine/core/tasks/task.h"

#include <string>
#include <string_view>

namespace platform {

// The client account is this device's; the server account is the one that owns the social id.
enum class ResolveDuplicateLoginResult { SelectClient, SelectServer, Error };
constexpr std::string_view EnumNames(ResolveDuplicateLoginResult) {
    return "SelectClient, SelectServer, Error";
}

// Decides which of two accounts a device keeps, and brings the game's data in line.
class IDuplicateLoginResolver {
public:
    virtual ~IDuplicateLoginResolver() = default;

    // Of those that are registered, the lowest is used.
    virtual int ExecuteOrder() const = 0;
    virtual bool IsReadyToResolve() const = 0;
    // A failure counts as Error. Call OstraneHelper::BeginDuplicateLogin when the player is asked: until then
    // an account that has started goes on as before, however long he takes to be free. One that is starting
    // waits for him.
    virtual engine::Task<ResolveDuplicateLoginResult> Execute(std::string clientUserId,
                                                              engine::Secret clientAccessToken,
                                                              std::string serverUserId,
                                                              engine::Secret serverAccessToken) = 0;
    // For SelectServer, call OstraneHelper::StoreServerAccount inside the Preferences::Batch that stores that
    // account's data, so that one write switches both, and return after it: the former account's requests end
    // then. Until the write this device speaks for its own account. SelectClient holds in any case, as the
    // social id has moved to it: what couldn't be done now is the resolver's to repeat.
    virtual engine::Task<bool> ProcessAfterResolve(ResolveDuplicateLoginResult result) = 0;
};

}  // namespace platform
