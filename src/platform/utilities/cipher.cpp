/*
 * Encrypts text to Base64 and decrypts it again, each inside a ModuleGuard that catches failures.
 * Decrypt undoes the steps of Encrypt in reverse order, then tidies the text.
 */
#include "platform/utilities/cipher.h"

#include "engine/core/encoding/crypto.h"
#include "engine/core/encoding/utf8.h"
#include "platform/core/module_guard.h"
#include "platform/utilities/string_ext.h"

#include <stdexcept>

namespace platform {

std::optional<std::string> Cipher::Encrypt(std::string_view plainText, std::string_view key,
                                           std::string_view iv) {
    return ModuleGuard("Cipher.Encrypt", [&] {
        return std::optional(engine::ToBase64(engine::AesEncrypt(plainText, key, iv)));
    });
}

std::optional<std::string> Cipher::Decrypt(std::string_view cipherText, std::string_view key,
                                           std::string_view iv) {
    return ModuleGuard("Cipher.Decrypt", [&] {
        constexpr std::string_view byteOrderMark = "\xef\xbb\xbf";
        auto plain = engine::AesDecrypt(BytesOfBase64(cipherText), key, iv);
        // An empty result becomes an exception here, so that the guard logs it like other
        // failures.
        if (!plain) throw std::invalid_argument("length or padding are wrong, or the key is");
        // The plain text may begin with a byte-order mark, which would otherwise stay as an
        // invisible first character.
        if (plain->starts_with(byteOrderMark)) plain->erase(0, byteOrderMark.size());
        return std::optional(engine::ToValidUtf8(*plain));
    });
}

}  // namespace platform
