/*
 * Keeps the desktop's list at 100 vibrations by dropping the oldest one first.
 */
#include "engine/device/vibrator.h"

namespace engine {

void DesktopVibrator::Vibrate(double seconds, float amplitude) {
    if (vibrations.size() == 100) vibrations.erase(vibrations.begin());
    vibrations.push_back({seconds, amplitude});
}

}  // namespace engine
