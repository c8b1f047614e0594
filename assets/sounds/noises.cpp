/*
 * Supplies the building blocks that several effects share, each a new clip to which the caller can
 * chain more layers. Times, pitches and strengths follow from a loop index, so one call gives a
 * whole run of ticks, splinters or bubbles.
 */
#include "noises.h"

#include <array>

namespace sounds {

Clip Crunch(double pitch, int ticks, std::string_view note) {
    Clip clip(0.8);
    clip.Drop(0, pitch / 7, pitch / 14, 0.08, 0.55).Marimba(0.01, Pitch(note), 0.28);
    for (int i = 0; i < ticks; ++i) {
        const double band = pitch * (i % 2 ? 1.35 : 1);
        // The gaps widen as the ticks fade: i = 4 starts at 0.084 + 0.064 = 0.148 s with 0.5. At i
        // = 9 the strength reaches 0, so keep ticks to nine or fewer.
        clip.Air(0.021 * i + 0.004 * i * i, band, band * 0.6, 0.04, 0.9 - 0.1 * i, 0.05);
    }
    return clip;
}

Clip Clink(std::string_view note) {
    Clip clip(0.9);
    clip.Bell(0, Pitch(note), 0.45, 0.09)
        .Bell(0.045, 1.5 * Pitch(note), 0.2, 0.06)
        .Air(0, 5200, 4000, 0.02, 0.3);
    return clip;
}

Clip Shatter() {
    Clip clip(1.2);
    clip.Air(0, 6000, 2500, 0.16, 0.7, 0.03).Drop(0, 300, 140, 0.08, 0.4);
    const std::array splinters{"E7", "A6", "G7", "C7", "D7", "G6"};
    for (std::size_t i = 0; i < splinters.size(); ++i) {
        const auto step = static_cast<double>(i);
        clip.Bell(0.034 * step, Pitch(splinters[i]), 0.26 - 0.03 * step, 0.07, i % 2 ? 0.5 : -0.5);
    }
    return clip;
}

Clip Bubbles(double pitch, int count) {
    Clip clip(1.2);
    for (int i = 0; i < count; ++i) {
        // Bubbles(210, 4) starts its bubbles at 210, 243.6, 277.2 and 310.8.
        const double from = pitch * (1 + 0.16 * i);
        clip.Drop(0.06 * i, from, from * 1.8, 0.08, 0.6);
    }
    return clip;
}

Clip Served(Clip clip, std::string_view first, std::string_view second) {
    clip.Bell(0.06, Pitch(first), 0.3, 0.16, -0.3).Bell(0.14, Pitch(second), 0.32, 0.22, 0.3);
    return clip;
}

}  // namespace sounds
