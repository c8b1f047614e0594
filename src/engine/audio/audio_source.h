#pragma once

#include "engine/audio/audio.h"
#include "engine/scene/component.h"

namespace engine {

// Plays one sound at a time. It falls silent when its object is switched off or goes.
class AudioSource final : public Component {
public:
    const AudioClip* Clip() const { return clip; }
    // Ends what it plays.
    void SetClip(const AudioClip* newClip);

    bool Loops() const { return settings.loops; }
    void SetLoops(bool loops);
    float Volume() const { return settings.volume; }
    void SetVolume(float volume);
    // 2 is twice as fast and an octave higher.
    float Pitch() const { return settings.pitch; }
    void SetPitch(float pitch);

    // From the beginning. Nothing without a clip or while it is not active.
    void Play();
    void Stop();
    // By the game's clock, so that a silent or virtual game goes the same way.
    bool IsPlaying() const;

    void WhenDisabled() override { Stop(); }

private:
    template <typename Action>
    void Change(Action action);
    double Remaining() const;

    const AudioClip* clip = nullptr;
    VoiceSettings settings;
    std::shared_ptr<Mixer::Voice> voice;
    // Seconds of the clip that were left, and when, in unscaled time.
    double remaining = 0;
    double countedAt = 0;
};

}  // namespace engine
