#pragma once

#include <filesystem>
#include <random>
#include <string_view>
#include <vector>

namespace sounds {

// "C4", "F#5": the equal-tempered pitch in Hz.
double Pitch(std::string_view note);

// A sound in the making: instruments add their tones to it, then it is rounded off and written. Times are in
// seconds from its start, volumes are factors, 1 being loud for one voice. `side` is -1 at the left and 1 at
// the right.
class Clip {
public:
    static constexpr int rate = 44100;

    enum class Kind {
        Once,
        // What rings on past the end sounds on at the beginning, so that no seam is heard.
        Loop
    };

    explicit Clip(double seconds, Kind clipKind = Kind::Once);

    // A wooden bar struck with a soft mallet.
    Clip& Marimba(double at, double pitch, double volume, double side = 0);
    // A glass bell; `ring` is the time in which it fades to a third.
    Clip& Bell(double at, double pitch, double volume, double ring = 0.35, double side = 0);
    // A string plucked close to its end.
    Clip& Pluck(double at, double pitch, double volume, double side = 0);
    // A breathy flute with a little vibrato.
    Clip& Flute(double at, double pitch, double length, double volume, double side = 0);
    // A warm, slow chord tone.
    Clip& Pad(double at, double pitch, double length, double volume, double side = 0);
    // A tone that glides from one pitch to another while it fades: bubbles, drops, thuds.
    Clip& Drop(double at, double from, double to, double length, double volume);
    // Air: noise in a band that glides from one pitch to another, swelling until `peak` (0 to 1 of its
    // length).
    Clip& Air(double at, double from, double to, double length, double volume, double peak = 0.1);

    // Bends what would rise above the limit: a blast gets louder without a higher peak.
    Clip& Press(double limit);
    // A small, warm room; `amount` is its share.
    Clip& Room(double amount);

    // Cuts the silence at the end, rounds both ends off, brings the loudest sample to `peak` and writes a
    // WAV.
    void Write(const std::filesystem::path& file, double peak);

private:
    template <typename Wave>
    void Add(double at, double length, double side, Wave wave);
    void RoundEnds();

    Kind kind;
    std::vector<float> left, right;
    std::minstd_rand noise{7};
};

}  // namespace sounds
