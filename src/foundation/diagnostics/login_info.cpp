#include "foundation/diagnostics/login_info.h"

#include "foundation/diagnostics/guard.h"

#include <nlohmann/json.hpp>

namespace foundation {

std::optional<LoginInfo> LoginInfo::FromJson(const std::string& text) {
    return Guard("LoginInfo.FromJson", [&]() -> std::optional<LoginInfo> {
        const auto record = nlohmann::json::parse(text);
        return LoginInfo{record.at("userId"), record.value("password", "")};
    });
}

std::string LoginInfo::ToJson() const {
    return nlohmann::json{{"userId", userId}, {"password", password}}.dump();
}

}  // namespace foundation
