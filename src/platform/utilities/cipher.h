#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace platform {

// Texts to Base64 of AES in CBC mode, and back. The key has 16, 24 or 32 bytes and the vector 16; the caller
// keeps both. A failure is logged and gives nothing.
class Cipher {
public:
    static std::optional<std::string> Encrypt(std::string_view plainText, std::string_view key,
                                              std::string_view iv);
    static std::optional<std::string> Decrypt(std::string_view cipherText, std::string_view key,
                                              std::string_view iv);
};

}  // namespace platform
