#pragma once

#include "backend/service.h"

namespace backend {

// The attribution service's two addresses for our ads of other games: /impression/APP and /click/APP. Keeps
// the latest under "records".
class CrossPromotionService final : public Service {
public:
    explicit CrossPromotionService(const Site& site);

private:
    Reply Take(const Request& request);
};

}  // namespace backend
