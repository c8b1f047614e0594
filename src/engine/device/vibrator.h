#pragma once

#include <utility>
#include <vector>

namespace engine {

// The phone's vibration motor. One is current at a time: the one made last. Where none was made, nothing can
// vibrate.
class Vibrator {
public:
    Vibrator();
    Vibrator(const Vibrator&) = delete;
    Vibrator& operator=(const Vibrator&) = delete;
    virtual ~Vibrator();

    static Vibrator* Current();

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

    bool IsSupported() const override { return isSupported; }
    void SetSupported(bool supported) { isSupported = supported; }
    void Vibrate(double seconds, float amplitude) override;
    // At most 100, the latest last; and forgets them.
    std::vector<Vibration> Take() { return std::exchange(vibrations, {}); }

private:
    bool isSupported = true;
    std::vector<Vibration> vibrations;
};

}  // namespace engine
