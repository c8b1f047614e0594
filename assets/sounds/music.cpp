#include "sounds.h"

#include <array>
#include <map>
#include <sstream>

namespace sounds {
namespace {

// A piece of music as it is read: bars of chords, and a melody in which "E5:2" is a note of two beats, "-:1"
// a rest.
struct Piece {
    int beatsPerBar;
    double beat;
    std::string chords;
    std::string melody;
};

// The bass note first.
const std::map<std::string, std::vector<std::string>> chordNotes{
    {"C", {"C3", "E4", "G4", "C5"}},  {"G", {"G2", "D4", "G4", "B4"}},   {"G/B", {"B2", "D4", "G4", "D5"}},
    {"Am", {"A2", "E4", "A4", "C5"}}, {"Em", {"E3", "E4", "G4", "B4"}},  {"F", {"F2", "C4", "F4", "A4"}},
    {"Dm", {"D3", "D4", "F4", "A4"}}, {"C/G", {"G2", "E4", "G4", "C5"}}, {"G7", {"G2", "D4", "F4", "B4"}},
};

std::vector<std::vector<double>> Chords(const Piece& piece) {
    std::vector<std::vector<double>> chords;
    std::istringstream names(piece.chords);
    for (std::string name; names >> name;) {
        chords.emplace_back();
        for (const auto& note : chordNotes.at(name))
            chords.back().push_back(Pitch(note));
    }
    return chords;
}

template <typename Play>
void PlayMelody(const Piece& piece, Play play) {
    double at = 0;
    std::istringstream notes(piece.melody);
    for (std::string note; notes >> note;) {
        const auto colon = note.find(':');
        const double length = std::stod(note.substr(colon + 1)) * piece.beat;
        if (note[0] != '-') play(at, Pitch(note.substr(0, colon)), length);
        at += length;
    }
}

}  // namespace

// A music box and a waltz on plucked strings, for a shop in the morning sun. After 24 bars the strings rest
// while the box tells something else, and then join in again.
Sound HomeMusic() {
    const Piece piece{
        3, 0.6,
        "C G/B Am Em F C Dm G  C Em Am F C/G G7 C C  F G Em Am F G C G7 "
        "Am Em F C Am Em F G  C G/B Am Em F C Dm G  C Am F C Dm G C G7",
        "E5:2 G5:1  D5:2 B4:1  C5:1 E5:1 A5:1  G5:3  A5:2 C6:1  G5:2 E5:1  F5:1 E5:1 D5:1  G5:3 "
        "E5:2 G5:1  G5:2 B5:1  A5:2 C6:1  A5:1 F5:1 A5:1  G5:2 E5:1  F5:1 D5:1 B4:1  C5:3  -:3 "
        "A5:1 G5:1 A5:1  B5:2 G5:1  G5:1 E5:1 G5:1  C6:3  A5:2 F5:1  D5:1 G5:1 B5:1  C6:3  -:1 D5:1 F5:1 "
        "E5:2 A5:1  G5:3  F5:1 A5:1 C6:1  G5:3  C6:2 A5:1  B5:2 G5:1  A5:2 F5:1  G5:2 -:1 "
        "E5:1 G5:1 C6:1  B5:2 G5:1  A5:1 E5:1 C5:1  G5:3  A5:1 G5:1 F5:1  E5:2 G5:1  F5:1 A5:1 D6:1  B5:3 "
        "C6:2 G5:1  E5:2 A5:1  A5:1 C6:1 A5:1  G5:3  F5:2 A5:1  G5:1 F5:1 D5:1  C5:3  -:1 D5:1 F5:1"};
    const auto chords = Chords(piece);
    const double bar = piece.beatsPerBar * piece.beat;
    Clip clip(bar * static_cast<double>(chords.size()), Clip::Kind::Loop);
    for (std::size_t i = 0; i < chords.size(); ++i) {
        const double at = bar * static_cast<double>(i);
        const bool stringsRest = i >= 24 && i < 32;
        clip.Pluck(at, chords[i][0], 0.34, -0.2);
        for (const int beat : {1, 2}) {
            for (std::size_t note = 1; note < chords[i].size() && !stringsRest; ++note) {
                // Strummed, not struck.
                clip.Pluck(at + piece.beat * beat + 0.012 * static_cast<double>(note), chords[i][note], 0.085,
                           0.35);
            }
        }
        for (std::size_t note = 1; note < chords[i].size(); ++note)
            clip.Pad(at, chords[i][note], bar, 0.035, -0.3);
    }
    PlayMelody(piece, [&clip](double at, double pitch, double) {
        clip.Bell(at, pitch, 0.24, 0.55, 0.15).Bell(at + 0.004, 2 * pitch, 0.05, 0.3, -0.3);
    });
    return {"bgm_main", 0.3, clip.Room(0.3)};
}

// A marimba that keeps walking, with room above it for the sounds of the board. In the second of its three
// parts it only strolls, and a low flute sings to itself.
Sound LevelMusic() {
    const Piece piece{4, 0.56,
                      "C Am F G C Am Dm G  Em Am F C Dm Em F G "
                      "F C Dm Am F C Dm G  F Em Dm C Am F G G "
                      "C G/B Am Em F C Dm G  C G/B Am F Dm Em F G",
                      "E5:2 G5:1 A5:1  G5:3 -:1  A5:1.5 C6:0.5 A5:1 F5:1  G5:3 -:1 "
                      "E5:2 G5:1 C6:1  A5:3 -:1  F5:1 A5:1 G5:1 F5:1  D5:3 -:1 "
                      "G5:2 B5:2  A5:3 -:1  A5:1 G5:1 F5:1 A5:1  G5:3 -:1 "
                      "F5:1 A5:1 D6:2  B5:1 G5:1 E5:2  F5:1 G5:1 A5:1 C6:1  B5:2 -:2 "

                      "A4:3 G4:1  E4:3 -:1  F4:3 E4:1  C4:3 -:1  A4:3 C5:1  G4:3 -:1  F4:2 A4:2  G4:3 -:1 "
                      "C5:3 A4:1  B4:3 G4:1  A4:3 F4:1  G4:3 -:1  E4:2 A4:2  A4:2 C5:2  B4:2 D5:2  G4:2 -:2 "

                      "C6:1.5 B5:0.5 G5:1 E5:1  G5:3 -:1  A5:1.5 G5:0.5 E5:1 C5:1  E5:3 -:1 "
                      "F5:1.5 G5:0.5 A5:1 C6:1  G5:2 E5:2  F5:1.5 E5:0.5 D5:1 F5:1  G5:3 -:1 "
                      "C6:1.5 B5:0.5 G5:1 E5:1  D6:2 B5:1 G5:1  C6:1.5 B5:0.5 A5:1 E5:1  A5:3 -:1 "
                      "A5:1.5 F5:0.5 D5:1 F5:1  G5:1.5 E5:0.5 B4:1 E5:1  A5:1 C6:1 A5:1 F5:1  G5:3 -:1"};
    // Notes of the chord, in quavers; 0 is a rest. One bar for each part.
    constexpr std::array<std::array<int, 8>, 3> walks{
        {{1, 3, 2, 3, 1, 3, 2, 3}, {0, 0, 0, 0, 1, 0, 2, 0}, {1, 2, 3, 2, 3, 2, 1, 2}}};
    const auto chords = Chords(piece);
    const double bar = piece.beatsPerBar * piece.beat;
    Clip clip(bar * static_cast<double>(chords.size()), Clip::Kind::Loop);
    for (std::size_t i = 0; i < chords.size(); ++i) {
        const double at = bar * static_cast<double>(i);
        const auto& chord = chords[i];
        const auto& walk = walks[i / 16];
        clip.Pluck(at, chord[0], 0.32);
        if (walk[0]) clip.Pluck(at + 2.5 * piece.beat, chord[0], 0.2);
        for (std::size_t step = 0; step < walk.size(); ++step) {
            if (!walk[step]) continue;
            const double when = at + piece.beat * 0.5 * static_cast<double>(step);
            clip.Marimba(when, chord[walk[step]], step % 4 ? 0.13 : 0.18, step % 2 ? 0.4 : -0.4);
            if (step % 2) clip.Air(when, 6500, 5200, 0.05, 0.05);
        }
        for (std::size_t note = 1; note < chord.size(); ++note)
            clip.Pad(at, chord[note], bar, 0.03);
    }
    PlayMelody(piece, [&](double at, double pitch, double length) {
        clip.Flute(at, pitch, length * 0.92, 0.09);
        // A phone's loudspeaker would swallow the low flute.
        const bool isLow = !walks[static_cast<std::size_t>(at / bar + 0.01) / 16][0];
        if (isLow) clip.Pluck(at, 2 * pitch, 0.11, 0.3);
    });
    return {"bgm_play", 0.26, clip.Room(0.25)};
}

}  // namespace sounds
