#pragma once

#include <optional>
#include <string>

namespace engine {
class JsonFields;
}

namespace platform::pivrel {

struct OwedPurchase {
    void Fields(engine::JsonFields& fields);

    std::string userId;  // empty when it was bought before there was an account
    std::string item, price;
    // The account's purchases as the service counted them before the first try. Should they have become more,
    // that try has arrived and only its answer was lost.
    std::optional<int> countBefore{};
};

// The purchases that the player-record service hasn't confirmed yet, stored and oldest first. Each account
// has its own: the device may change to another before all are reported.
class OwedPurchases {
public:
    // Doesn't save.
    static void Add(const std::string& item, const std::string& price);
    // These three speak of the account that is in use, and save.
    static std::optional<OwedPurchase> First();
    static void ReplaceFirst(const OwedPurchase& purchase);
    static void RemoveFirst();
};

}  // namespace platform::pivrel
