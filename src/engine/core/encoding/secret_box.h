#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Seals texts with AES-256-GCM, under a key that it makes at its first use and keeps in a file that only its
// owner may read. Both calls throw when that file can't be read or written.
class SecretBox {
public:
    // Without a file the key lasts as long as the box.
    explicit SecretBox(std::filesystem::path keyFile) : keyFile(std::move(keyFile)) {}

    // Base64, and different each time. It opens only under the same name.
    std::string Seal(std::string_view name, std::string_view text);
    // Nothing when it was changed, or sealed with another key or name.
    std::optional<std::string> Open(std::string_view name, std::string_view sealed);

private:
    const std::string& Key();

    std::filesystem::path keyFile;
    std::string key;
};

}  // namespace engine
