#include "engine/core/encoding/secret_box.h"

#include "engine/core/console.h"
#include "engine/core/encoding/crypto.h"
#include "engine/core/files.h"

#include <stdexcept>
#include <tuple>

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

}  // namespace

std::string SecretBox::Seal(std::string_view name, std::string_view text) {
    return ToBase64(AesGcmSeal(text, Key(), name));
}

std::optional<std::string> SecretBox::Open(std::string_view name, std::string_view sealed) {
    const std::optional<std::string> bytes = FromBase64(sealed);
    return bytes ? AesGcmOpen(*bytes, Key(), name) : std::nullopt;
}

const std::string& SecretBox::Key() {
    if (!key.empty()) return key;
    // It never changes, so a second file with it saves all that it has sealed from a damaged disk.
    std::filesystem::path copyFile = keyFile;
    if (!copyFile.empty()) copyFile += ".copy";
    const std::optional<std::string> stored = ReadKey(keyFile), copied = ReadKey(copyFile);
    const std::string known = stored ? *stored : copied ? *copied : SecureRandomBytes(boxKeySize);
    if (!stored && !keyFile.empty()) {
        if (const std::error_code error = ReplaceFile(keyFile, known, FileReaders::Owner))
            throw std::runtime_error(keyFile.string() + ": " + error.message());
    }
    // Without the copy it works too.
    if (!copied && !copyFile.empty()) std::ignore = ReplaceFile(copyFile, known, FileReaders::Owner);
    return key = known;
}

}  // namespace engine
