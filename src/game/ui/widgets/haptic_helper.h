#pragma once

namespace game {

// Lets the phone vibrate, if the player has switched that on.
class HapticHelper {
public:
    enum class Power { Light, Medium, Heavy };
    enum class Interval { Short, Medium, Long };

    static void VibrateLevel1() { VibrateInternal(Power::Light); }
    static void VibrateLevel2() { VibrateInternal(Power::Medium); }
    static void VibrateLevel3() { VibrateInternal(Power::Heavy); }
    // So many beats, the first at once. The rest follows by itself.
    static void VibrateRepeat(int repeatCount, Interval interval, Power power);

    static bool IsAvailable();
    // Seconds, and from 0 to 1.
    static double GetDuration(Power power);
    static float GetAmplitude(Power power);
    static double ToSecond(Interval interval);

private:
    static void VibrateInternal(Power power);
};

}  // namespace game
