/*
 * Synthesises stereo sounds sample by sample and writes them as 16-bit WAV files. The instruments
 * hand a function of time to Add, which mixes it into the left and right buffers, so tones simply
 * sum up and may exceed 1 until the end. Press and Room then work on the whole buffers, so they
 * belong after the tones they should affect. Write comes last: it trims and fades a sound that
 * plays once, scales the loudest sample to the wanted peak and stores the result.
 */
#include "clip.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <fstream>
#include <numbers>
#include <stdexcept>
#include <utility>

namespace sounds {
namespace {

constexpr double turn = 2 * std::numbers::pi;

// Every tone starts and ends softly: a step in the wave would click.
double Softened(double time, double length, double attack, double release) {
    return std::min({time / attack, (length - time) / release, 1.0});
}

// Moves by equal ratios, as the ear hears pitch: halfway from 200 to 800 Hz is 400, not 500. Both
// ends must be above zero.
double Glide(double from, double to, double share) {
    return from * std::pow(to / from, share);
}

// The sum of a tone's partials, whose weights are given from the lowest up; each is `damping` times weaker
// than the one before it, besides. One sine is enough for all: sin((k + 1) x) = 2 cos(x) sin(k x) - sin((k -
// 1) x).
template <std::size_t count>
double Partials(double phase, const std::array<double, count>& weights, double damping = 1) {
    const double twice = 2 * std::cos(phase);
    double sum = 0, previous = 0, current = std::sin(phase), strength = 1;
    for (const double weight : weights) {
        sum += weight * strength * current;
        // The new value is computed from the old `previous` before exchange hands back the old
        // `current`. From sin(0) = 0 and sin(x), the first step gives 2 cos(x) sin(x), which is
        // sin(2x).
        previous = std::exchange(current, twice * current - previous);
        strength *= damping;
    }
    return sum;
}

// An echo that comes back again and again, duller each time.
class Comb {
public:
    explicit Comb(int delay) : line(delay) {}

