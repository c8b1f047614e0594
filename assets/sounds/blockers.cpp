/*
 * Composes a list of named sound effects in code, without any recordings. Most entries start from
 * a clip that a helper returns and lay further tones over it through chained Clip calls; the
 * others start from an empty Clip. All of them pass through one lambda that adds the echoes and
 * sets the peak. Nothing is written here: the caller gets the finished clips with their names and
 * peaks.
 */
#include "noises.h"
#include "sounds.h"

#include <array>

namespace sounds {

std::vector<Sound> BlockerEffects() {
    std::vector<Sound> all;
    // Room comes last because it echoes only what is already in the clip. The peaks below are
    // relative to each other: what is stored is their product with inCrowd.
    const auto add = [&all](std::string name, double peak, Clip clip) {
        clip.Room(0.12);
        all.push_back({std::move(name), peak * inCrowd, std::move(clip)});
    };
    add("macaron", 0.45, Crunch(3400, 3, "A5"));
    add("biscuit2", 0.42, Crunch(2800, 3, "D5"));
    add("biscuit1", 0.5, Crunch(2600, 6, "G5"));
    // The board plays these at half their volume.
    add("waffle2", 0.7, Crunch(1900, 3, "G4"));
    add("waffle1", 0.8, Crunch(1800, 6, "C5"));
    add("tart", 0.5, Served(Crunch(2300, 4, "E5"), "G5", "E6"));
    add("toast", 0.5, Served(Crunch(3000, 5, "C5"), "A5", "D6"));

    add("chocolate_break", 0.48, Crunch(1400, 2, "E4").Drop(0, 900, 300, 0.03, 0.6));
    Clip growth = Bubbles(130, 5).Air(0, 250, 600, 0.4, 0.4, 0.5);
    // Five drops start 0.06 seconds apart, from 0.03 to 0.27; their first pitch climbs from 620 to
    // 980 Hz and their last from 1100 to 1740 Hz.
    for (int i = 0; i < 5; ++i)
        growth.Drop(0.03 + 0.06 * i, 620 + 90 * i, 1100 + 160 * i, 0.06, 0.55);
    add("chocolate_create", 0.42, growth);
    add("rabbit", 0.5, Crunch(1500, 3, "A4").Drop(0.04, 700, 1500, 0.12, 0.3));
    add("bigrabbit_match", 0.48, Crunch(5600, 6, "C4"));
    add("bigrabbit_break", 0.66,
        Served(Crunch(1200, 7, "C5").Drop(0, 170, 60, 0.25, 0.5).Drop(0, 1300, 420, 0.14, 0.5), "G5", "C6"));

    add("lemonade_create", 0.45, Bubbles(520, 1).Air(0.03, 7000, 5000, 0.35, 0.25));
    add("lemonade_earn", 0.48, Served(Bubbles(440, 4), "E6", "A6"));
    // Each topping that goes sounds a note higher.
    const std::array cups{"G6", "E6", "D6", "C6"};
    // The names start at 2: "coffee2" gets G6 and "coffee5" gets C6, so counting down from 5
    // climbs. "coffee1" is made apart, below.
    for (std::size_t i = 0; i < cups.size(); ++i)
        add("coffee" + std::to_string(i + 2), 0.4, Clink(cups[i]).Drop(0, 280, 520, 0.08, 0.4));
    add("coffee1", 0.48, Served(Bubbles(300, 3), "A6", "C7"));
    add("moussecup", 0.48, Shatter().Drop(0.22, 320, 110, 0.14, 0.7));
    add("mousse", 0.48,
        Clip(0.7).Drop(0, 420, 120, 0.13, 0.8).Air(0, 1300, 400, 0.16, 0.6).Drop(0.1, 260, 620, 0.1, 0.4));

    // These come after every move: quiet.
    add("tart_open", 0.25, Clip(0.8).Air(0, 1500, 4500, 0.16, 0.4, 0.6).Bell(0.08, Pitch("A5"), 0.3, 0.12));
    // The first 0.14 seconds stay silent on purpose of timing: writing a clip cuts silence from
    // its end, not from its start.
    add("tart_close", 0.25, Clip(0.8).Drop(0.14, 260, 150, 0.07, 0.5).Bell(0.14, Pitch("D5"), 0.35, 0.1));
    add("oven_off", 0.28,
        Clip(0.7).Air(0, 1400, 250, 0.35, 0.6).Marimba(0, Pitch("G4"), 0.3).Marimba(0.11, Pitch("C4"), 0.3));
    add("oven_on", 0.42,
        Clip(0.8)
            .Air(0, 4000, 3000, 0.02, 0.7)
            .Air(0.04, 220, 1100, 0.35, 0.8, 0.3)
            .Marimba(0.04, Pitch("G4"), 0.3));
    add("oven_break", 0.52,
        Clip(1.6)
            .Drop(0, 240, 90, 0.14, 0.7)
            .Air(0, 1600, 500, 0.18, 0.5)
            .Bell(0.05, Pitch("C7"), 0.45, 0.3));
    add("toaster", 0.48,
        Clip(1.1)
            .Air(0, 3000, 2000, 0.03, 0.8)
            .Drop(0.07, 220, 880, 0.18, 0.6)
            .Bell(0.1, Pitch("G6"), 0.3, 0.18));

    add("muffin", 0.42, Bubbles(340, 1).Marimba(0.02, Pitch("E5"), 0.35));
    add("box", 0.55, Served(Crunch(900, 4, "G4").Air(0, 500, 2200, 0.25, 0.5, 0.3), "C6", "G6"));
    add("jar_match", 0.4, Clink("A5").Drop(0.03, 380, 760, 0.07, 0.35));
    add("jar_break", 0.52, Shatter());
    return all;
}

}  // namespace sounds
