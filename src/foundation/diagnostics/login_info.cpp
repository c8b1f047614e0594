/*
 * Converts the login record to and from JSON through a derived type that knows the fields, which
 * keeps JSON out of the header.
 */
#include "foundation/diagnostics/login_info.h"

#include "engine/core/json/json_record.h"
#include "foundation/diagnostics/guard.h"

namespace foundation {
namespace {

struct StoredLogin : LoginInfo {
    void Fields(engine::JsonFields& fields) {
        fields.Required("userId", userId);
        fields("password", password);
    }
};

}  // namespace

std::optional<LoginInfo> LoginInfo::FromJson(const std::string& text) {
    // The lambda names its result type so that the guard's failure value is an empty optional.
    return Guard("LoginInfo.FromJson",
                 [&]() -> std::optional<LoginInfo> { return engine::FromJsonText<StoredLogin>(text); });
}

std::string LoginInfo::ToJson() const {
    return engine::ToJsonText(StoredLogin{*this});
}

}  // namespace foundation