    // Reads the sample that went in one delay ago before overwriting its place. `dulled` averages
    // neighbouring echoes, which takes off the highs, and the factor 0.74 must stay below 1 or the
    // echoes would grow instead of dying away.
    float Next(float in) {
        const float out = line[place];
        dulled = out * 0.6f + dulled * 0.4f;
        line[place] = in + dulled * 0.74f;
        place = (place + 1) % line.size();
        return out;
    }

private:
    std::vector<float> line;
    std::size_t place = 0;
    float dulled = 0;
};

// Lengths without a common factor, so that the echoes don't fall together.
constexpr std::array leftEchoes{1117, 1289, 1361, 1499};
// Other lengths than on the left make the two sides differ, which gives the room its width. All
// lie between 25 and 35 milliseconds.
constexpr std::array rightEchoes{1151, 1237, 1409, 1543};

void AddEchoes(std::vector<float>& samples, const std::array<int, 4>& delays, float amount, int rounds) {
    std::vector<Comb> combs(delays.begin(), delays.end());
    std::vector<float> echoes(samples.size());
    // The combs keep their contents from round to round while `echoes` is overwritten, so only the
    // last round is heard. The samples stay unchanged until the rounds are over, or the second
    // would echo the first one's echoes.
    for (int round = 0; round < rounds; ++round) {
        for (std::size_t i = 0; i < samples.size(); ++i) {
            float sum = 0;
            for (Comb& comb : combs)
                sum += comb.Next(samples[i]);
            echoes[i] = sum * 0.25f;
        }
    }
    for (std::size_t i = 0; i < samples.size(); ++i)
        samples[i] += amount * echoes[i];
}

// Lowest byte first, as WAV wants it: 0x1234 in two bytes is written as 34 12.
void Put(std::ofstream& out, std::uint32_t value, int bytes) {
    for (int i = 0; i < bytes; ++i)
        out.put(static_cast<char>(value >> 8 * i));
}

}  // namespace

double Pitch(std::string_view note) {
    constexpr std::string_view names = "C D EF G A B";
    // The index in `names` is the number of semitones above C, the blanks standing for the sharps:
    // D is 2, A is 9. A blank would be found too, hence the extra check below.
    const auto step = note.empty() ? names.npos : names.find(note[0]);
    if (step == names.npos || note[0] == ' ') throw std::invalid_argument("no note: " + std::string(note));
    const bool sharp = note.size() > 2 && note[1] == '#';
    const int octave = note.back() - '0';
    // Counted from A4 at 440 Hz: "C5" gives 2 to the power of -9/12 + 1, so 523.25 Hz. The octave
    // is the last character, a single digit.
    return 440 * std::pow(2.0, (static_cast<int>(step) + sharp - 9) / 12.0 + octave - 4);
}

// `right` takes its size from `left`, which works because `left` is declared first in the class.
// Both start as silence.
Clip::Clip(double seconds, Kind clipKind)
    : kind(clipKind), left(static_cast<std::size_t>(seconds * rate)), right(left.size()) {}

template <typename Wave>
void Clip::Add(double at, double length, double side, Wave wave) {
    // The start is an index from the clip's beginning, so `at` must not be negative.
    const auto start = static_cast<std::size_t>(std::lround(at * rate));
    const auto count = static_cast<std::size_t>(length * rate);
    // The squares of both factors add up to 1, so a tone keeps its power wherever it stands: 0.71
    // on both sides in the middle, 0.45 and 0.89 at 0.6.
    const double toLeft = std::sqrt(0.5 * (1 - side)), toRight = std::sqrt(0.5 * (1 + side));
    for (std::size_t i = 0; i < count; ++i) {
        std::size_t place = start + i;
        if (place >= left.size()) {
            if (kind == Kind::Once) return;
            place %= left.size();
        }
        // The wave is called once for each sample, in order, with the time since the tone's own
        // start. Drop and Air rely on this, since they carry state from one call to the next.
        const double value = wave(static_cast<double>(i) / rate);
        left[place] += static_cast<float>(value * toLeft);
        right[place] += static_cast<float>(value * toRight);
    }
}

Clip& Clip::Marimba(double at, double pitch, double volume, double side) {
    // Low bars ring longer.
    const double ring = 0.16 * std::pow(523 / pitch, 0.5);
    // After seven rings the tone is down to e^-7, about a thousandth, so its end isn't heard. The
    // ring is 0.16 seconds at 523 Hz and 0.11 an octave higher.
    const double length = ring * 7;
    Add(at, length, side, [=](double t) {
        const double bar = std::sin(turn * pitch * t) * std::exp(-t / ring) +
                           0.22 * std::sin(turn * 3.93 * pitch * t) * std::exp(-t / (ring * 0.25)) +
                           0.08 * std::sin(turn * 9.2 * pitch * t) * std::exp(-t / 0.012);
        return volume * bar * Softened(t, length, 0.002, 0.02);
    });
    return *this;
}

Clip& Clip::Bell(double at, double pitch, double volume, double ring, double side) {
    const double length = ring * 6;
    Add(at, length, side, [=](double t) {
        const double glass = std::sin(turn * pitch * t) * std::exp(-t / ring) +
                             0.35 * std::sin(turn * 2.004 * pitch * t) * std::exp(-t / (ring * 0.6)) +
                             0.14 * std::sin(turn * 4.07 * pitch * t) * std::exp(-t / (ring * 0.25));
        // The three weights add up to 1.49; 0.75 brings that down to about 1.1, near the other
        // voices.
        return volume * 0.75 * glass * Softened(t, length, 0.003, 0.03);
    });
    return *this;
}

Clip& Clip::Pluck(double at, double pitch, double volume, double side) {
    const double length = 1.1;
    constexpr std::array weights{1.0, 0.2, 0.11, 0.05, 0.04, 0.022};
    Add(at, length, side, [=](double t) {
        // The damping itself falls with time: after 0.5 seconds it is 0.33, so the second partial
        // has a third of its weight and the third a ninth. The string grows duller as it fades.
        const double string = Partials(turn * pitch * t, weights, std::exp(-2.2 * t));
        return volume * string * std::exp(-4.8 * t) * Softened(t, length, 0.003, 0.05);
    });
    return *this;
}

Clip& Clip::Flute(double at, double pitch, double length, double volume, double side) {
    Add(at, length + 0.12, side, [=](double t) {
        // The vibrato shifts the phase, not the pitch: once full, after 0.4 seconds, it sways the
        // pitch by about 1.8 Hz whatever the note.
        const double vibrato = 0.35 * std::sin(turn * 5.1 * t) * std::min(t / 0.4, 1.0);
        const double phase = turn * pitch * t + vibrato;
        return volume * Partials(phase, std::array{1.0, 0.16, 0.05}) * Softened(t, length + 0.12, 0.06, 0.14);
    });
    return *this;
}

Clip& Clip::Pad(double at, double pitch, double length, double volume, double side) {
    const double whole = length + 0.5;
    Add(at, whole, side, [=](double t) {
        // Two strings that are a hair apart beat slowly against each other.
        double strings = 0;
        // At C4, 262 Hz, the two are 0.8 Hz apart, which makes one swell in about 1.3 seconds.
        for (const double tuning : {0.9985, 1.0015}) {
            strings += Partials(turn * pitch * tuning * t, std::array{1.0, 0.22, 0.07});
        }
        return volume * 0.5 * strings * Softened(t, whole, 0.45, 0.5);
    });
    return *this;
}

Clip& Clip::Drop(double at, double from, double to, double length, double volume) {
    double phase = 0;
    Add(at, length, 0, [=](double t) mutable {
        // The phase is summed up step by step because the pitch changes: multiplying the current
        // pitch by the time would make the glide overshoot.
        phase += turn * Glide(from, to, t / length) / rate;
        return volume * std::sin(phase) * std::exp(-3 * t / length) *
               Softened(t, length, 0.004, length * 0.3);
    });
    return *this;
}

Clip& Clip::Air(double at, double from, double to, double length, double volume, double peak) {
    double low = 0, band = 0;
    Add(at, length, 0, [=, this](double t) mutable {
        const double share = t / length;
        // The generator belongs to the clip and starts from a fixed seed, so each run yields the
        // same noise. An Air added in between shifts the noise of those after it in the same clip.
        const double white = static_cast<double>(noise()) / std::minstd_rand::max() * 2 - 1;
        // A state-variable filter: its middle output is the band around the pitch.
        const double tuning = 2 * std::sin(std::numbers::pi * Glide(from, to, share) / rate);
        low += tuning * band;
        band += tuning * (white - low - 0.7 * band);
        // With a peak of 0.5, three quarters through the swell is back to 0.33. A peak of 0 starts
        // at full, and one of 1 swells to the end; neither divides by zero, since the share stays
        // below 1.
        const double swell = share < peak ? share / peak : std::pow((1 - share) / (1 - peak), 1.6);
        return volume * band * swell * Softened(t, length, 0.004, 0.02);
    });
    return *this;
}

Clip& Clip::Press(double limit) {
    const auto most = static_cast<float>(limit);
    for (auto* side : {&left, &right}) {
        // Quiet samples pass nearly unchanged, while one at the limit comes down to 0.76 of it.
        for (float& sample : *side)
            sample = most * std::tanh(sample / most);
    }
    return *this;
}

Clip& Clip::Room(double amount) {
    // A loop is run through twice, so that its beginning hears the echoes of its end.
    const int rounds = kind == Kind::Loop ? 2 : 1;
    AddEchoes(left, leftEchoes, static_cast<float>(amount), rounds);
    AddEchoes(right, rightEchoes, static_cast<float>(amount), rounds);
    return *this;
}

void Clip::RoundEnds() {
    constexpr float silence = 0.001f;
    std::size_t size = left.size();
    while (size > 0 && std::abs(left[size - 1]) < silence && std::abs(right[size - 1]) < silence)
        --size;
    left.resize(size);
    right.resize(size);
    // The fade takes 0.2 seconds, or a third of a sound shorter than 0.6. It runs backwards from
    // the last sample, which becomes exactly zero.
    const std::size_t fade = std::min<std::size_t>(size / 3, rate / 5);
    for (std::size_t i = 0; i < fade; ++i) {
        const float share = static_cast<float>(i) / static_cast<float>(fade);
        left[size - 1 - i] *= share;
        right[size - 1 - i] *= share;
    }
}

void Clip::Write(const std::filesystem::path& file, double peak) {
    // A loop keeps its full length and its ends, or its seam would be heard.
    if (kind == Kind::Once) RoundEnds();
    float loudest = 0;
    for (const auto* side : {&left, &right}) {
        for (const float sample : *side)
            loudest = std::max(loudest, std::abs(sample));
    }
    // Checked before the file is opened and before the division below.
    if (loudest == 0) throw std::logic_error(file.string() + " would be silent");
    // One scale for both sides keeps their balance. A loudest sample of 2 and a peak of 0.5 give
    // 8191.75. The peak must not exceed 1, or samples would no longer fit into 16 bits.
    const double scale = peak / loudest * 32767;

    std::ofstream out(file, std::ios::binary);
    const auto bytes = static_cast<std::uint32_t>(left.size() * 4);
    out << "RIFF";
    // The 36 bytes are what follows this field before the samples: "WAVE", the format block and
    // the head of the data block.
    Put(out, 36 + bytes, 4);
    out << "WAVEfmt ";
    Put(out, 16, 4);
    Put(out, 1, 2);
    Put(out, 2, 2);
    Put(out, rate, 4);
    Put(out, rate * 4, 4);
    Put(out, 4, 2);
    Put(out, 16, 2);
    out << "data";
    Put(out, bytes, 4);
    for (std::size_t i = 0; i < left.size(); ++i) {
        // The cast stores negative samples in two's complement: -1 becomes FF FF.
        Put(out, static_cast<std::uint16_t>(std::lround(left[i] * scale)), 2);
        Put(out, static_cast<std::uint16_t>(std::lround(right[i] * scale)), 2);
    }
    // A stream keeps its failure, so this one check also catches a file that couldn't be opened.
    if (!out.flush()) throw std::runtime_error("can't write " + file.string());
}

}  // namespace sounds
