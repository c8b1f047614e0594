#pragma once

#include "engine/core/clock.h"
#include "engine/core/frame_loop.h"
#include "engine/core/listeners.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/guard.h"

#include <functional>
#include <memory>
#include <optional>

namespace services {

// Where the clients' caches differ.
struct TimerCacheRules {
    // Otherwise a reservation that is made during a fetch leads to another one.
    bool readDuringFetchClearsReservation = false;
    bool readTakesAFrame = false;
    // Decides how a failing fetch or listener is logged.
    foundation::CodeFamily family = foundation::CodeFamily::Game;
};

// Hands out a value that was fetched from a service until it has grown too old. One
// fetch runs at a time, and all readers share it. It belongs to the application, so it ends well when its
// reader or the cache's owner is gone; for that a cache is always made by std::make_shared.
template <typename T, TimerCacheRules rules>
class TimerCache : public std::enable_shared_from_this<TimerCache<T, rules>> {
public:
    using Value = std::shared_ptr<const T>;
    // None: it failed, and the old value stays.
    using Fetch = std::function<engine::Task<Value>()>;

    TimerCache(engine::TimeSpan expireTime, Fetch getDataFunctionAsync,
               std::function<Value()> getDataFallbackFunction = {})
        : expireTime(expireTime),
          getDataFunctionAsync(std::move(getDataFunctionAsync)),
          getDataFallbackFunction(std::move(getDataFallbackFunction)) {}

    // For as long as the cache lives. It hears of each value before any reader does.
    void OnUpdateCache(std::function<void(const T&)> listener) { listeners.push_back(std::move(listener)); }

    const Value& CachedData() const { return cachedData; }
    bool IsReady() const { return isReady; }
    bool IsReservedUpdate() const { return isReservedUpdate; }
    bool IsNeedUpdate() const {
        return !cachedData || !fetchedAt || engine::Clock::TimeSinceBoot() - *fetchedAt > expireTime;
    }
    bool IsWillUpdate() const { return IsNeedUpdate() || isReservedUpdate; }

    engine::Task<Value> GetDataAsync() {
        const auto alive = this->shared_from_this();
        co_await UpdateCacheIfNeed();
        co_return cachedData;
    }
    engine::Task<> UpdateCacheIfNeed() {
        const auto alive = this->shared_from_this();
        if (IsWillUpdate()) Update();
        if (rules.readDuringFetchClearsReservation) isReservedUpdate = false;
        if (rules.readTakesAFrame) co_await engine::NextFrame();
        co_await engine::WaitUntil([this] { return isReady; });
    }
    // Starts a fetch, unless one runs.
    void Update() {
        if (isReady) foundation::ApplicationScope().Run(RunUpdate());
    }
    // The next read fetches, however fresh the value.
    void ReserveUpdate() { isReservedUpdate = true; }

    // A value that came with another call. It is dropped while a fetch runs.
    void ForceUpdate(Value updatedData) {
        if (!isReady) return;
        isReady = isReservedUpdate = false;
        foundation::Guard<rules.family>("TimerCache.ForceUpdate", [&] { Store(std::move(updatedData)); });
        isReady = true;
    }
    // A value from an earlier run: it is served, but doesn't count as fresh.
    void Restore(Value restored) {
        if (restored) foundation::Guard<rules.family>("TimerCache.Restore", [&] { Publish(restored); });
    }

private:
    engine::Task<> RunUpdate() {
        const auto alive = this->shared_from_this();
        isReady = isReservedUpdate = false;
        try {
            Value fetched = co_await getDataFunctionAsync();
            if (!fetched && getDataFallbackFunction) fetched = getDataFallbackFunction();
            Store(std::move(fetched));
        } catch (const engine::TaskCancelled&) {
            // The account for which it asked is gone. The next read asks for the new one.
            isReservedUpdate = true;
        } catch (...) {
            foundation::detail::LogFailure(rules.family, "TimerCache.Update", std::current_exception());
        }
        isReady = true;
    }
    void Store(Value value) {
        if (!value) return;
        Publish(value);
        fetchedAt = engine::Clock::TimeSinceBoot();
    }
    // A value that a listener can't take is not kept.
    void Publish(const Value& value) {
        const Value former = std::exchange(cachedData, value);
        try {
            for (const auto& listener : listeners)
                listener(*value);
        } catch (...) {
            cachedData = former;
            throw;
        }
    }

    engine::TimeSpan expireTime;
    Fetch getDataFunctionAsync;
    std::function<Value()> getDataFallbackFunction;
    std::vector<std::function<void(const T&)>> listeners;
    Value cachedData;
    std::optional<engine::TimeSpan> fetchedAt;  // since the boot
    bool isReady = true;
    bool isReservedUpdate = false;
};

}  // namespace services
