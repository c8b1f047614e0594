#include "engine/audio/audio_pause.h"

#include <atomic>

namespace engine {
namespace {

// The sound card's thread reads it.
std::atomic<bool> isAudioPaused = false;

}  // namespace

bool AudioPause::IsSet() {
    return isAudioPaused;
}

void AudioPause::Set(bool paused) {
    isAudioPaused = paused;
}

}  // namespace engine
