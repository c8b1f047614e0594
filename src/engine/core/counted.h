#pragma once

#include <atomic>

namespace engine {

// A member that counts how many of its owner's kind there are, so that a long run can show that none pile up.
template <typename Kind>
class Counted {
public:
    Counted() noexcept { count.fetch_add(1, std::memory_order_relaxed); }
    Counted(const Counted&) = delete;
    Counted& operator=(const Counted&) = delete;
    ~Counted() { count.fetch_sub(1, std::memory_order_relaxed); }

    static int Count() { return count.load(std::memory_order_relaxed); }

private:
    static inline std::atomic<int> count = 0;
};

}  // namespace engine
