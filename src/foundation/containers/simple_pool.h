#pragma once

#include "foundation/diagnostics/guard.h"

#include <memory>
#include <mutex>
#include <vector>

namespace foundation {

class IPoolable {
public:
    virtual ~IPoolable() = default;
    // When it is made, and each time that it is handed out after resting in the pool.
    virtual void OnPrepared() = 0;
    virtual void OnAbandoned() = 0;
};

// For holders who don't know the type of what they give back.
class IPool {
public:
    virtual ~IPool() = default;
    // An object of another type stays with the caller.
    virtual void Abandon(std::unique_ptr<IPoolable>& item) = 0;
};

// Recycles plain objects, for any thread. An object that fails on its way in or out is reported and dropped.
template <typename T>
class SimplePool : public IPool {
public:
    SimplePool() = default;
    explicit SimplePool(int capacity) { Reserve(capacity); }

    // Makes as many as are missing to that number of free ones.
    void Reserve(int capacity) { WarmUp(capacity - FreeCount()); }
    // Makes that many more.
    void WarmUp(int count) {
        Guarded([&] {
            for (int i = 0; i < count; ++i)
                Put(Create());
        });
    }
    std::unique_ptr<T> Get() {
        return Guarded([&] {
            std::unique_ptr<T> item = Take();
            if (!item) return Create();
            item->OnPrepared();
            return item;
        });
    }
    void Abandon(std::unique_ptr<T> item) {
        if (!item) return;
        Guarded([&] {
            item->OnAbandoned();
            Put(std::move(item));
        });
    }
    void Abandon(std::unique_ptr<IPoolable>& item) override {
        if (dynamic_cast<T*>(item.get())) Abandon(std::unique_ptr<T>(dynamic_cast<T*>(item.release())));
    }
    void Clear() {
        while (Take()) {
        }
    }
    int FreeCount() const {
        const std::lock_guard lock(mutex);
        return static_cast<int>(reserved.size());
    }

protected:
    virtual std::unique_ptr<T> Create() {
        auto item = std::make_unique<T>();
        item->OnPrepared();
        return item;
    }

private:
    static auto Guarded(const auto& operation) { return Guard<CodeFamily::Utility>("SimplePool", operation); }
    void Put(std::unique_ptr<T> item) {
        const std::lock_guard lock(mutex);
        reserved.push_back(std::move(item));
    }
    std::unique_ptr<T> Take() {
        const std::lock_guard lock(mutex);
        if (reserved.empty()) return nullptr;
        std::unique_ptr<T> item = std::move(reserved.back());
        reserved.pop_back();
        return item;
    }

    mutable std::mutex mutex;
    std::vector<std::unique_ptr<T>> reserved;
};

}  // namespace foundation
