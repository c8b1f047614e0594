#pragma once

#include <atomic>

namespace foundation {

// How long an object lives of which there is one: as long as the program, or until the next level begins.
enum class Lifetime { Process, Level };

// The register of everything that exists once. Tests reset it, so that none sees what another left behind.
class Singletons {
public:
    // Destroys the objects of that lifetime (Process: all), the youngest first. Each is made anew when it is
    // next asked for.
    static void Reset(Lifetime lifetime = Lifetime::Process);

private:
    template <typename T, Lifetime lifetime>
    friend class Singleton;

    using Maker = void* (*)();
    using Destroyer = void (*)(void*);
    static void* FindOrMake(std::atomic<void*>& instance, Lifetime lifetime, Maker make, Destroyer destroy);
};

// As a member, it ends what exists once while the members before it are still there.
struct SingletonsEnd {
    ~SingletonsEnd() { Singletons::Reset(); }
};

// The one T, made on first use. A class that exists once derives from it: class HeartManager : public
// Singleton<HeartManager>. Never destroyed by the program's end, so it may be used until then.
template <typename T, Lifetime lifetime = Lifetime::Process>
class Singleton {
public:
    static T& Instance() {
        void* made = instance.load(std::memory_order_acquire);
        if (!made) {
            made = Singletons::FindOrMake(
                instance, lifetime, []() -> void* { return new T; },
                [](void* object) { delete static_cast<T*>(object); });
        }
        return *static_cast<T*>(made);
    }

private:
    static inline std::atomic<void*> instance = nullptr;
};

}  // namespace foundation
