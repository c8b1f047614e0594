#pragma once

#include <optional>
#include <string>

namespace foundation {

// What the account module remembers of the signed-in player.
struct LoginInfo {
    static constexpr const char* preferenceKey = "OSTRANE_LOGIN_INFO";

    std::string userId;
    std::string password;

    // Nothing, and a warning, when the text is no such record.
    static std::optional<LoginInfo> FromJson(const std::string& text);
    std::string ToJson() const;
};

}  // namespace foundation
