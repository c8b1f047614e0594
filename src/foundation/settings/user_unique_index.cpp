#include "foundation/settings/user_unique_index.h"

#include <array>
#include <cstdint>
#include <cstdlib>

#include <openssl/evp.h>

namespace foundation {

int UserUniqueIndex::GetUniqueIndex(const std::string& deviceId, int max) {
    std::array<unsigned char, EVP_MAX_MD_SIZE> digest{};
    EVP_Digest(deviceId.data(), deviceId.size(), digest.data(), nullptr, EVP_md5(), nullptr);
    const uint32_t first =
        digest[0] | digest[1] << 8 | digest[2] << 16 | static_cast<uint32_t>(digest[3]) << 24;
    // In 64 bits, for the lowest number has no opposite in 32.
    const int64_t number = std::abs(static_cast<int64_t>(static_cast<int32_t>(first)));
    return static_cast<int>(max == 0 ? number : number % max);
}

}  // namespace foundation
