/*
 * Renders the game's mixer into a growing stereo buffer as the frame loop's clock advances, and
 * feeds the same samples to the meter. Starting clips are noted at the second that the meter has
 * reached, so their times can be looked up in it later.
 */
#include "loudness/sound_recorder.h"

#include "engine/audio/audio.h"
#include "engine/core/frame_loop.h"
#include "support/sounds.h"

#include <cmath>
#include <fstream>
#include <span>

#include <fmt/format.h>

namespace program {

using namespace engine;

SoundRecorder::SoundRecorder() : beginning(FrameLoop::Current().ClockTime()) {
    FrameLoop& loop = FrameLoop::Current();
    // The callbacks hold this object's address, so a recorder has to stay where it was built.
    for (const FramePhase phase : {FramePhase::Draw, FramePhase::Paused})
        subscriptions.push_back(loop.On(phase, [this] { Listen(); }));
    subscriptions.push_back(Audio::Current().OnStart([this](const AudioClip& clip) {
        starts.push_back({meter.Seconds(), clip.Name()});
    }));
}

void SoundRecorder::Listen() {
    const double seconds = FrameLoop::Current().ClockTime() - beginning;
    const size_t known = samples.size();
    // Rounds the whole time since the beginning and not each frame's share, so that rounding
    // errors don't add up. Doubling after the rounding keeps both sides in step.
    samples.resize(2 * static_cast<size_t>(std::lround(seconds * LoudnessMeter::frequency)));
    const auto heard = std::span(samples).subspan(known);
    if (heard.empty()) return;
    Audio::Current().Render(heard);
    meter.Add(heard);
}

void SoundRecorder::Save(const std::filesystem::path& wav) const {
    std::filesystem::create_directories(std::filesystem::absolute(wav).parent_path());
    WriteSound(wav, samples, 2);
    std::ofstream list(std::filesystem::path(wav).replace_extension("txt"));
    for (const Start& start : starts)
        list << fmt::format("{:7.2f} {:6.1f} {}\n", start.second, meter.At(start.second), start.clip);
}

}  // namespace program
