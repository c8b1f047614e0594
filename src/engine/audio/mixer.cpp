/*
 * Keeps a list of voices and adds them up, block by block, into a float buffer that is then bent
 * into 16-bit samples. Start, Change and Stop only leave their wishes under the lock; the next Mix
 * carries them out. Voices move on, fade and leave the list nowhere but in Mix, through Add.
 */
#include "engine/audio/mixer.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

// The sounds of a big blast add up to more than a sample holds. Cut off, they crackle; so the peaks are bent.
std::int16_t Softened(float sample) {
    // Up to the knee a sample stays as it is. Above it, excess / (excess + room) comes near 1 but
    // not past it, so the cast fits: 50301 has an excess of 26301, three times the room, and
    // becomes 24000 + 8767 * 3 / 4, about 30575.
    constexpr float full = 32767, knee = 24000, room = full - knee;
    const float excess = std::abs(sample) - knee;
    if (excess > 0) sample = std::copysign(knee + room * excess / (excess + room), sample);
    return static_cast<std::int16_t>(std::lround(sample));
}

}  // namespace

class Mixer::Voice {
public:
    Samples samples;
    VoiceSettings settings;
    double position = 0;  // in frames
    float gain = 0;       // as the last block ended
    bool isStopping = false;
    bool isOver = false;
};

std::shared_ptr<Mixer::Voice> Mixer::Start(Samples samples, VoiceSettings settings) {
    auto voice = std::make_shared<Voice>();
    voice->samples = samples;
    voice->settings = settings;
    // Less than one frame: Add must not read from it, and the next Mix drops it.
    voice->isOver = samples.size() < 2;
    const std::lock_guard lock(mutex);
    // Begins at its full gain, so the attack of a sound is not faded in.
    voice->gain = settings.volume * volume;
    voices.push_back(voice);
    return voice;
}

void Mixer::Change(Voice& voice, VoiceSettings settings) {
    const std::lock_guard lock(mutex);
    voice.settings = settings;
}

void Mixer::Stop(Voice& voice) {
    const std::lock_guard lock(mutex);
    voice.isStopping = true;
}

void Mixer::SetVolume(float newVolume) {
    const std::lock_guard lock(mutex);
    volume = newVolume;
}

void Mixer::SetPaused(bool paused) {
    const std::lock_guard lock(mutex);
    isPaused = paused;
}

void Mixer::Mix(std::span<std::int16_t> block) {
    const std::lock_guard lock(mutex);
    sum.assign(block.size(), 0);
    const float target = isPaused ? 0 : 1;
    // Once the pause has faded out, voices are not even added, so their positions stand still and
    // they go on from there afterwards.
    if (share > 0 || target > 0) {
        for (const auto& voice : voices)
            Add(*voice, block.size() / 2);
        SlideTo(target);
    }
    // Lets go of the mixer's share only; a caller that still holds the pointer may go on using the
    // voice.
    std::erase_if(voices, [](const auto& voice) { return voice->isOver; });
    std::ranges::transform(sum, block.begin(), Softened);
}

void Mixer::SlideTo(float target) {
    // With four frames and a pause the factors are 0.75, 0.5, 0.25 and 0. Both sides of a frame
    // get the same one, hence i / 2.
    const float change = (target - share) / static_cast<float>(sum.size() / 2);
    for (size_t i = 0; change != 0 && i < sum.size(); ++i)
        sum[i] *= share + change * static_cast<float>(i / 2 + 1);
    share = target;
}

void Mixer::Add(Voice& voice, size_t frames) {
    const size_t length = voice.samples.size() / 2;
    const float target = voice.isStopping ? 0 : voice.settings.volume * volume;
    const float change = (target - voice.gain) / static_cast<float>(frames);
    for (size_t i = 0; i < frames && !voice.isOver; ++i) {
        const auto index = static_cast<size_t>(voice.position);
        // The last frame blends into the first in a loop, and into itself otherwise, so nothing is
        // read past the end.
        const size_t following = index + 1 < length ? index + 1 : voice.settings.loops ? 0 : index;
        const auto fraction = static_cast<float>(voice.position - static_cast<double>(index));
        voice.gain += change;
        for (size_t side = 0; side < 2; ++side) {
            const float here = voice.samples[2 * index + side];
            const float there = voice.samples[2 * following + side];
            sum[2 * i + side] += (here + (there - here) * fraction) * voice.gain;
        }
        voice.position += voice.settings.pitch;
        if (voice.position < static_cast<double>(length)) continue;
        if (voice.settings.loops) {
            // Keeps what overshot the end, so the loop holds its rhythm: with 100 frames, 101.5
            // goes on at 1.5.
            voice.position = std::fmod(voice.position, static_cast<double>(length));
        } else {
            voice.isOver = true;
        }
    }
    // Set outright, so that the rounding of many small steps does not add up from block to block.
    voice.gain = target;
    if (voice.isStopping) voice.isOver = true;
}

}  // namespace engine
