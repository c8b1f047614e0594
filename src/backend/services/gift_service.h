#pragma once

#include "backend/service.h"

namespace backend {

// The item "notification" is only a notice.
struct Gift {
    std::string itemId;
    int count = 0;
    std::string type = "inventory";  // or "shop"
    std::string title{};
    std::string message{};
};

// Holds what the operators have sent to an account until it is claimed. A claim takes all its items or none.
class GiftService final : public Service {
public:
    explicit GiftService(const Site& site);

    // For tests and testers. It saves.
    void Send(const std::string& userId, const Gift& gift);

private:
    Reply LoadItems(const Request& request);
    Reply Claim(const Request& request, const Json& ids);
};

}  // namespace backend
