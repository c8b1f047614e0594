#pragma once

#include <cstdint>
#include <filesystem>
#include <span>

// Writes a WAV file with 44100 samples a second for each channel.
void WriteSound(const std::filesystem::path& file, std::span<const std::int16_t> samples, int channels);
// One of that length, so that tests have sounds to play.
void WriteSound(const std::filesystem::path& file, double seconds);
