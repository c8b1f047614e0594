/*
 * Plays one named sound over a list of audio sources, its channels. Play picks a source that is
 * active and silent; when none is left and no limit is set, it has GetPlayer add one. The list
 * only grows, so an index keeps meaning the same channel, and stopping, volume and pitch go to the
 * whole list.
 */
#include "resources/sound/clip_info.h"

#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/debugger.h"

#include <algorithm>
#include <utility>

#include <fmt/format.h>

namespace resources {

using engine::AudioSource;

// Fills the list up to the index: GetPlayer(2) on a new clip makes three channels, with the
// suffixes _0, _1 and _2. The index must be 0 or more.
AudioSource& ClipInfo::GetPlayer(int index) {
    while (static_cast<int>(sources.size()) <= index) {
        engine::SceneObject& object = parent->AddChild(fmt::format("{}_{}", name, sources.size()));
        AudioSource& source = object.Add<AudioSource>();
        source.SetVolume(0);
        sources.push_back(&source);
    }
    return *sources[index];
}

void ClipInfo::SetMaxChannel(int limit) {
    maxChannel = limit;
    // The channels are made ahead here because Play adds none while a limit is set.
    if (limit >= 1) GetPlayer(limit - 1);
}

bool ClipInfo::Play(float volume, bool loop, float pitch, float minimumInterval) {
    const double now = engine::FrameLoop::Current().Time();
    // Measured from the last start that succeeded, as a refused one leaves lastPlayTime alone.
    // With an interval of 0.5 and a start at 10.0, a call at 10.3 is refused and one at 10.5 goes
    // on.
    if (now - lastPlayTime < minimumInterval) return false;
    const auto free = std::ranges::find_if(sources, IsAvailableAudioSource);
    if (free == sources.end() && maxChannel > 0) {
        if (onSkip == OnSkip::Warn) {
            foundation::Debugger::Warning(fmt::format(
                "QJSoundHelper : ChannelCount({}) for clip[{}] exceeded. skipping..", maxChannel, name));
        }
        return false;
    }
    // The size is the index just past the end, so exactly one channel is added.
    AudioSource& source = free != sources.end() ? **free : GetPlayer(static_cast<int>(sources.size()));
    source.SetClip(engine::Audio::Current().Find(name));
    source.SetLoops(loop);
    source.SetVolume(volume);
    source.SetPitch(pitch);
    source.Play();
    lastPlayTime = now;
    return true;
}

void ClipInfo::Stop() {
    for (AudioSource* source : sources)
        source->Stop();
}

bool ClipInfo::IsPlaying() const {
    return std::ranges::any_of(sources,
                               [this](const AudioSource* source) { return IsPlayingAudioSource(*source); });
}

bool ClipInfo::IsAvailableAudioSource(const AudioSource* source) {
    return source->IsActive() && !source->IsPlaying();
}

bool ClipInfo::IsPlayingAudioSource(const AudioSource& source) const {
    if (source.IsActive()) return source.IsPlaying() && source.Volume() > 0;
    const bool isObjectOff = !source.Object().IsActive();
    // The exchange marks the matching flag and yields its old value, so a switched-off object and
    // a disabled source are each reported once.
    if (!std::exchange(isObjectOff ? activationAsserted : enablementAsserted, true)) {
        foundation::Debugger::Log(foundation::LogLevel::Assert,
                                  fmt::format("AudioSource is not {}: {}, maxCount: {}",
                                              isObjectOff ? "active" : "enabled", name, maxChannel));
    }
    return false;
}

void ClipInfo::SetVolume(float volume) {
    for (AudioSource* source : sources)
        source->SetVolume(volume);
}

void ClipInfo::SetPitch(float pitch) {
    for (AudioSource* source : sources)
        source->SetPitch(pitch);
}

}  // namespace resources
