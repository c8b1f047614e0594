#pragma once

#include "engine/core/listeners.h"

#include <functional>
#include <optional>
#include <string_view>

namespace platform {

// Whether a player in the United States has opted out of the sale and sharing of his data.
enum class UsOptOutState { Unknown, NotOptedOut, OptedOut };
constexpr std::string_view EnumNames(UsOptOutState) {
    return "Unknown, NotOptedOut, OptedOut";
}

// Knows the three Global Privacy Platform strings that the consent platform writes, and decodes none.
class GppUsNatReader {
public:
    static constexpr std::string_view OptedOutGpp = "DBABL~BVQVAAAAAg";
    static constexpr std::string_view NotOptedOutGpp = "DBABL~BVQqAAAAAg";
    static constexpr std::string_view NotSelectedGpp = "DBABL~BAAAAAAAAg";
    static constexpr std::string_view UsNatHeaderPrefix = "DBABL~";

    // Nothing unless the player has chosen.
    static std::optional<UsOptOutState> TryReadUsOptOut(std::string_view gpp);
};

// Tells the ad networks of the opt-out. Main thread only.
class UmpPrivacySignal {
public:
    static UsOptOutState UsOptOut();
    // The handler hears of each change, and inside this call of a state that is known already. Its failure is
    // a warning.
    static engine::Subscription OnUsOptOutChanged(std::function<void(UsOptOutState)> handler);
    // Unknown is ignored.
    static void Publish(UsOptOutState state);
};

}  // namespace platform
