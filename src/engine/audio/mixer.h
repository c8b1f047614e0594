#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <mutex>
#include <span>
#include <vector>

namespace engine {

// Left and right, one after the other.
using Samples = std::span<const std::int16_t>;

struct VoiceSettings {
    float volume = 1;
    float pitch = 1;
    bool loops = false;
};

// Adds up everything that sounds at one moment. The sound card asks for it on a thread of its own, hence the
// lock. Changes of volume, an early end and a pause are spread over one block so that nothing clicks.
class Mixer {
public:
    class Voice;

    // The samples must outlive the mixer.
    std::shared_ptr<Voice> Start(Samples samples, VoiceSettings settings);
    void Change(Voice& voice, VoiceSettings settings);
    void Stop(Voice& voice);
    void SetVolume(float newVolume);
    // Everything dies away, and waits in silence.
    void SetPaused(bool paused);

    // Writes the next block over `block`.
    void Mix(std::span<std::int16_t> block);

private:
    void Add(Voice& voice, size_t frames);
    // How much of the sum is heard.
    void SlideTo(float target);

    std::mutex mutex;
    float volume = 1;
    bool isPaused = false;
    float share = 1;  // of the sum, as the last block ended
    std::vector<std::shared_ptr<Voice>> voices;
    std::vector<float> sum;
};

}  // namespace engine
