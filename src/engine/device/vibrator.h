#pragma once

#include "engine/device/phone_service.h"

#include <utility>
#include <vector>

namespace engine {

// The phone's vibration motor. Where there is none, nothing can vibrate.
class Vibrator : public PhoneService<Vibrator> {
public:
    virtual bool IsSupported() const = 0;
    // The amplitude goes from 0 to 1.
    virtual void Vibrate(double seconds, float amplitude) = 0;
};

// Stands in for the motor on a computer: remembers the last things that it was asked for.
class DesktopVibrator final : public Vibrator {
public:
    struct Vibration {
        double seconds;
        float amplitude;

        bool operator==(const Vibration&) const = default;
    };

    bool IsSupported() const override { return true; }
    void Vibrate(double seconds, float amplitude) override;
    // At most 100, the latest last; and forgets them.
    std::vector<Vibration> Take() { return std::exchange(vibrations, {}); }

private:
    std::vector<Vibration> vibrations;
};

}  // namespace engine
