/*
 * Opens the sound device, finds the sounds of a folder and feeds the device from the engine's own
 * mixer. The constructor only notes paths; Find opens a clip on first use and keeps it. Start
 * hands the samples to the mixer, and the device's thread draws them through Fill and Mix.
 * SDL_mixer itself only opens the device, decodes files and calls the hook.
 */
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

// Each Audio remembers the one before it in outer and puts it back when it ends, so they must end
// in the reverse order of their making.
Audio* current = nullptr;

bool OpenDevice() {
    // The final 0 allows the device no other format: SDL converts if need be, and the constants
    // above hold for every block and clip.
    return SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 &&
           Mix_OpenAudioDevice(frequency, AUDIO_S16SYS, channelCount, framesPerBlock, nullptr, 0) == 0;
}

void OpenSilently() {
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    // SDL picks its driver when the subsystem starts, so that is shut down first. A silent device
    // is still needed, since SDL_mixer decodes files into the format of an open one.
    SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
    if (!OpenDevice()) throw std::runtime_error(std::string("no sounds can be read: ") + Mix_GetError());
}

template <typename T>
T NumberAt(std::string_view bytes, size_t place) {
    T number;
    // Copied because a number in the file need not be aligned for its type. The caller makes sure
    // that the bytes are there.
    std::memcpy(&number, bytes.data() + place, sizeof number);
    return number;
}

// Of a file that holds what the device plays, as the game's own do. Empty for any other.
Samples PlainSamplesIn(std::string_view wav) {
    constexpr size_t riffHeader = 12, chunkHeader = 8, formatSize = 16;
    if (!wav.starts_with("RIFF") || wav.substr(0, riffHeader).substr(8) != "WAVE") return {};
    bool isPlain = false;
    for (size_t place = riffHeader; place + chunkHeader <= wav.size();) {
        const std::string_view kind = wav.substr(place, 4);
        const size_t size = NumberAt<std::uint32_t>(wav, place + 4);
        place += chunkHeader;
        // The loop's condition keeps place within the file, so this subtraction can't wrap, as
        // adding a huge size to place could. A chunk that claims more than there is makes the file
        // not plain.
        if (size > wav.size() - place) return {};
        if (kind == "fmt " && size >= formatSize) {
            // Uncompressed PCM with the device's channels, rate and 16 bits; anything else is left
            // to SDL_mixer.
            isPlain = NumberAt<std::uint16_t>(wav, place) == 1 &&
                      NumberAt<std::uint16_t>(wav, place + 2) == channelCount &&
                      NumberAt<std::uint32_t>(wav, place + 4) == frequency &&
                      NumberAt<std::uint16_t>(wav, place + 14) == 16;
        } else if (kind == "data") {
            // The format has to come before the data; if it hasn't, the file counts as not plain.
            if (!isPlain) return {};
            constexpr size_t frameSize = sizeof(std::int16_t) * channelCount;
            // Points into the file's bytes without a copy, so they must outlive the result. Only
            // whole frames count: 10 bytes hold 2 frames of 4 bytes, which gives 4 samples.
            return {reinterpret_cast<const std::int16_t*>(wav.data() + place),
                    size / frameSize * channelCount};
        }
        // Chunks begin at even places.
        place += size + size % 2;
    }
    return {};
}

}  // namespace

double AudioClip::Length() const {
    // Samples count both channels: 88200 of them are 44100 frames, or one second.
    return static_cast<double>(samples.size()) / channelCount / frequency;
}

Audio::Audio(const std::filesystem::path& folder) : outer(current) {
    if (!OpenDevice()) {
        Console::Write(ConsoleEntry::Warning, std::string("The game plays without sound: ") + Mix_GetError());
        OpenSilently();
    }
    if (std::filesystem::is_directory(folder)) {
        for (const auto& entry : std::filesystem::directory_iterator(folder)) {
            // Files that differ only in extension share one entry, and the path met last stays.
            const auto extension = entry.path().extension();
            if (extension == ".wav" || extension == ".ogg") files[entry.path().stem()].path = entry.path();
        }
    }
    // From here on the device's thread may call Fill.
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
    // A file that failed once isn't tried again: its clip is null, and that is the answer.
    if (file.clip || file.isDamaged) return file.clip.get();

    file.clip = Open(file.path);
    if (file.clip) {
        file.clip->name = found->first;
    } else {
        file.isDamaged = true;
        Console::Write(ConsoleEntry::Error, file.path.string() + " can't be read: " + Mix_GetError());
    }
    return file.clip.get();
}

std::unique_ptr<AudioClip> Audio::Open(const std::filesystem::path& path) {
    auto clip = std::make_unique<AudioClip>();
    // Reading minutes of music would take longer than several frames.
    clip->file = MappedFile(path);
    clip->samples = PlainSamplesIn(clip->file.Bytes());
    if (!clip->samples.empty()) return clip;

    // The mapping is of no use now; the decoded copy takes its place.
    clip->file = {};
    // Opened and closed here: the mixer library forgets to close files that it can't read.
    SDL_RWops* source = SDL_RWFromFile(path.c_str(), "rb");
    Mix_Chunk* chunk = source ? Mix_LoadWAV_RW(source, 0) : nullptr;
    if (source) SDL_RWclose(source);
    if (!chunk) return nullptr;
    // The chunk's length is in bytes, and its memory goes with Mix_FreeChunk, hence the copy.
    clip->unpacked.resize(chunk->alen / sizeof(std::int16_t));
    std::memcpy(clip->unpacked.data(), chunk->abuf, clip->unpacked.size() * sizeof(std::int16_t));
    clip->samples = clip->unpacked;
    Mix_FreeChunk(chunk);
    return clip;
}

void Audio::SetVolume(float newVolume) {
    volume = newVolume;
    mixer.SetVolume(newVolume);
}

std::shared_ptr<Mixer::Voice> Audio::Start(const AudioClip& clip, VoiceSettings settings) {
    started.Call(clip);
    return mixer.Start(clip.samples, settings);
}

void Audio::Render(std::span<std::int16_t> block) {
    // Without its hook the device no longer draws from the mixer; otherwise both would move the
    // voices on and each would miss parts.
    Mix_SetPostMix(nullptr, nullptr);
    Mix(block);
}

void Audio::Fill(void* audio, unsigned char* stream, int length) {
    // SDL gives the length in bytes: a block of 512 frames is 2048 bytes, or 1024 samples.
    static_cast<Audio*>(audio)->Mix({reinterpret_cast<std::int16_t*>(stream), length / sizeof(std::int16_t)});
}

void Audio::Mix(std::span<std::int16_t> block) {
    // Asked anew for each block, so a pause takes hold with the next one.
    mixer.SetPaused(isAway || AudioPause::IsSet());
    mixer.Mix(block);
}

}  // namespace engine
