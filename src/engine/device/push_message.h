/*
 * Plain data of a push message: an optional title with body, and named texts.
 */
#pragma once

#include <map>
#include <optional>
#include <string>

namespace engine {

struct PushNotification {
    std::string title;
    std::string body;
};

struct PushMessage {
    std::optional<PushNotification> notification{};
    std::map<std::string, std::string> data{};
};

}  // namespace engine
