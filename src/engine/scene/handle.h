#pragma once

#include <memory>
#include <type_traits>
#include <utility>

namespace engine {

namespace detail {

// Outlives the thing whose life it tells of.
struct Life {
    bool over = false;
    int use = 0;  // counts the times the thing was handed out anew
};

}  // namespace detail

// The base of what a Handle can point to.
class Handled {
public:
    Handled() = default;
    Handled(const Handled&) = delete;
    Handled& operator=(const Handled&) = delete;

protected:
    ~Handled() { EndLife(); }
    void EndLife() {
        if (life) life->over = true;
    }
    void CountUse() {
        if (life) ++life->use;
    }

private:
    template <typename T>
    friend class Handle;

    const std::shared_ptr<detail::Life>& SharedLife() const {
        if (!life) life = std::make_shared<detail::Life>();
        return life;
    }

    mutable std::shared_ptr<detail::Life> life;
};

// Points to a scene object or component that may go before the holder does. It is empty once the object was
// destroyed, and also once it went back to its pool: what comes out of there again is a stranger.
template <typename T>
class Handle {
public:
    Handle() = default;
    Handle(std::nullptr_t) {}
    Handle(T* target) : target(target) {
        if (!target) return;
        life = static_cast<const Handled*>(target)->SharedLife();
        use = life->use;
    }
    Handle(T& target) : Handle(&target) {}

    T* Get() const { return life && !life->over && life->use == use ? target : nullptr; }
    explicit operator bool() const { return Get(); }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }

private:
    T* target = nullptr;
    std::shared_ptr<detail::Life> life;
    int use = 0;
};

}  // namespace engine
