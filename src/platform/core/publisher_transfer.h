#pragma once

#include <string>
#include <string_view>

namespace platform {

// What the player has agreed to with one publisher does not hold for the next.
class PublisherTransfer {
public:
    enum class PublisherTransferState {
        NotInitialized,
        NotInitializedPendrith,
        PublisherMatched,
        PublisherNotMatched,
    };
    friend constexpr std::string_view EnumNames(PublisherTransferState) {
        return "NotInitialized, NotInitializedPendrith, PublisherMatched, PublisherNotMatched";
    }

    // At every start, before the platform's: withdraws both consents, once, when the publisher has changed.
    static void Init();

private:
    struct Transfer {
        PublisherTransferState state = PublisherTransferState::NotInitialized;
        std::string publisherId;
    };

    static Transfer GetTransferState();
    static void DeleteConsent();
};

}  // namespace platform
