#pragma once

#include "engine/audio/mixer.h"
#include "engine/core/application.h"
#include "engine/core/mapped_file.h"

#include <atomic>
#include <filesystem>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class AudioClip {
public:
    const std::string& Name() const { return name; }
    // In seconds.
    double Length() const;

private:
    friend class Audio;
    friend class AudioSource;

    std::string name;
    Samples samples;
    // One of them has the samples.
    MappedFile file;
    std::vector<std::int16_t> unpacked;
};

// The sound card and the sounds of a folder, known by their file's name. They wait while the player is away,
// and without a card everything goes on in silence. One is current at a time: the one made last.
class Audio {
public:
    explicit Audio(const std::filesystem::path& folder);
    Audio(const Audio&) = delete;
    Audio& operator=(const Audio&) = delete;
    ~Audio();

    static Audio& Current();
    static bool HasCurrent();

    std::vector<std::string> ClipNames() const;
    // Opened when it is first asked for. None when there is no such sound, or when it can't be read, which
    // the console hears of once.
    const AudioClip* Find(std::string_view name);

    // Of each sound that begins.
    [[nodiscard]] Subscription OnStart(Listeners<const AudioClip&>::Listener listener) {
        return started.Add(std::move(listener));
    }
    // Takes the sound card's place from now on, and gives what is heard while the block lasts: so one can
    // listen to a game that runs on a virtual clock.
    void Render(std::span<std::int16_t> block);

    // Of everything together, 0 to 1.
    float Volume() const { return volume; }
    void SetVolume(float newVolume);

private:
    friend class AudioSource;

    struct File {
        std::filesystem::path path;
        std::unique_ptr<AudioClip> clip;
        bool isDamaged = false;
    };

    std::shared_ptr<Mixer::Voice> Start(const AudioClip& clip, VoiceSettings settings);
    static std::unique_ptr<AudioClip> Open(const std::filesystem::path& path);
    static void Fill(void* audio, unsigned char* stream, int length);
    void Mix(std::span<std::int16_t> block);

    std::map<std::string, File, std::less<>> files;
    Mixer mixer;
    Listeners<const AudioClip&> started;
    std::atomic<bool> isAway = false;
    Subscription pausing = Application::OnPause([this](bool isPaused) { isAway = isPaused; });
    float volume = 1;
    Audio* outer;
};

}  // namespace engine
