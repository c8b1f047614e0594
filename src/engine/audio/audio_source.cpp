/*
 * Plays one clip at a time and reckons from the frame loop's unscaled time how much is left,
 * without asking the mixer.
 */
#include "engine/audio/audio_source.h"

#include "engine/core/frame_loop.h"

#include <cmath>

namespace engine {

void AudioSource::SetClip(const AudioClip* newClip) {
    Stop();
    clip = newClip;
}

void AudioSource::SetLoops(bool loops) {
    Change([&] { settings.loops = loops; });
}

void AudioSource::SetVolume(float volume) {
    Change([&] { settings.volume = volume; });
}

void AudioSource::SetPitch(float pitch) {
    Change([&] { settings.pitch = pitch; });
}

template <typename Action>
void AudioSource::Change(Action action) {
    // What has been played is settled at the old pitch before the action may change it. With 4
    // seconds left, one second at pitch 2 leaves 2.
    remaining = Remaining();
    countedAt = FrameLoop::Current().UnscaledTime();
    action();
    if (voice) Audio::Current().mixer.Change(*voice, settings);
}

double AudioSource::Remaining() const {
    if (!voice) return 0;
    const double left = remaining - (FrameLoop::Current().UnscaledTime() - countedAt) * settings.pitch;
    if (!settings.loops || left > 0) return left;
    // Brings a loop's overrun back into the clip: at a length of 3, a left of -4 becomes 3 - 1 =
    // 2.
    return clip->Length() + std::fmod(left, clip->Length());
}

void AudioSource::Play() {
    Stop();
    if (!clip || !IsActive()) return;
    voice = Audio::Current().Start(*clip, settings);
    remaining = clip->Length();
    countedAt = FrameLoop::Current().UnscaledTime();
}

void AudioSource::Stop() {
    // The Audio may be gone before its sources; then there is only the voice to let go.
    if (voice && Audio::HasCurrent()) Audio::Current().mixer.Stop(*voice);
    voice = nullptr;
}

bool AudioSource::IsPlaying() const {
    return Remaining() > 0;
}

}  // namespace engine
