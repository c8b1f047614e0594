#include "game/meta/economy/wallet/store_crypto_utility.h"

#include "engine/core/encoding/crypto.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/core/module_guard.h"
#include "platform/profile/profile.h"
#include "platform/utilities/byte_order_mark.h"

#include <stdexcept>

namespace game {

using foundation::QorviLogger;

std::optional<std::string> StoreCryptoUtility::Encrypt(const std::string& plainText) {
    if (plainText.empty()) return plainText;
    const std::optional<std::string> key = GetDeviceSpecificKey();
    if (!key || key->size() < KEY_SIZE) {
        QorviLogger::LogWarning("StoreCryptoUtility.Encrypt: key가 유효하지 않아 평문 그대로 반환합니다");
        return plainText;
    }
    return platform::ModuleGuard("StoreCryptoUtility.Encrypt", [&] {
        const std::string iv = engine::SecureRandomBytes(IV_SIZE);
        return std::optional(engine::ToBase64(iv + engine::AesEncrypt(plainText, *key, iv)));
    });
}

std::optional<std::string> StoreCryptoUtility::Decrypt(const std::string& cipherText) {
    if (cipherText.empty()) return cipherText;
    const std::optional<std::string> key = GetDeviceSpecificKey();
    if (!key) {
        QorviLogger::LogWarning(
            "StoreCryptoUtility.Decrypt: key가 유효하지 않아 null 반환하고 외부에서 처리");
        return std::nullopt;
    }
    const std::optional<std::string> bytes = engine::FromBase64(cipherText);
    if (!bytes) return std::nullopt;
    if (bytes->size() < IV_SIZE) {
        QorviLogger::LogWarning("Decrypt Error: Data length is too short to contain IV.");
        return std::nullopt;
    }
    return platform::ModuleGuard("StoreCryptoUtility.Decrypt", [&] {
        const auto plain = engine::AesDecrypt(bytes->substr(IV_SIZE), *key, bytes->substr(0, IV_SIZE));
        if (!plain) throw std::runtime_error("the text is damaged, or was written on another device");
        return std::optional(platform::DecodeByMark(*plain));
    });
}

std::optional<std::string> StoreCryptoUtility::GetDeviceSpecificKey() {
    const std::string vendorId = platform::Profile::VID();
    return vendorId.empty() ? std::nullopt : std::optional(engine::Sha256(vendorId));
}

}  // namespace game
