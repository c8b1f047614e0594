#pragma once

#include <filesystem>

// Writes a WAV file of that length, so that tests have sounds to play.
void WriteSound(const std::filesystem::path& file, double seconds);
