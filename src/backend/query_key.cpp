/*
 * Gives the key from the environment, read at each call, or else one made up once per process.
 */
#include "backend/query_key.h"

#include "engine/core/encoding/crypto.h"

#include <cstdlib>
#include <cstring>
#include <stdexcept>

namespace backend {

std::string QueryKey() {
    // Static, so that repeated calls agree. Each byte gives two hex digits, hence half the length.
    static const std::string madeUp = engine::ToHex(engine::SecureRandomBytes(engine::aesBlockSize / 2));
    const char* const setting = std::getenv("BLAST_QUERY_KEY");
    if (!setting || !*setting) return madeUp;
    if (std::strlen(setting) != engine::aesBlockSize)
        throw std::runtime_error("BLAST_QUERY_KEY must have 16 characters.");
    return setting;
}

}  // namespace backend
