/*
 * Feeds short sounds to a mixer and compares the exact samples that come out, block by block. The
 * voices and the master volume live on in the mixer between blocks, so each expected block depends
 * on the calls and blocks before it.
 */
#include "engine/audio/mixer.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace engine {
namespace {

using testing::Each;
using testing::ElementsAre;

// Blocks of four frames; left and right are the same.
class MixerTest : public testing::Test {
protected:
    Mixer mixer;

    std::vector<int> NextBlock() {
        std::array<std::int16_t, 8> block;
        // Mix has to overwrite the whole block, with zeros where nothing sounds; a sample left
        // alone would show up as 99.
        block.fill(99);
        mixer.Mix(block);
        return {block[0], block[2], block[4], block[6]};
    }
    static std::vector<std::int16_t> Sound(std::initializer_list<std::int16_t> frames) {
        std::vector<std::int16_t> samples;
        for (const std::int16_t frame : frames)
            samples.insert(samples.end(), {frame, frame});
        return samples;
    }
};

TEST_F(MixerTest, AddsSoundsAndEndsThem) {
    const auto quiet = Sound({1000, 2000});
    mixer.Start(quiet, {.volume = 0.5});
    EXPECT_THAT(NextBlock(), ElementsAre(500, 1000, 0, 0));
    EXPECT_THAT(NextBlock(), Each(0));
}

TEST_F(MixerTest, BendsPeaksAndDoesNotCutThemOff) {
    const auto loud = Sound({10000, 20000, 30000, -30000});
    mixer.Start(loud, {});
    mixer.Start(loud, {});
    const auto block = NextBlock();
    // Two equal voices add up to 20000, which passes unchanged. The sums 40000 and 60000 lie
    // beyond 16 bits: they are bent below 32767 but keep their order, and negative peaks mirror
    // positive ones.
    EXPECT_EQ(block[0], 20000);
    EXPECT_GT(block[1], 28000);
    EXPECT_GT(block[2], block[1]);
    EXPECT_LT(block[2], 32767);
    EXPECT_EQ(block[3], -block[2]);
}

TEST_F(MixerTest, LoopsAndChangesPitch) {
    const auto steps = Sound({0, 100, 200, 300});
    const auto voice = mixer.Start(steps, {.pitch = 2, .loops = true});
    // At pitch 2 each output frame moves two frames on, so the four-frame loop is run through
    // twice and the voice stands at its start again.
    EXPECT_THAT(NextBlock(), ElementsAre(0, 200, 0, 200));
    mixer.Change(*voice, {.pitch = 0.5, .loops = false});
    // Half pitch falls between frames, where the mixer interpolates: 50 lies midway between 0 and
    // 100.
    EXPECT_THAT(NextBlock(), ElementsAre(0, 50, 100, 150));
}

// A jump in the wave is heard as a click.
TEST_F(MixerTest, SlidesToANewVolumeAndToSilence) {
    const auto steady = Sound({1000});
    const auto voice = mixer.Start(steady, {.loops = true});
    NextBlock();
    mixer.SetVolume(0.6f);
    // The step from 1 to 0.6 is spread over the block's four frames, 0.1 each. Pausing from 0.6
    // likewise takes 0.15 per frame.
    EXPECT_THAT(NextBlock(), ElementsAre(900, 800, 700, 600));
    mixer.SetPaused(true);
    EXPECT_THAT(NextBlock(), ElementsAre(450, 300, 150, 0));
    EXPECT_THAT(NextBlock(), Each(0));
    mixer.SetPaused(false);
    EXPECT_THAT(NextBlock(), ElementsAre(150, 300, 450, 600));
    // Stopping fades out over one block as well, so the voice is still heard in the next one.
    mixer.Stop(*voice);
    EXPECT_THAT(NextBlock(), ElementsAre(450, 300, 150, 0));
    EXPECT_THAT(NextBlock(), Each(0));
}

}  // namespace
}  // namespace engine
