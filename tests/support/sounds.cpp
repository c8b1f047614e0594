#include "support/sounds.h"

#include <cstdint>
#include <fstream>
#include <vector>

void WriteSound(const std::filesystem::path& file, double seconds) {
    constexpr std::uint32_t frequency = 44100;
    const std::vector<std::int16_t> samples(static_cast<size_t>(seconds * frequency), 1000);
    const auto size = static_cast<std::uint32_t>(samples.size() * 2);
    std::ofstream out(file, std::ios::binary);
    const auto write = [&out](auto number) {
        out.write(reinterpret_cast<const char*>(&number), sizeof number);
    };
    out << "RIFF";
    write(36 + size);
    out << "WAVEfmt ";
    write(std::uint32_t(16));
    write(std::uint16_t(1));  // plain samples
    write(std::uint16_t(1));  // one channel
    write(frequency);
    write(frequency * 2);
    write(std::uint16_t(2));
    write(std::uint16_t(16));
    out << "data";
    write(size);
    out.write(reinterpret_cast<const char*>(samples.data()), size);
}
