/*
 * Stands between the game and QJSound: checks the stored switches, applies the stored volumes and
 * passes the call on. The choices live in one Settings object, which reads them from the
 * preferences when it is built and then answers from memory. Building it also hands the volumes to
 * the sound system. A setter goes through Stored::Set, whose result tells whether anything changed
 * and so whether the sound system has to hear of it.
 */
#include "resources/sound/qj_sound_helper.h"

#include "engine/audio/audio.h"
#include "engine/core/preferences.h"
#include "engine/device/vibrator.h"

namespace resources {

using engine::Preferences;

namespace {

// One setting, read once.
template <typename T>
class Stored {
public:
    Stored(const char* key, T defaultValue) : key(key), value(Read(defaultValue)) {}

    T Get() const { return value; }
    // False when nothing changes.
    bool Set(T newValue) {
        // An unchanged value costs no write and no save, and the false lets the setters skip their
        // follow-up.
        if (newValue == value) return false;
        value = newValue;
        Preferences& preferences = Preferences::Current();
        if constexpr (std::is_same_v<T, bool>) {
            preferences.SetInt(key, value ? 1 : 0);
        } else {
            preferences.SetFloat(key, value);
        }
        preferences.Save();
        return true;
    }

private:
    T Read(T defaultValue) const {
        if constexpr (std::is_same_v<T, bool>) {
            // Mirrors Set, which keeps a bool as 1 or 0; a stored number other than 1 reads as
            // false.
            return Preferences::Current().GetInt(key, defaultValue ? 1 : 0) == 1;
        } else {
            return Preferences::Current().GetFloat(key, defaultValue);
        }
    }

    // Must stay declared before value, since members are initialized in this order and Read
    // already uses the key. Only the pointer is kept, so the text has to outlive the object, as a
    // literal does.
    const char* key;
    T value;
};

struct Settings : foundation::Singleton<Settings> {
    // The members below are initialized before this body runs, so the stored volumes are already
    // read.
    Settings() {
        QJSound::Instance().SetVolumeSFX(volumeSFX.Get());
        QJSound::Instance().SetVolumeBGM(volumeBGM.Get());
        engine::Audio::Current().SetVolume(volumeMaster.Get());
    }

    Stored<bool> enableSFX{"Sound.enableSFX", true};
    Stored<bool> enableBGM{"Sound.enableBGM", true};
    Stored<bool> enableHaptic{"Sound.enableHaptic", true};
    Stored<float> volumeMaster{"Sound.volumeMaster", 1};
    Stored<float> volumeSFX{"Sound.volumeSFX", 1};
    Stored<float> volumeBGM{"Sound.volumeBGM", 1};
};

}  // namespace

void QJSoundHelper::Play(std::string_view clipName, bool loop, float pitch, float minimumInterval) {
    Play(clipName, 1.0f, loop, pitch, minimumInterval);
}

void QJSoundHelper::Play(std::string_view clipName, float volume, bool loop, float pitch,
                         float minimumInterval) {
    // The two volumes multiply: a setting of 0.5 and an argument of 0.8 play at 0.4.
    if (EnableSFX()) QJSound::Instance().Play(clipName, VolumeSFX() * volume, loop, pitch, minimumInterval);
}

void QJSoundHelper::PlayOnce(std::string_view clipName, float volume, bool loop, float pitch) {
    // The float as second argument selects the overload with a volume. A clip that runs at volume
    // 0 does not count as playing and is started again.
    if (EnableSFX() && !IsPlaying(clipName)) Play(clipName, volume, loop, pitch);
}

void QJSoundHelper::PlayBGM(std::string_view clipName, int channel, bool loop, bool useFade) {
    if (EnableBGM()) QJSound::Instance().PlayBGM(clipName, VolumeBGM(), channel, loop, useFade);
}

void QJSoundHelper::Vibrate(long androidMillisecs, IOSVibrationType) {
    engine::Vibrator* vibrator = engine::Vibrator::Current();
    // Milliseconds become seconds, 50 giving 0.05. Without the cast the integer division would
    // turn anything under 1000 into 0.
    if (vibrator && vibrator->IsSupported() && EnableHaptic())
        vibrator->Vibrate(static_cast<double>(androidMillisecs) / 1000, 1);
}

bool QJSoundHelper::EnableSFX() {
    return Settings::Instance().enableSFX.Get();
}

void QJSoundHelper::SetEnableSFX(bool enabled) {
    Settings::Instance().enableSFX.Set(enabled);
}

bool QJSoundHelper::EnableBGM() {
    return Settings::Instance().enableBGM.Get();
}

void QJSoundHelper::SetEnableBGM(bool enabled) {
    // Stops the music only on the change from on to off; switching off twice does not fade again.
    if (Settings::Instance().enableBGM.Set(enabled) && !enabled) StopBGMAll();
}

bool QJSoundHelper::EnableHaptic() {
    return Settings::Instance().enableHaptic.Get();
}

void QJSoundHelper::SetEnableHaptic(bool enabled) {
    Settings::Instance().enableHaptic.Set(enabled);
}

float QJSoundHelper::VolumeMaster() {
    return Settings::Instance().volumeMaster.Get();
}

void QJSoundHelper::SetVolumeMaster(float volume) {
    if (Settings::Instance().volumeMaster.Set(volume)) engine::Audio::Current().SetVolume(volume);
}

float QJSoundHelper::VolumeSFX() {
    return Settings::Instance().volumeSFX.Get();
}

void QJSoundHelper::SetVolumeSFX(float volume) {
    if (Settings::Instance().volumeSFX.Set(volume)) QJSound::Instance().SetVolumeSFX(volume);
}

float QJSoundHelper::VolumeBGM() {
    return Settings::Instance().volumeBGM.Get();
}

void QJSoundHelper::SetVolumeBGM(float volume) {
    if (Settings::Instance().volumeBGM.Set(volume)) QJSound::Instance().SetVolumeBGM(volume);
}

}  // namespace resources
