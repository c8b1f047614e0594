/*
 * Builds a list of named short effects by layering noise, gliding tones and struck notes on clips,
 * some begun here and some by helpers such as Crunch and Bubbles. Each clip goes through the local
 * add, which scales its peak, gives it the same Room and appends it, so an effect added any other
 * way would stand out from the rest. Served wraps a clip when two closing bells belong on it.
 */
#include "noises.h"
#include "sounds.h"

namespace sounds {

std::vector<Sound> LayerEffects() {
    std::vector<Sound> all;
    const auto add = [&all](std::string name, double peak, Clip clip) {
        // Peaks below are written before the scaling: 0.48 is stored as 0.48 * 0.65 = 0.312.
        all.push_back({std::move(name), peak * inCrowd, std::move(clip.Room(0.12))});
    };
    add("sinker", 0.48, Served(Clip(1.2).Drop(0, 620, 200, 0.16, 0.7), "G5", "C6"));
    // The ribbon, a crack, the glass after it has trembled, then the wood.
    add("cake_showcase5", 0.42, Clip(0.7).Air(0, 1800, 5200, 0.16, 0.7, 0.6).Pluck(0.12, Pitch("G5"), 0.4));
    add("cake_showcase4", 0.45, Clink("E6").Air(0.02, 6200, 3800, 0.06, 0.7));
    Clip glass(1.5);
    // Odd i takes A6, so the bells go G6 A6 G6 A6 G6 and the last starts at 0.24 s, ahead of the
    // Air at 0.33.
    for (int i = 0; i < 5; ++i)
        glass.Bell(0.06 * i, Pitch(i % 2 ? "A6" : "G6"), 0.14, 0.04);
    glass.Air(0.33, 6000, 2500, 0.2, 0.8, 0.03)
        .Bell(0.33, Pitch("E7"), 0.3, 0.09)
        .Bell(0.39, Pitch("C7"), 0.25, 0.1);
    add("cake_showcase3", 0.52, glass);
    add("cake_showcase2", 0.5, Crunch(1100, 5, "E4"));
    add("cake_showcase1", 0.58, Served(Crunch(1000, 7, "C4").Drop(0, 180, 70, 0.2, 0.7), "E6", "G6"));

    add("jellybean_show", 0.42, Served(Bubbles(560, 2), "D6", "A6"));
    Clip crank(0.6);
    // Air and Drop share a start so that they are heard as one click; the sixth click comes at
    // 0.25 s.
    for (int i = 0; i < 6; ++i)
        crank.Air(0.05 * i, 2400, 1800, 0.02, 0.8).Drop(0.05 * i, 420, 300, 0.02, 0.3);
    add("jellybean_lever", 0.3, crank);
    add("jellybean_break", 0.56,
        Shatter()
            .Marimba(0.1, Pitch("A5"), 0.3)
            .Marimba(0.17, Pitch("E5"), 0.3)
            .Marimba(0.26, Pitch("C5"), 0.3));

    add("jam_match", 0.36, Bubbles(300, 1).Bell(0.03, Pitch("G5"), 0.2, 0.08));
    // It swells for a second before it bursts.
    Clip jar(2.2);
    // The last step, i = 10, starts at 0.85 s with 520, the same frequency from which the burst at
    // 1 s falls.
    for (int i = 0; i < 11; ++i)
        jar.Drop(0.085 * i, 200 + 32 * i, 330 + 55 * i, 0.07, 0.3);
    jar.Drop(1, 520, 90, 0.2, 0.9).Bell(1.02, Pitch("C7"), 0.3, 0.12).Air(1.05, 500, 2600, 0.45, 0.6, 0.5);
    add("jam_break", 0.56, jar);

    add("gelato", 0.42,
        Clip(0.7)
            .Air(0, 1900, 600, 0.14, 0.7)
            .Drop(0, 520, 220, 0.11, 0.6)
            .Bell(0.04, Pitch("E6"), 0.15, 0.1));
    add("gelatocup", 0.5, Bubbles(210, 4).Air(0, 1400, 400, 0.3, 0.7));
    add("ice", 0.46, Shatter().Air(0, 3200, 1500, 0.06, 0.8));
    add("cage", 0.46, Clink("G5").Bell(0.09, Pitch("D5"), 0.3, 0.08).Drop(0, 240, 130, 0.07, 0.5));
    add("bubble", 0.36, Bubbles(760, 3));
    add("kettle", 0.48, Bubbles(380, 6).Flute(0, Pitch("A6"), 0.28, 0.25).Air(0, 3000, 5200, 0.3, 0.35, 0.4));

    // The second Drop has three times the frequencies of the first, 630 and 1440 against 210 and
    // 480, and follows it by 0.02 s.
    add("bubblegum_match", 0.4,
        Clip(0.6)
            .Drop(0, 210, 480, 0.24, 0.5)
            .Drop(0.02, 630, 1440, 0.22, 0.5)
            .Air(0, 600, 1500, 0.22, 0.4, 0.7));
    add("bubblegum_break", 0.52, Clip(0.6).Drop(0, 1100, 170, 0.07, 0.9).Air(0, 2800, 900, 0.08, 0.9, 0.02));
    add("madeleine_match", 0.42, Crunch(2100, 2, "G5"));
    add("madeleine_break", 0.48, Served(Clink("C5"), "G5", "E6"));
    add("rolljelly", 0.42, Clip(0.6).Drop(0, 260, 900, 0.2, 0.6).Air(0, 900, 3200, 0.2, 0.5, 0.7));
    add("macaronbox_match", 0.42,
        Bubbles(420, 1).Air(0, 2400, 1800, 0.03, 0.7).Marimba(0.07, Pitch("A5"), 0.35));
    add("macaronbox_break", 0.5,
        Crunch(2400, 7, "E5").Drop(0.45, 800, 160, 0.2, 0.7).Bell(0.62, Pitch("C6"), 0.3, 0.14));
    return all;
}

}  // namespace sounds
