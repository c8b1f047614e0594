#pragma once

#include "engine/device/phone_service.h"

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Seals texts with a key that never leaves the phone. Both calls throw while the key can't be had.
class SecretStore : public PhoneService<SecretStore> {
public:
    // Printable, and never beginning with a brace. It opens only under the same name.
    virtual std::string Seal(std::string_view name, std::string_view text) = 0;
    // Nothing when it was changed, or sealed on another phone.
    virtual std::optional<std::string> Open(std::string_view name, std::string_view sealed) = 0;
};

}  // namespace engine
