#pragma once

#include "backend/service.h"

namespace backend {

// What an operator leaves for the players. Without an item it is a notice.
struct OperatorMessage {
    std::string title;
    std::string text;
    std::string item{};
    int amount = 0;
    std::string source = "inventory";  // or "shop"
};

// The operators' control centre. Every device that asks gets the same user level and all messages.
class ControlCenterService final : public Service {
public:
    explicit ControlCenterService(const Site& site);

    void SetUserLevel(int level);
    void LeaveMessage(const OperatorMessage& message);

private:
    Reply Profile(const Request& request);
};

}  // namespace backend
