#pragma once

#include <memory>
#include <vector>

namespace board {

class IPool;

// An object that is used again and again. Hold it by a Pooled pointer, which gives it back.
class Poolable {
public:
    Poolable() = default;
    Poolable(const Poolable&) = delete;
    Poolable& operator=(const Poolable&) = delete;
    virtual ~Poolable() = default;

protected:
    // Handed out; given back.
    virtual void OnPrepared() {}
    virtual void OnAbandoned() {}

private:
    template <typename T>
    friend class Pool;
    friend struct Disposer;

    IPool* home = nullptr;  // none for one that was made outside a pool
};

class IPool {
public:
    virtual void Abandon(Poolable& used) = 0;

protected:
    ~IPool() = default;
};

struct Disposer {
    void operator()(Poolable* used) const {
        if (used->home) {
            used->home->Abandon(*used);
        } else {
            delete used;
        }
    }
};

template <typename T>
using Pooled = std::unique_ptr<T, Disposer>;

// Free objects of one class. Each play controller has pools of its own, which outlive what they handed out.
template <typename T>
class Pool final : public IPool {
public:
    Pool() = default;
    Pool(const Pool&) = delete;
    Pool& operator=(const Pool&) = delete;
    ~Pool() { Clear(); }

    Pooled<T> Get() {
        if (reserved.empty()) Reserve(1);
        Pooled<T> taken(reserved.back());
        reserved.pop_back();
        static_cast<Poolable&>(*taken).OnPrepared();
        return taken;
    }
    // Has at least that many ready.
    void Reserve(size_t capacity) {
        while (reserved.size() < capacity) {
            auto made = std::make_unique<T>();
            static_cast<Poolable&>(*made).home = this;
            reserved.push_back(made.release());
        }
    }
    void Abandon(Poolable& used) override {
        used.OnAbandoned();
        reserved.push_back(static_cast<T*>(&used));
    }
    void Clear() {
        for (T* object : reserved)
            delete object;
        reserved.clear();
    }

private:
    std::vector<T*> reserved;
};

}  // namespace board
