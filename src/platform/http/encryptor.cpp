/*
 * Enciphers and deciphers query texts with one key that is shared by the whole program. Encrypt
 * pads the text, fills it up to whole AES blocks, enciphers it and writes Base64; Decrypt takes
 * the same steps backwards. SetKey must come before either. EncodeWithKey stands apart: it uses
 * only the key that it is given.
 */
#include "platform/http/encryptor.h"

#include "engine/core/encoding/crypto.h"
#include "engine/core/encoding/utf8.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/core/module_guard.h"

#include <stdexcept>

namespace platform {
namespace {

struct QueryKey : foundation::Singleton<QueryKey> {
    std::string text;
};

const std::string& RijnKey() {
    const std::string& key = QueryKey::Instance().text;
    // Checked at each use and not in SetKey, so a key of the wrong length shows only when a text
    // is enciphered or deciphered.
    if (key.size() != Encryptor::keyLength) throw std::runtime_error("no key of 16 characters is set");
    return key;
}

std::string PKCS7_Pad(std::string_view text) {
    // The count is 1 to 16: "hello" gets 11 characters of value 11, and a text of 16 units gets 16
    // more, so there is a padding to take off in either case.
    const size_t count = engine::aesBlockSize - engine::Utf16Length(text) % engine::aesBlockSize;
    return std::string(text).append(count, static_cast<char>(count));
}

std::string PKCS7_UnPad(std::string_view text) {
    // The zeros that fill the last block of a text beyond ASCII would pass for a padding of no length.
    const std::u16string units = engine::ToUtf16(text.substr(0, text.find_last_not_of('\0') + 1));
    foundation::Assertion::Check(units.size() % engine::aesBlockSize == 0, "");
    if (units.empty() || units.back() > units.size()) throw std::invalid_argument("the padding is wrong");
    return engine::ToUtf8(std::u16string_view(units).substr(0, units.size() - units.back()));
}

}  // namespace

void Encryptor::SetKey(std::string keyText) {
    QueryKey::Instance().text = std::move(keyText);
}

std::optional<std::string> Encryptor::Encrypt(std::string_view s) {
    return ModuleGuard("Encryptor.Encrypt", [&] {
        std::string plain = PKCS7_Pad(s);
        // Beyond ASCII a character takes more bytes than units: "é" is one unit and gets 15 of
        // padding, which makes 17 bytes, and zeros fill them up to 32.
        while (plain.size() % engine::aesBlockSize != 0)
            plain += '\0';
        return std::optional(
            engine::ToBase64(engine::AesEncrypt(plain, RijnKey(), RijnKey(), engine::AesPadding::None)));
    });
}

std::optional<std::string> Encryptor::Decrypt(std::string_view s) {
    return ModuleGuard("Encryptor.Decrypt", [&] {
        const std::optional<std::string> cipher = engine::FromBase64(s);
        if (!cipher) throw std::invalid_argument("the text is no Base64");
        const auto plain = engine::AesDecrypt(*cipher, RijnKey(), RijnKey(), engine::AesPadding::None);
        if (!plain) throw std::invalid_argument("the text is no whole number of blocks");
        // A mark at the front is no part of the padded text, and has to go before the units are
        // counted.
        constexpr std::string_view byteOrderMark = "\xef\xbb\xbf";
        return std::optional(
            PKCS7_UnPad(plain->starts_with(byteOrderMark) ? plain->substr(byteOrderMark.size()) : *plain));
    });
}

std::optional<std::string> Encryptor::EncodeWithKey(std::string_view text, std::string_view key) {
    return ModuleGuard("Encryptor.EncodeWithKey", [&] {
        CheckTexts("Encryptor.EncodeWithKey", {{"text", text}, {"key", key}});
        const std::u16string units = engine::ToUtf16(text), keyUnits = engine::ToUtf16(key);
        // An empty key would make the remainder below a division by zero. With an empty text the
        // loop never runs, so that pair is let through.
        if (keyUnits.empty() && !units.empty()) throw std::invalid_argument("the key is empty");
        std::string bytes;
        for (size_t i = 0; i < units.size(); ++i)
            bytes += static_cast<char>(units[i] ^ keyUnits[i % keyUnits.size()]);
        return std::optional(engine::ToBase64(bytes));
    });
}

}  // namespace platform
