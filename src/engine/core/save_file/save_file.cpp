/*
 * Keeps a map of texts in one sealed file, with no copy in memory between calls. Load and Save
 * both begin with Read, which checks the mark, derives the key from the password and the salt in
 * the file, opens the body and parses it. Save then changes one entry and seals the whole map
 * again under a new salt.
 */
#include "engine/core/save_file/save_file.h"

#include "engine/core/encoding/crypto.h"
#include "engine/core/files.h"
#include "engine/core/json/json_record.h"

#include <openssl/evp.h>

namespace engine {
namespace {

// A file is this mark, the salt of its key, and its entries as a sealed JSON object.
constexpr std::string_view saveFileMark = "SAV1";
constexpr size_t saltSize = 16;
constexpr size_t keySize = 32;
// The file doesn't record this number, nor the two sizes above, so changing one of them leaves
// existing files unopenable.
constexpr int keyRounds = 2000;

}  // namespace

SaveFile::SaveFile(const std::filesystem::path& path, Secret password)
    : path(DataFolder() / path), password(std::move(password)) {}

bool SaveFile::Exists() const {
    return std::filesystem::exists(path);
}

void SaveFile::Delete() const {
    std::filesystem::remove(path);
}

std::optional<std::string> SaveFile::Load(const std::string& key) const {
    Entries entries = Read();
    const auto entry = entries.find(key);
    return entry == entries.end() ? std::nullopt : std::optional(std::move(entry->second));
}

void SaveFile::Save(const std::string& key, std::string text) const {
    // Keeps the other entries. When the present file can't be opened this throws, so a wrong
    // password never replaces a file.
    Entries entries = Read();
    entries[key] = std::move(text);
    const std::string salt = SecureRandomBytes(saltSize);
    const std::string sealed = AesGcmSeal(ToJsonText(entries), KeyFor(salt), saveFileMark);
    if (const std::error_code error = ReplaceFile(path, std::string(saveFileMark) + salt + sealed))
        throw std::system_error(error, path.string());
}

SaveFile::Entries SaveFile::Read() const {
    // No file counts as no entries, which lets the first Save create it.
    if (!Exists()) return {};
    const std::optional<std::string> bytes = ReadFile(path);
    if (!bytes) throw std::runtime_error(path.string() + " can't be read");
    // The size check keeps both cuts below in range: mark and salt take 4 + 16 = 20 bytes, and a
    // shorter file ends here.
    if (!bytes->starts_with(saveFileMark) || bytes->size() < saveFileMark.size() + saltSize)
        throw FormatError(path.string() + " doesn't begin as a save file does");
    const std::string_view body = std::string_view(*bytes).substr(saveFileMark.size());
    const auto plain = AesGcmOpen(body.substr(saltSize), KeyFor(body.substr(0, saltSize)), saveFileMark);
    if (!plain) throw CryptographicError(path.string() + " has another password, or is cut off or changed");
    try {
        return FromJsonText<Entries>(*plain);
    } catch (const JsonError& error) {
        throw FormatError(path.string() + ": " + error.what());
    }
}

std::string SaveFile::KeyFor(std::string_view salt) const {
    const std::string& text = password.Reveal();
    std::string key(keySize, '\0');
    // The same password and salt give the same key again, which is how Read gets back the one that
    // Save used.
    if (!PKCS5_PBKDF2_HMAC(text.data(), static_cast<int>(text.size()),
                           reinterpret_cast<const unsigned char*>(salt.data()), static_cast<int>(salt.size()),
                           keyRounds, EVP_sha256(), keySize, reinterpret_cast<unsigned char*>(key.data())))
        throw std::runtime_error("no key could be made for " + path.string());
    return key;
}

}  // namespace engine
