#include "engine/core/encoding/secret_box.h"

#include "engine/core/console.h"
#include "engine/core/encoding/crypto.h"
#include "engine/core/files.h"

#include <stdexcept>

#include <fmt/format.h>

namespace engine {
namespace {

constexpr size_t boxKeySize = 32;

void SetKeyAside(const std::filesystem::path& file) {
    std::filesystem::path aside;
    for (int number = 1; aside.empty() || exists(aside); ++number)
        aside = fmt::format("{}.damaged{}", file.string(), number);
    rename(file, aside);
    Console::Write(ConsoleEntry::Error, fmt::format("{} holds no key of {} bytes; it is kept as {}",
                                                    file.string(), boxKeySize, aside.string()));
}

std::optional<std::string> ReadKey(const std::filesystem::path& file) {
    if (!exists(file)) return std::nullopt;
    std::optional<std::string> key = ReadFile(file);
    // It may be readable next time, and a new key would lose all that it has sealed.
    if (!key) throw std::runtime_error(file.string() + " can't be read");
    if (key->size() == boxKeySize) return key;
    SetKeyAside(file);
    return std::nullopt;
}

std::string MakeKey(const std::filesystem::path& file) {
    std::string key = SecureRandomBytes(boxKeySize);
    if (file.empty()) return key;
    if (const std::error_code error = ReplaceFile(file, key, FileReaders::Owner))
        throw std::runtime_error(file.string() + ": " + error.message());
    return key;
}

}  // namespace

std::string SecretBox::Seal(std::string_view name, std::string_view text) {
    return ToBase64(AesGcmSeal(text, Key(), name));
}

std::optional<std::string> SecretBox::Open(std::string_view name, std::string_view sealed) {
    const std::optional<std::string> bytes = FromBase64(sealed);
    return bytes ? AesGcmOpen(*bytes, Key(), name) : std::nullopt;
}

const std::string& SecretBox::Key() {
    if (key.empty()) {
        const std::optional<std::string> stored = ReadKey(keyFile);
        key = stored ? *stored : MakeKey(keyFile);
    }
    return key;
}

}  // namespace engine
