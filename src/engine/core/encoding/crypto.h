#pragma once

#include <optional>
#include <string>
#include <string_view>

// Bytes travel in strings. Everything here may be called from any thread.

namespace engine {

std::string Sha256(std::string_view bytes);
std::string Md5(std::string_view bytes);
// For keys and initialisation vectors.
std::string SecureRandomBytes(size_t count);

inline constexpr size_t aesBlockSize = 16;
// None: the caller has filled up the last block himself.
enum class AesPadding { Pkcs7, None };

// AES in CBC mode. The key has 16, 24 or 32 bytes and the vector 16; otherwise both throw
// std::invalid_argument.
std::string AesEncrypt(std::string_view plain, std::string_view key, std::string_view iv,
                       AesPadding padding = AesPadding::Pkcs7);
// Nothing when length or padding are wrong. A wrong key mostly shows so, but not always.
std::optional<std::string> AesDecrypt(std::string_view cipher, std::string_view key, std::string_view iv,
                                      AesPadding padding = AesPadding::Pkcs7);

// AES-256 in GCM mode: a fresh nonce, the cipher and its tag. The key has 32 bytes; otherwise both throw
// std::invalid_argument.
std::string AesGcmSeal(std::string_view plain, std::string_view key, std::string_view associated);
// Nothing unless all three are as they were.
std::optional<std::string> AesGcmOpen(std::string_view sealed, std::string_view key,
                                      std::string_view associated);

// In small letters.
std::string ToHex(std::string_view bytes);
std::string ToBase64(std::string_view bytes);
// Skips white space. Nothing when it is no Base64.
std::optional<std::string> FromBase64(std::string_view text);

}  // namespace engine
