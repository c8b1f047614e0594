#pragma once

#include "engine/device/app_store.h"
#include "engine/device/desktop/stand_in.h"

namespace engine {

// Sells what is listed in the currency of the phone's country; in dollars where it knows none.
class DesktopAppStore final : public AppStore, public StandIn {
public:
    Task<bool> Connect(std::vector<StoreListing> listings) override;
    std::vector<StoreProduct> Products() const override { return products; }

    // How long the connection takes.
    void SetDelay(double seconds) { delay = seconds; }

private:
    double delay = 0.2;
    std::vector<StoreProduct> products;
};

}  // namespace engine
