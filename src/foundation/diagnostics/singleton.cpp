#include "foundation/diagnostics/singleton.h"

#include "foundation/diagnostics/application_scope.h"

#include <algorithm>
#include <memory>
#include <mutex>
#include <vector>

namespace foundation {
namespace {

struct Entry {
    std::atomic<void*>* instance;
    Lifetime lifetime;
    void (*destroy)(void*);
};

std::unique_ptr<engine::TaskScope> NewApplicationScope() {
    return std::make_unique<engine::TaskScope>("the application");
}

// Kept until the process has ended: objects are asked for even while statics are destroyed.
struct Register {
    // One object's constructor may ask for another.
    std::recursive_mutex mutex;
    std::vector<Entry> entries;
    std::unique_ptr<engine::TaskScope> tasks = NewApplicationScope();
};

Register& TheRegister() {
    static auto* const only = new Register;
    return *only;
}

}  // namespace

engine::TaskScope& ApplicationScope() {
    return *TheRegister().tasks;
}

void* Singletons::FindOrMake(std::atomic<void*>& instance, Lifetime lifetime, Maker make, Destroyer destroy) {
    Register& all = TheRegister();
    const std::lock_guard lock(all.mutex);
    if (void* const made = instance.load()) return made;
    void* const made = make();
    instance.store(made, std::memory_order_release);
    all.entries.push_back({&instance, lifetime, destroy});
    return made;
}

void Singletons::Reset(Lifetime lifetime) {
    Register& all = TheRegister();
    const std::lock_guard lock(all.mutex);
    if (lifetime == Lifetime::Process) all.tasks->End();
    const auto ends = [&](const Entry& entry) {
        return lifetime == Lifetime::Process || entry.lifetime == lifetime;
    };
    // A destructor may ask for an object that is gone already and so make it anew: go on until none is left.
    for (;;) {
        const auto youngest = std::find_if(all.entries.rbegin(), all.entries.rend(), ends);
        if (youngest == all.entries.rend()) break;
        const Entry entry = *youngest;
        all.entries.erase(std::next(youngest).base());
        entry.destroy(entry.instance->load());
        entry.instance->store(nullptr);
    }
    if (lifetime == Lifetime::Process) all.tasks = NewApplicationScope();
}

}  // namespace foundation
