#include "engine/device/vibrator.h"

namespace engine {
namespace {
// From the oldest to the current one.
std::vector<Vibrator*> vibrators;
}  // namespace

Vibrator::Vibrator() {
    vibrators.push_back(this);
}

Vibrator::~Vibrator() {
    std::erase(vibrators, this);
}

Vibrator* Vibrator::Current() {
    return vibrators.empty() ? nullptr : vibrators.back();
}

void DesktopVibrator::Vibrate(double seconds, float amplitude) {
    if (vibrations.size() == 100) vibrations.erase(vibrations.begin());
    vibrations.push_back({seconds, amplitude});
}

}  // namespace engine
