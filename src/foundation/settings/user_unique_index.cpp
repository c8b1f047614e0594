/*
 * Turns a device identifier into a repeatable number by hashing it and reducing the first four
 * bytes of the digest.
 */
#include "foundation/settings/user_unique_index.h"

#include "engine/core/encoding/crypto.h"
#include "engine/core/encoding/utf8.h"

#include <cstdint>
#include <cstdlib>

namespace foundation {

std::string UserUniqueIndex::HashedVid(const std::string& deviceId) {
    std::string ascii;
    // Goes by UTF-16 units, so a character above U+FFFF gives two "?".
    for (const char16_t unit : engine::ToUtf16(deviceId))
        ascii += unit < 128 ? static_cast<char>(unit) : '?';
    return engine::Md5(ascii);
}

int UserUniqueIndex::GetUniqueIndex(const std::string& deviceId, int max) {
    const std::string digest = HashedVid(deviceId);
    uint32_t first = 0;
    // Lowest byte first: 01 02 00 00 gives 0x0201, or 513, and with a max of 100 the index 13. The
    // cast to uint8_t keeps a negative char from setting the higher bits.
    for (int i = 3; i >= 0; --i)
        first = first << 8 | static_cast<uint8_t>(digest[i]);
    // In 64 bits, for the lowest number has no opposite in 32.
    const int64_t number = std::abs(static_cast<int64_t>(static_cast<int32_t>(first)));
    // A max of 0 skips the remainder, which would divide by zero.
    return static_cast<int>(max == 0 ? number : number % max);
}

}  // namespace foundation
