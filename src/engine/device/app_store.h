#pragma once

#include "engine/core/tasks/task.h"
#include "engine/device/phone_service.h"

#include <string>
#include <vector>

namespace engine {

// A product as the game's makers have listed it.
struct StoreListing {
    std::string productId;
    double dollars = 0;
};

// The same as the player's store sells it.
struct StoreProduct {
    std::string id;
    std::string localizedPriceString;
    std::string isoCurrencyCode;
    double price = 0;
};

// The phone's store, as far as it tells prices.
class AppStore : public PhoneService<AppStore> {
public:
    // Says whether the connection came up.
    virtual Task<bool> Connect(std::vector<StoreListing> listings) = 0;
    // Empty until then.
    virtual std::vector<StoreProduct> Products() const = 0;
};

}  // namespace engine
