#include "engine/core/seeded_run.h"

#include "engine/core/random.h"

#include <mutex>
#include <optional>
#include <random>

namespace engine {
namespace {

std::mutex seedsLock;
std::optional<Random> seeds;

void DrawSeedsFrom(std::optional<Random> source) {
    Random& shared = Random::Shared();  // its first use draws a seed, which must not come from the source
    {
        const std::lock_guard lock(seedsLock);
        seeds = source;
    }
    shared = Random();
}

}  // namespace

SeededRun::SeededRun(uint64_t seed) : guids(~seed) {
    DrawSeedsFrom(Random(seed));
}

SeededRun::~SeededRun() {
    DrawSeedsFrom(std::nullopt);
}

uint64_t FreshSeed() {
    const std::lock_guard lock(seedsLock);
    if (seeds) return (*seeds)();
    std::random_device device;
    return uint64_t{device()} << 32 | device();
}

}  // namespace engine
