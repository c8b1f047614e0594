#pragma once

#include "engine/motion/tween.h"
#include "engine/scene/handle.h"
#include "engine/scene/scene_object.h"
#include "foundation/diagnostics/singleton.h"
#include "resources/sound/clip_info.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace resources {

// Plays effects and music by name. Music has numbered channels with one clip each. The game talks to
// QJSoundHelper, which knows the player's settings.
class QJSound : public foundation::Singleton<QJSound> {
public:
    static constexpr float usualFadeTime = 0.5f;

    static QJSound& Instance();

    // False when it did not start: see ClipInfo::Play.
    bool Play(std::string_view clipName, float volume = 1, bool loop = false, float pitch = 1,
              float interval = 0);
    void Stop(std::string_view clipName);
    void StopAll();
    bool IsPlaying(std::string_view clipName);
    void SetMaxChannelForClip(std::string_view clipName, int maxChannel);
    void SetPitch(std::string_view clipName, float amount, bool useFade = true);

    // With a fade the clip that plays there first dies away. The same clip then simply goes on.
    void PlayBGM(std::string_view clipName, float volume = 1, int channel = 0, bool loop = true,
                 bool useFade = true);
    void StopBGM(int channel = 0, bool useFade = true, float fadeTime = usualFadeTime);
    void StopBGMAll(bool useFade = true);
    bool IsPlayingBGM(int channel = 0) const;

    // Of everything but the music, and of the music.
    void SetVolumeSFX(float volume);
    void SetVolumeBGM(float volume);
    float VolumeOfBGM() const;

    // None for an unknown name, which is reported.
    ClipInfo* FindClipInfoByName(std::string_view clipName);

private:
    struct MusicChannel {
        ClipInfo* clip = nullptr;     // set last
        ClipInfo* leaving = nullptr;  // dies away to make room for it
    };

    void Initialize();
    engine::Sequence FadeOut(int channel, ClipInfo& clip, double seconds);
    // Ends a change of music where it is, so that nothing starts or goes on unheard after it.
    void EndFade(int channel);

    std::map<std::string, ClipInfo, std::less<>> clips;
    std::vector<MusicChannel> music;
    engine::Handle<engine::SceneObject> soundParent;
};

}  // namespace resources
