#pragma once

#include "engine/audio/audio_source.h"
#include "engine/scene/scene_object.h"

#include <limits>
#include <string>
#include <vector>

namespace resources {

// A sound with its channels, each of which plays it once at a time. Channels are made when they are needed,
// up to the limit, and stay.
class ClipInfo {
public:
    // Of a start that the limit refuses.
    enum class OnSkip { Warn, KeepQuiet };

    // The channels hang under the parent. The sound itself is read when it is first played.
    ClipInfo(std::string name, engine::SceneObject& parent, OnSkip onSkip)
        : name(std::move(name)), parent(&parent), onSkip(onSkip) {}

    engine::AudioSource& GetPlayer(int index);
    // 0: no limit.
    void SetMaxChannel(int limit);

    // Starts it on a free channel. False when there is none, or when its last start is not `minimumInterval`
    // seconds ago.
    bool Play(float volume, bool loop, float pitch, float minimumInterval);
    void Stop();
    // On any channel, and not at volume 0.
    bool IsPlaying() const;

    // Of all channels.
    void SetVolume(float volume);
    void SetPitch(float pitch);

private:
    static bool IsAvailableAudioSource(const engine::AudioSource* source);
    // Reports a channel that somebody has switched off, once for the clip.
    bool IsPlayingAudioSource(const engine::AudioSource& source) const;

    std::string name;
    engine::SceneObject* parent;
    OnSkip onSkip;
    std::vector<engine::AudioSource*> sources;
    int maxChannel = 0;
    double lastPlayTime = -std::numeric_limits<double>::infinity();  // scaled
    mutable bool activationAsserted = false, enablementAsserted = false;
};

}  // namespace resources
