#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace platform {

// The cipher of enciphered queries: AES-128 in CBC mode, as Base64. The servers take the key for the
// initialisation vector too, and count the padding in UTF-16 units. Each operation gives nothing, and logs an
// error, when it fails.
class Encryptor {
public:
    static constexpr size_t keyLength = 16;

    // A secret that we share with the servers: the program reads it from outside the repository.
    static void SetKey(std::string keyText);

    static std::optional<std::string> Encrypt(std::string_view s);
    static std::optional<std::string> Decrypt(std::string_view s);

    // Only veils a text: one byte for each of its characters, mixed with those of the key.
    static std::optional<std::string> EncodeWithKey(std::string_view text, std::string_view key);
};

}  // namespace platform
