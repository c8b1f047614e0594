/*
 * Checks the meter against a computed tone, then records a driven game to compare the first sound
 * of each move with the music heard before.
 */
#include "loudness/sound_recorder.h"
#include "support/driven_game.h"

#include <cmath>
#include <numbers>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace program {
namespace {

using testing::StartsWith;

TEST(LoudnessTest, HearsAsTheStandardDoes) {
    // A full tone of 997 Hz on one side has -3.01 LUFS.
    std::vector<std::int16_t> tone(2 * LoudnessMeter::frequency);
    // Fills only the even samples, one side of the interleaved pair, and leaves the other at zero.
    for (size_t i = 0; i < tone.size(); i += 2) {
        const double second = static_cast<double>(i) / 2 / LoudnessMeter::frequency;
        tone[i] =
            static_cast<std::int16_t>(std::lround(32767 * std::sin(2 * std::numbers::pi * 997 * second)));
    }
    LoudnessMeter meter;
    meter.Add(tone);
    EXPECT_NEAR(meter.At(0.3), -3.01, 0.02);
}

TEST(LoudnessTest, EachTapStandsAboveTheMusic) {
    DrivenGame game({"--level", "3"});
    // Built after the game, whose frame loop and audio it subscribes to, and before the wait that
    // it must hear.
    const SoundRecorder recorder;
    game.Wait(5);
    const double music = recorder.Loudness().Median(2, 4);
    EXPECT_GT(music, -35);
    for (int move = 0; move < 3; ++move) {
        // The count before the move is the index of the first sound that the move starts.
        const size_t known = recorder.Starts().size();
        game.Move();
        ASSERT_GT(recorder.Starts().size(), known);
        const SoundRecorder::Start& first = recorder.Starts()[known];
        EXPECT_THAT(first.clip, StartsWith("match"));
        EXPECT_GT(recorder.Loudness().At(first.second), music + 2);
    }
}

}  // namespace
}  // namespace program
