#pragma once

#include "platform/time/utility/timer.h"

#include <memory>

namespace game {

// What a status bar reads its figures from.
class IStatusMediator {
public:
    virtual ~IStatusMediator() = default;
};

class IHeartStatusMediator : public IStatusMediator {
public:
    using TimerPtr = std::shared_ptr<platform::utility::Timer>;

    virtual int GetHeart() = 0;
    virtual bool IsInfiniteHeart() = 0;
    virtual int MaxHeart() const = 0;
    // Either timer may be missing, or done.
    virtual TimerPtr GetInfiniteHeartTimer() = 0;
    virtual TimerPtr GetHeartTimer() = 0;
    virtual bool IsFull() = 0;
    virtual void AddInfiniteHeartTime(int addMinute) = 0;
    // Gives the lives that have become due.
    virtual void Refill() = 0;
};

}  // namespace game
