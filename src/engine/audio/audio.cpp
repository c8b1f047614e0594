#include "engine/audio/audio.h"

#include "engine/audio/audio_pause.h"
#include "engine/core/console.h"

#include <cstring>
#include <stdexcept>

#include <SDL.h>
#include <SDL_mixer.h>

namespace engine {
namespace {

constexpr int frequency = 44100;
constexpr int channelCount = 2;
// A sound must follow the finger at once: 512 frames are 12 ms.
constexpr int framesPerBlock = 512;

Audio* current = nullptr;

bool Open() {
    return SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 &&
           Mix_OpenAudioDevice(frequency, AUDIO_S16SYS, channelCount, framesPerBlock, nullptr, 0) == 0;
}

void OpenSilently() {
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
    if (!Open()) throw std::runtime_error(std::string("no sounds can be read: ") + Mix_GetError());
}

}  // namespace

double AudioClip::Length() const {
    return static_cast<double>(samples.size()) / channelCount / frequency;
}

Audio::Audio(const std::filesystem::path& folder) : outer(current) {
    if (!Open()) {
        Console::Write(ConsoleEntry::Warning, std::string("The game plays without sound: ") + Mix_GetError());
        OpenSilently();
    }
    if (std::filesystem::is_directory(folder)) {
        for (const auto& entry : std::filesystem::directory_iterator(folder)) {
            const auto extension = entry.path().extension();
            if (extension == ".wav" || extension == ".ogg") files[entry.path().stem()].path = entry.path();
        }
    }
    Mix_SetPostMix(&Audio::Fill, this);
    current = this;
}

Audio::~Audio() {
    // The next device would begin with this one's mixer.
    Mix_SetPostMix(nullptr, nullptr);
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    current = outer;
}

Audio& Audio::Current() {
    if (!current) throw std::logic_error("there is no Audio object");
    return *current;
}

bool Audio::HasCurrent() {
    return current != nullptr;
}

std::vector<std::string> Audio::ClipNames() const {
    std::vector<std::string> names;
    for (const auto& [name, file] : files)
        names.push_back(name);
    return names;
}

const AudioClip* Audio::Find(std::string_view name) {
    const auto found = files.find(name);
    if (found == files.end()) return nullptr;
    File& file = found->second;
    if (file.clip || file.isDamaged) return file.clip.get();

    // Opened and closed here: the mixer library forgets to close files that it can't read.
    SDL_RWops* source = SDL_RWFromFile(file.path.c_str(), "rb");
    Mix_Chunk* chunk = source ? Mix_LoadWAV_RW(source, 0) : nullptr;
    if (source) SDL_RWclose(source);
    if (!chunk) {
        file.isDamaged = true;
        Console::Write(ConsoleEntry::Error, file.path.string() + " can't be read: " + Mix_GetError());
        return nullptr;
    }
    file.clip = std::make_unique<AudioClip>();
    file.clip->name = found->first;
    file.clip->samples.resize(chunk->alen / sizeof(std::int16_t));
    std::memcpy(file.clip->samples.data(), chunk->abuf, file.clip->samples.size() * sizeof(std::int16_t));
    Mix_FreeChunk(chunk);
    return file.clip.get();
}

void Audio::SetVolume(float newVolume) {
    volume = newVolume;
    mixer.SetVolume(newVolume);
}

void Audio::Fill(void* audio, unsigned char* stream, int length) {
    if (AudioPause::IsSet()) return;
    static_cast<Audio*>(audio)->mixer.Mix(
        {reinterpret_cast<std::int16_t*>(stream), length / sizeof(std::int16_t)});
}

}  // namespace engine
