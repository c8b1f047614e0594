#pragma once

#include "engine/audio/audio_source.h"
#include "engine/scene/scene_object.h"
#include "foundation/diagnostics/singleton.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace resources {

// A small player beside QJSound, for programs that need no channels: the table "SimpleSound" lists its music
// ("bgm") and its effects ("sfx"). Heeds the same switches.
class SimpleSound : public foundation::Singleton<SimpleSound> {
public:
    // An effect, no sooner than `minimumInterval` seconds after its last start.
    static void Play(std::string_view name, bool loop = false, double minimumInterval = 0.02,
                     float volume = 1);
    // Beside the music that plays already. What plays already goes on.
    static void PlayBGM(std::string_view name, bool loop = true, float volume = 1);
    // Music or an effect.
    static void Stop(std::string_view name);
    static void StopBGM(double fadeSeconds = 0);
    // Of an effect; none for any other name.
    static const engine::AudioClip* GetClip(std::string_view name);

private:
    struct Group {
        std::map<std::string, double, std::less<>> lastPlayTimes;  // by the names that belong to it
        engine::Handle<engine::SceneObject> object;
        std::vector<engine::AudioSource*> sources;

        engine::AudioSource& FreeSource();
        engine::AudioSource* Find(std::string_view name) const;
    };

    // Looks for the table again as long as there is none.
    static SimpleSound& Ready();
    void Initialize();

    Group bgm, sfx;
};

}  // namespace resources
