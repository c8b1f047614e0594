/*
 * Turns a name given as text into a call of the matching DatasyncTestHelper function. A table
 * built on the first call maps each name to a function pointer, and the pointer's type decides
 * whether the caller gets a bool or an empty optional.
 */
#include "tools/automation/automation_bridge.h"

#include "tools/automation/datasync_test_helper.h"

#include <map>
#include <stdexcept>
#include <variant>

#include <fmt/format.h>

namespace tools {

std::optional<bool> CallEntryPoint(std::string_view name) {
    using Helper = DatasyncTestHelper;
    using Question = bool (*)();
    using Order = void (*)();
    // A function lands in the variant's alternative that matches its return type, so a new entry
    // needs no further marking. ClickScreenPoint takes arguments, fits neither type and so has no
    // entry here.
    static const std::map<std::string_view, std::variant<Question, Order>> entryPoints{
        {"Idle", Helper::Idle},
        {"IsSyncInitialized", Helper::IsSyncInitialized},
        {"IsSocialLoggedIn", Helper::IsSocialLoggedIn},
        {"CheckImprintaInit", Helper::CheckImprintaInit},
        {"SetDummyDataConflictResolver", Helper::SetDummyDataConflictResolver},
        {"ConnectImprintaOnFacebook", Helper::ConnectImprintaOnFacebook},
        {"ConnectImprintaOnApple", Helper::ConnectImprintaOnApple},
        {"StartToConnectImprintaOnEditor", Helper::StartToConnectImprintaOnEditor},
        {"SocialLoginFacebook", Helper::SocialLoginFacebook},
        {"SocialLoginApple", Helper::SocialLoginApple},
        {"DisconnectImprintaFromFacebook", Helper::DisconnectImprintaFromFacebook},
        {"DisconnectImprintaFromApple", Helper::DisconnectImprintaFromApple},
        {"ResetAutomationConnection", Helper::ResetAutomationConnection},
        {"SendToken", Helper::SendToken},
    };
    const auto found = entryPoints.find(name);
    if (found == entryPoints.end()) {
        // Each known name brings its own leading space, so the message reads "X" is none of
        // CheckImprintaInit ConnectImprintaOnApple and so on, in the map's sorted order.
        std::string names;
        for (const auto& [known, entryPoint] : entryPoints)
            names += fmt::format(" {}", known);
        throw std::runtime_error(fmt::format("\"{}\" is none of{}", name, names));
    }
    if (const auto* const question = std::get_if<Question>(&found->second)) return (*question)();
    std::get<Order>(found->second)();
    // An empty result means that the function has no answer, which differs from an answer of
    // false.
    return std::nullopt;
}

}  // namespace tools
