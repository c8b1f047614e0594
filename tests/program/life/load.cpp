/*
 * Measures what a running program holds and compares two such measures. Of takes the heap, the
 * scene, the tasks and the subscriptions in one go; Exceeds then weighs a later load against an
 * earlier one, figure by figure.
 */
#include "life/load.h"

#include "engine/scene/scene.h"
#include "program/program.h"

#include <fmt/format.h>
#include <malloc.h>
#include <sanitizer/allocator_interface.h>

namespace program::life {
namespace {

size_t HeapBytes() {
#if __has_feature(address_sanitizer)
    return __sanitizer_get_current_allocated_bytes();
#else
    // In glibc's figures uordblks leaves out big blocks that are mapped on their own, so hblkhd is
    // added.
    const struct mallinfo2 heap = mallinfo2();
    return heap.uordblks + heap.hblkhd;
#endif
}

int CountFrom(const engine::SceneObject& object) {
    int count = 1;
    for (const engine::SceneObject* child : object.Children())
        count += CountFrom(*child);
    return count;
}

}  // namespace

Load Load::Of(Program& program) {
    const engine::SceneObject& root = program.Scene().Root();
    // The node Pools itself counts too, and it has to exist.
    const int pooled = CountFrom(*root.Find("Pools"));
    return {.kilobytes = static_cast<long>(HeapBytes() / 1024),
            .objects = CountFrom(root) - pooled,
            .pooled = pooled,
            .tasks = engine::RunningTaskCount(),
            .subscriptions = engine::Subscription::Count()};
}

bool Load::Exceeds(const Load& before, const Load& margin) const {
    // A figure may reach the margin exactly: 100 before and a margin of 60 let 160 pass, but not
    // 161.
    const auto exceeds = [&](auto figure) { return this->*figure > before.*figure + margin.*figure; };
    return exceeds(&Load::kilobytes) || exceeds(&Load::objects) || exceeds(&Load::pooled) ||
           exceeds(&Load::tasks) || exceeds(&Load::subscriptions);
}

std::string Load::ToString() const {
    return fmt::format("{} kB, {} objects and {} in pools, {} tasks, {} subscriptions", kilobytes, objects,
                       pooled, tasks, subscriptions);
}

}  // namespace program::life
