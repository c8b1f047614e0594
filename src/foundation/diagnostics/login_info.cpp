#include "foundation/diagnostics/login_info.h"

#include "foundation/diagnostics/guard.h"

#include <stdexcept>

#include <nlohmann/json.hpp>

namespace foundation {

std::optional<LoginInfo> LoginInfo::FromJson(const std::string& text) {
    return Guard("LoginInfo.FromJson", [&]() -> std::optional<LoginInfo> {
        // The parser's own message would show a piece of the text, which may be the password.
        const auto record = nlohmann::json::parse(text, nullptr, false);
        if (record.is_discarded()) throw std::invalid_argument("the text is no JSON");
        return LoginInfo{record.at("userId"), record.value("password", "")};
    });
}

std::string LoginInfo::ToJson() const {
    return nlohmann::json{{"userId", userId}, {"password", password}}.dump();
}

}  // namespace foundation
