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

}  // namespace engine
