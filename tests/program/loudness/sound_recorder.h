#pragma once

#include "engine/core/listeners.h"
#include "loudness/loudness_meter.h"

#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

namespace program {

// Listens to the running driven game, in the game's own time and through its own mixer.
class SoundRecorder {
public:
    struct Start {
        double second;
        std::string clip;
    };

    SoundRecorder();

    double Seconds() const { return meter.Seconds(); }
    const LoudnessMeter& Loudness() const { return meter; }
    // Of all sounds and music, in their order.
    const std::vector<Start>& Starts() const { return starts; }
    // And beside it, as text, what began when and how loud it was then.
    void Save(const std::filesystem::path& wav) const;

private:
    void Listen();

    double beginning;
    std::vector<std::int16_t> samples;
    LoudnessMeter meter;
    std::vector<Start> starts;
    std::vector<engine::Subscription> subscriptions;
};

}  // namespace program
