/*
 * Makes version 4 identifiers as text, drawing sixteen bytes from the system's secure source or,
 * while a SeededGuids lives, from its repeatable series.
 */
#include "engine/core/guid.h"

#include "engine/core/encoding/crypto.h"

#include <mutex>
#include <utility>

namespace engine {
namespace {

// Guards the pointer and the draws from the series, since threads share one Random.
std::mutex guidMutex;
Random* guidSeries = nullptr;

std::string GuidBytes() {
    constexpr size_t count = 16;
    const std::lock_guard lock(guidMutex);
    if (!guidSeries) return SecureRandomBytes(count);
    std::string bytes;
    while (bytes.size() < count)
        bytes += static_cast<char>((*guidSeries)());
    return bytes;
}

}  // namespace

std::string NewGuid() {
    std::string bytes = GuidBytes();
    // The marks of a random identifier: version 4, variant 1.
    bytes[6] = static_cast<char>((bytes[6] & 0x0f) | 0x40);
    bytes[8] = static_cast<char>((bytes[8] & 0x3f) | 0x80);
    std::string text = ToHex(bytes);
    // The places count the hyphens already put in, so they must go upwards: 8, then 8 + 1 + 4 =
    // 13.
    for (const size_t place : {8, 13, 18, 23})
        text.insert(place, 1, '-');
    return text;
}

SeededGuids::SeededGuids(uint64_t seed) : random(seed) {
    const std::lock_guard lock(guidMutex);
    outer = std::exchange(guidSeries, &random);
}

// Puts back the series that was there before, so nested ones must end in reverse order.
SeededGuids::~SeededGuids() {
    const std::lock_guard lock(guidMutex);
    guidSeries = outer;
}

}  // namespace engine
