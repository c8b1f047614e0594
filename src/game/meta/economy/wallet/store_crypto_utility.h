#pragma once

#include <optional>
#include <string>

namespace game {

// Enciphers the stored wallet with a key that only this device has. Neither key nor texts are ever logged.
class StoreCryptoUtility {
public:
    static constexpr size_t KEY_SIZE = 32;
    static constexpr size_t IV_SIZE = 16;

    // Base64 of a fresh vector and the cipher; the text itself on a device without a key. Nothing on failure.
    static std::optional<std::string> Encrypt(const std::string& plainText);
    static std::optional<std::string> Decrypt(const std::string& cipherText);
    // None on a device without an id.
    static std::optional<std::string> GetDeviceSpecificKey();
};

}  // namespace game
