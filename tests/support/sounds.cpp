/*
 * Writes 16-bit WAV files, header fields first and then the samples, as the bytes lie in memory.
 */
#include "support/sounds.h"

#include <fstream>
#include <vector>

namespace {

constexpr std::uint32_t frequency = 44100;

}  // namespace

void WriteSound(const std::filesystem::path& file, std::span<const std::int16_t> samples, int channels) {
    const auto size = static_cast<std::uint32_t>(samples.size_bytes());
    std::ofstream out(file, std::ios::binary);
    // The argument's type decides the width of the field, hence the exact casts below.
    const auto write = [&out](auto number) {
        out.write(reinterpret_cast<const char*>(&number), sizeof number);
    };
    out << "RIFF";
    // The bytes after this field: 4 for WAVE, 24 for the format chunk, 8 for the data chunk's
    // head, then the samples.
    write(36 + size);
    out << "WAVEfmt ";
    write(std::uint32_t(16));
    write(std::uint16_t(1));  // plain samples
    write(static_cast<std::uint16_t>(channels));
    write(frequency);
    write(static_cast<std::uint32_t>(frequency * 2 * channels));
    write(static_cast<std::uint16_t>(2 * channels));
    write(std::uint16_t(16));
    out << "data";
    write(size);
    out.write(reinterpret_cast<const char*>(samples.data()), size);
}

// Half a second gives 22050 samples, all of the value 1000.
void WriteSound(const std::filesystem::path& file, double seconds) {
    WriteSound(file, std::vector<std::int16_t>(static_cast<size_t>(seconds * frequency), 1000), 1);
}
