#pragma once

namespace game {

// Lets the phone vibrate, unless the player has switched that off.
class HapticHelper {
public:
    enum class Power { Light, Medium, Heavy };
    enum class Interval { Short, Medium, Long };

    static void VibrateLevel1() { Vibrate(Power::Light); }
    static void VibrateLevel2() { Vibrate(Power::Medium); }
    static void VibrateLevel3() { Vibrate(Power::Heavy); }
    // So many beats, the first at once. The rest follows by itself.
    static void VibrateRepeat(int repeatCount, Interval interval, Power power);

private:
    static void Vibrate(Power power);
};

}  // namespace game
