/*
 * Holds the kind of program in one atomic value, so threads may read and set it without a lock.
 */
#include "engine/core/build_kind.h"

#include <atomic>

namespace engine {
namespace {

std::atomic<BuildKind> buildKind = BuildKind::Player;

}  // namespace

BuildKind CurrentBuildKind() {
    return buildKind;
}

void SetBuildKind(BuildKind kind) {
    buildKind = kind;
}

}  // namespace engine
