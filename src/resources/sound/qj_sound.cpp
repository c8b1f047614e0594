/*
 * Plays effects by clip name and music on numbered channels, over a map with one ClipInfo for each
 * name the audio system lists. Instance builds the map whenever the parent object of the sources
 * is absent. A music channel remembers two clips: the one set last and the one that a running fade
 * is lowering. PlayBGM and StopBGM first call EndFade to settle an unfinished change, and only
 * then begin their own through FadeOut or directly.
 */
#include "resources/sound/qj_sound.h"

#include "engine/audio/audio.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/settings/json_text_asset_loader.h"

#include <algorithm>

#include <fmt/format.h>

namespace resources {

using namespace engine;
using foundation::Debugger;

namespace {

constexpr double pauseBetweenMusic = 0.3;

// The clips need no list: they are all that the game has.
struct QJSoundSettings {
    bool warnOnSkip = true;

    void Fields(JsonFields& fields) { fields("warnOnSkip", warnOnSkip); }
};

// One id for each channel, so that ending a fade leaves the other channels' fades running.
std::string FadeId(int channel) {
    return fmt::format("BGM_Fade_{}", channel);
}

// A channel keeps its source for ever, so the tween needs no watch over it.
Tween FadeVolume(AudioSource& source, float end, double seconds) {
    return TweenTo([&source] { return source.Volume(); },
                   [&source](float volume) { source.SetVolume(volume); }, end, seconds)
        .SetTarget(source.Object());
}

}  // namespace

QJSound& QJSound::Instance() {
    QJSound& sound = Singleton::Instance();
    if (!sound.soundParent) sound.Initialize();
    return sound;
}

void QJSound::Initialize() {
    // Both go together, because the music channels hold pointers into the clips' map. Those
    // pointers survive later inserts, as a std::map does not move its elements.
    clips.clear();
    music.clear();
    SceneObject& parent = Scene::Current().Root().AddChild("+QJSound");
    soundParent = parent;
    QJSoundSettings settings;
    foundation::JsonTextAssetLoader("QJSoundSettings", settings).TryLoad(settings);
    const auto onSkip = settings.warnOnSkip ? ClipInfo::OnSkip::Warn : ClipInfo::OnSkip::KeepQuiet;
    for (const std::string& name : Audio::Current().ClipNames())
        clips.emplace(name, ClipInfo(name, parent, onSkip));
}

ClipInfo* QJSound::FindClipInfoByName(std::string_view clipName) {
    // The map compares with std::less<>, so a string_view is looked up without building a string.
    const auto found = clips.find(clipName);
    const bool isKnown = found != clips.end();
    Debugger::Assert(isKnown, "Can't found audio clip - " + std::string(clipName));
    return isKnown ? &found->second : nullptr;
}

bool QJSound::Play(std::string_view clipName, float volume, bool loop, float pitch, float interval) {
    ClipInfo* clip = FindClipInfoByName(clipName);
    return clip && clip->Play(volume, loop, pitch, interval);
}

void QJSound::Stop(std::string_view clipName) {
    if (ClipInfo* clip = FindClipInfoByName(clipName)) clip->Stop();
}

void QJSound::StopAll() {
    for (auto& [name, clip] : clips)
        clip.Stop();
}

bool QJSound::IsPlaying(std::string_view clipName) {
    const ClipInfo* clip = FindClipInfoByName(clipName);
    return clip && clip->IsPlaying();
}

void QJSound::SetMaxChannelForClip(std::string_view clipName, int maxChannel) {
    if (ClipInfo* clip = FindClipInfoByName(clipName)) clip->SetMaxChannel(maxChannel);
}

void QJSound::SetPitch(std::string_view clipName, float amount, bool useFade) {
    ClipInfo* clip = FindClipInfoByName(clipName);
    if (!clip) return;
    const std::string id = "SetPitch_" + std::string(clipName);
    // Ends a pitch change still under way for this clip, so that two tweens do not write the same
    // pitch, or an old one overwrite the direct setting below.
    Tweens::Complete(id, Callbacks::Skip);
    if (!useFade) {
        clip->SetPitch(amount);
        return;
    }
    // Makes the first channel if the clip has not played yet, so the tween has a source to work
    // on.
    AudioSource& source = clip->GetPlayer(0);
    TweenTo([&source] { return source.Pitch(); }, [&source](float pitch) { source.SetPitch(pitch); }, amount,
            usualFadeTime)
        .SetId(id)
        .SetTarget(source.Object());
}

// Marks the clip as leaving, lowers its first channel to 0 and then stops the clip. The sequence
// is returned so that PlayBGM can append the pause and the next start; StopBGM adds nothing.
Sequence QJSound::FadeOut(int channel, ClipInfo& clip, double seconds) {
    music[channel].leaving = &clip;
    Sequence sequence;
    sequence.SetId(FadeId(channel)).SetTarget(*soundParent);
    sequence.Append(FadeVolume(clip.GetPlayer(0), 0, seconds));
    // Looks the channel up again by number when it runs: a reference taken now would dangle if
    // PlayBGM resized the vector during the fade. The exchange empties leaving, so a later EndFade
    // does not stop the clip a second time.
    sequence.AppendCallback([this, channel] { std::exchange(music[channel].leaving, nullptr)->Stop(); });
    return sequence;
}

void QJSound::EndFade(int channel) {
    // The callbacks are skipped, so neither the stop at the end of FadeOut nor an appended start
    // runs. The stop therefore has to follow by hand.
    Tweens::Complete(FadeId(channel), Callbacks::Skip);
    if (ClipInfo* leaving = std::exchange(music[channel].leaving, nullptr)) leaving->Stop();
}

void QJSound::PlayBGM(std::string_view clipName, float volume, int channel, bool loop, bool useFade) {
    // Channel 2 on an empty list makes channels 0 to 2, the first two without a clip. The number
    // must not be negative.
    if (channel >= static_cast<int>(music.size())) music.resize(channel + 1);
    ClipInfo* next = FindClipInfoByName(clipName);
    // Returns before EndFade, so an unknown name leaves the channel's music and its fade as they
    // are.
    if (!next) {
        Debugger::Error("QJSound.PlayBGM fail : clip not found " + std::string(clipName));
        return;
    }
    EndFade(channel);
    // The new clip is entered at once, even if it starts only after the fade. Say A is fading out
    // for B when C is asked for: EndFade stops A and drops the start of B, previous is B, which is
    // not playing, and C starts without a fade.
    ClipInfo* previous = std::exchange(music[channel].clip, next);
    const auto start = [next, volume, loop] { next->Play(volume, loop, 1, 0); };
    // Music at volume 0 does not count as playing, yet it runs and has to end.
    if (!useFade || !previous || !previous->IsPlaying()) {
        if (previous) previous->Stop();
        start();
    } else if (previous == next) {
        // The music is not restarted; it only takes the new volume, and loop has no effect here.
        next->SetVolume(volume);
    } else {
        // With the usual times the next music starts 0.5 + 0.3 = 0.8 seconds after the call.
        FadeOut(channel, *previous, usualFadeTime).AppendInterval(pauseBetweenMusic).AppendCallback(start);
    }
}

void QJSound::StopBGM(int channel, bool useFade, float fadeTime) {
    if (channel >= static_cast<int>(music.size())) return;
    ClipInfo* clip = music[channel].clip;
    Debugger::Assert(clip, "");
    if (!clip) return;
    // Needed even when the clip itself is silent: it may still be waiting for its start behind
    // another clip's fade.
    EndFade(channel);
    if (useFade && clip->IsPlaying()) {
        FadeOut(channel, *clip, fadeTime);
    } else {
        clip->Stop();
    }
}

void QJSound::StopBGMAll(bool useFade) {
    for (int channel = 0; channel < static_cast<int>(music.size()); ++channel)
        StopBGM(channel, useFade);
}

bool QJSound::IsPlayingBGM(int channel) const {
    if (channel >= static_cast<int>(music.size())) return false;
    const ClipInfo* clip = music[channel].clip;
    return clip && clip->IsPlaying();
}

void QJSound::SetVolumeSFX(float volume) {
    for (auto& [name, clip] : clips) {
        // Compares addresses: a clip counts as music while a channel's clip points to it, which
        // stays so after StopBGM.
        if (std::ranges::find(music, &clip, &MusicChannel::clip) == music.end()) clip.SetVolume(volume);
    }
}

void QJSound::SetVolumeBGM(float volume) {
    for (const MusicChannel& channel : music) {
        if (channel.clip) channel.clip->GetPlayer(0).SetVolume(volume);
    }
}

float QJSound::VolumeOfBGM() const {
    // Answers for channel 0 alone, and 0 while no music has been set there.
    const bool hasClip = !music.empty() && music.front().clip;
    return hasClip ? music.front().clip->GetPlayer(0).Volume() : 0;
}

}  // namespace resources
