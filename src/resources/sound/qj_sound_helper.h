#pragma once

#include "resources/sound/qj_sound.h"

#include <string_view>

namespace resources {

enum class IOSVibrationType { NONE = -1, LIGHT, MIDIUM, HEAVY };

// The game's way to sounds and vibration: keeps what the player chose in the settings, on this device, and
// heeds it.
class QJSoundHelper {
public:
    // An effect, at the effects' volume or a part of it; no sooner than `minimumInterval` seconds after its
    // last start.
    static void Play(std::string_view clipName, bool loop = false, float pitch = 1,
                     float minimumInterval = 0);
    static void Play(std::string_view clipName, float volume, bool loop = false, float pitch = 1,
                     float minimumInterval = 0);
    // Only while it does not play.
    static void PlayOnce(std::string_view clipName, float volume = 1, bool loop = false, float pitch = 1);
    static bool IsPlaying(std::string_view clipName) { return QJSound::Instance().IsPlaying(clipName); }
    static void Stop(std::string_view clipName) { QJSound::Instance().Stop(clipName); }
    static void StopAll() { QJSound::Instance().StopAll(); }
    static void SetMaxChannelForClip(std::string_view clipName, int maxChannel) {
        QJSound::Instance().SetMaxChannelForClip(clipName, maxChannel);
    }

    static void PlayBGM(std::string_view clipName, int channel = 0, bool loop = true, bool useFade = true);
    static void StopBGM(int channel = 0, bool useFade = true, float fadeTime = QJSound::usualFadeTime) {
        QJSound::Instance().StopBGM(channel, useFade, fadeTime);
    }
    static void StopBGMAll(bool useFade = true) { QJSound::Instance().StopBGMAll(useFade); }

    // An Android phone goes by the length alone.
    static void Vibrate(long androidMillisecs, IOSVibrationType iosVibrationType = IOSVibrationType::NONE);

    // The settings. Each is stored at once when it changes. Music that is switched on begins with the next
    // PlayBGM.
    static bool EnableSFX();
    static void SetEnableSFX(bool enabled);
    static bool EnableBGM();
    static void SetEnableBGM(bool enabled);
    static bool EnableHaptic();
    static void SetEnableHaptic(bool enabled);
    static float VolumeMaster();
    static void SetVolumeMaster(float volume);
    static float VolumeSFX();
    static void SetVolumeSFX(float volume);
    static float VolumeBGM();
    static void SetVolumeBGM(float volume);
};

}  // namespace resources
