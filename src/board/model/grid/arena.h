#pragma once

#include <algorithm>
#include <cstddef>
#include <memory_resource>
#include <new>
#include <span>
#include <type_traits>
#include <utility>

namespace board {

// Holds everything that lives exactly as long as a board: its tiles, entities, abilities and flights. All of
// it ends together, last made first; everyone else keeps plain pointers. Nothing is given back before, so an
// address stands for one object as long as the board lives.
class Arena {
public:
    explicit Arena(size_t expectedBytes = 4096) : memory(std::max<size_t>(expectedBytes, 256)) {}
    Arena(const Arena&) = delete;
    Arena& operator=(const Arena&) = delete;
    ~Arena() {
        for (; last; last = last->previous)
            last->destroy(last);
    }

    template <typename T, typename... Arguments>
    T* Make(Arguments&&... arguments) {
        if constexpr (std::is_trivially_destructible_v<T>) {
            return new (memory.allocate(sizeof(T), alignof(T))) T(std::forward<Arguments>(arguments)...);
        } else {
            auto* owned = new (memory.allocate(sizeof(Owned<T>), alignof(Owned<T>)))
                Owned<T>(std::forward<Arguments>(arguments)...);
            owned->previous = last;
            last = owned;
            return &owned->value;
        }
    }

    template <typename T>
    std::span<T> MakeArray(size_t count) {
        static_assert(std::is_trivially_destructible_v<T>);
        T* items = static_cast<T*>(memory.allocate(count * sizeof(T), alignof(T)));
        std::uninitialized_value_construct_n(items, count);
        return {items, count};
    }

private:
    struct Node {
        explicit Node(void (*destroy)(Node*)) : destroy(destroy) {}
        void (*destroy)(Node*);
        Node* previous = nullptr;
    };
    template <typename T>
    struct Owned : Node {
        template <typename... Arguments>
        explicit Owned(Arguments&&... arguments)
            : Node([](Node* node) { static_cast<Owned*>(node)->~Owned(); }),
              value(std::forward<Arguments>(arguments)...) {}
        T value;
    };

    std::pmr::monotonic_buffer_resource memory;
    Node* last = nullptr;
};

}  // namespace board
