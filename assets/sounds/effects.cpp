/*
 * Composes a game's sound effects as code, grouped by occasion, and returns them as one list of
 * names, peaks and clips. Each group builds its sounds from empty clips: runs of bars or bells
 * carry the tune, gliding drops and bands of air give the body and movement. Most clips then get a
 * little Room, always after their last tone, and go through Add into the shared vector. The peaks
 * set how loud the sounds are against each other, since writing a clip scales it to its peak. No
 * clip depends on another, so one can be changed without touching the rest.
 */
#include "sounds.h"

#include <algorithm>
#include <array>
#include <initializer_list>

namespace sounds {
namespace {

using Notes = std::initializer_list<std::string_view>;

// From low to high, what a growing group climbs along.
constexpr std::array scale{"C5", "D5", "E5", "G5", "A5", "C6", "D6", "E6", "G6", "A6"};

// The notes start `step` seconds apart and don't wait for each other, so they ring on over the
// next ones.
void MarimbaRun(Clip& clip, double at, double step, double volume, Notes notes) {
    for (const auto note : notes) {
        clip.Marimba(at, Pitch(note), volume);
        at += step;
    }
}

// The bells alternate between the two sides, beginning on the left; a step of 0 would strike them
// together.
void BellRun(Clip& clip, double at, double step, double volume, double ring, Notes notes) {
    double side = -0.3;
    for (const auto note : notes) {
        clip.Bell(at, Pitch(note), volume, ring, side);
        at += step;
        side = -side;
    }
}

// The size stretches the blast rather than raising its volumes: from 0.4 to 1, the low thud grows
// from 0.36 to 0.48 seconds and the main burst of air from 0.44 to 0.65.
void Explode(Clip& clip, double at, double size) {
    clip.Drop(at, 190, 42, 0.28 + 0.2 * size, 0.6);
    // A phone's loudspeaker has nothing below 300 Hz: there the blast is this crack.
    clip.Drop(at, 1500, 480, 0.16 + 0.1 * size, 0.7);
    clip.Air(at, 1400, 160, 0.3 + 0.35 * size, 0.9, 0.02);
    clip.Air(at + 0.03, 4200, 900, 0.2 + 0.2 * size, 0.25, 0.05);
}

// The clip comes by value: a caller that passes clip.Room(...) hands over a copy made after the
// echoes were added.
void Add(std::vector<Sound>& all, std::string name, double peak, Clip clip) {
    all.push_back({std::move(name), peak, std::move(clip)});
}

void AddCubes(std::vector<Sound>& all) {
    // Two that take turns, since a board full of cubes says them often.
    const std::array breaking{std::pair{"C5", 520.0}, std::pair{"E5", 600.0}};
    for (std::size_t i = 0; i < breaking.size(); ++i) {
        Clip clip(0.5);
        // The drop ends at 1.9 times its start, almost an octave higher: 520 Hz rises to 988.
        clip.Drop(0, breaking[i].second, breaking[i].second * 1.9, 0.09, 0.7);
        clip.Marimba(0.012, Pitch(breaking[i].first), 0.5);
        clip.Air(0, 2600, 1500, 0.07, 0.3);
        Add(all, "block_match" + std::to_string(i + 1), 0.32, clip.Room(0.12));
    }
    // The tapped group, by its size: the larger, the higher and fuller.
    for (int size = 2; size <= 9; ++size) {
        Clip clip(1.4);
        clip.Drop(0, 420 + 30 * size, 900 + 60 * size, 0.1, 0.5);
        // Whole-number division: sizes 2, 3, 5 and 9 give 1, 2, 3 and 5 notes.
        const int notes = 1 + (size - 1) / 2;
        for (int i = 0; i < notes; ++i) {
            // The notes are neighbours in the scale and end at index size - 1. Size 3 plays D5 and
            // E5, size 9 runs from A5 to G6. A size above 10 would read past the scale's ten
            // notes.
            const double pitch = Pitch(scale[std::max(0, size - 1 - notes + i + 1)]);
            clip.Marimba(0.045 * i, pitch, 0.5);
            // From five cubes on, a faint bell an octave above doubles each bar, on alternating
            // sides.
            if (size >= 5) clip.Bell(0.045 * i, 2 * pitch, 0.1, 0.2, i % 2 ? 0.4 : -0.4);
        }
        // The peak falls from 0.54 to 0.47 as the group grows, since more notes already sound
        // louder.
        Add(all, "match" + std::to_string(size), 0.56 - 0.01 * size, clip.Room(0.15));
    }
    {
        Clip clip(0.6);
        // Two knocks 0.085 seconds apart sink by a semitone, in two octaves at once, each with a
        // low thud below. No Room follows, so they stay dry and short.
        clip.Marimba(0, Pitch("E4"), 0.5).Marimba(0.085, Pitch("D#4"), 0.5);
        clip.Marimba(0, Pitch("E5"), 0.3).Marimba(0.085, Pitch("D#5"), 0.3);
        clip.Drop(0, 200, 150, 0.08, 0.4).Drop(0.085, 180, 130, 0.09, 0.4);
        Add(all, "wrong", 0.3, clip);
    }
    {
        Clip clip(1.2);
        clip.Air(0, 500, 2600, 0.9, 0.5, 0.6);
        // Indices into the scale, jumping about so that no tune forms: G5, C5, C6, D5 and so on.
        // They must stay below ten.
        const std::array order{3, 0, 5, 1, 6, 2, 4, 7, 5};
        for (std::size_t i = 0; i < order.size(); ++i) {
            clip.Marimba(0.07 * static_cast<double>(i), Pitch(scale[order[i]]), 0.35, i % 2 ? 0.5 : -0.5);
        }
        Add(all, "shuffle", 0.45, clip.Room(0.15));
    }
}

void AddCreation(std::vector<Sound>& all) {
    const auto create = [&all](std::string name, double peak, double from, double to, Notes notes) {
        Clip clip(1.6);
        clip.Drop(0, from, to, 0.16, 0.5);
        // The bells start 0.03 seconds in, while the rising drop still sounds, so that both are
        // heard as one event.
        BellRun(clip, 0.03, 0.055, 0.4, 0.3, notes);
        Add(all, std::move(name), peak, clip.Room(0.2));
    };
    create("specialshow", 0.24, 500, 1000, {"C5"});
    create("perfume_make", 0.4, 700, 1500, {"A5", "E6"});
    create("booster_create", 0.3, 400, 1100, {"G5", "C6", "E6"});
    {
        Clip clip(0.9);
        // The air swells for 0.7 of its 0.42 seconds, until 0.29, and the two bells strike as it
        // dies away.
        clip.Air(0, 500, 2400, 0.42, 0.7, 0.7).Bell(0.36, Pitch("G5"), 0.35).Bell(0.4, Pitch("C6"), 0.35);
        Add(all, "booster_move", 0.18, clip.Room(0.2));
    }
}

void AddFiring(std::vector<Sound>& all) {
    {
        // Two heads fly apart: a whistle up, air, and a crackle behind them.
        Clip clip(1.1);
        // The first drop is a low thump that falls, the second the whistle that rises from 620 to
        // 1900 Hz.
        clip.Drop(0, 320, 140, 0.12, 0.7).Drop(0.01, 620, 1900, 0.34, 0.28);
        clip.Air(0, 900, 5200, 0.5, 0.9, 0.15);
        // The gaps are uneven, between 0.04 and 0.08 seconds: even ones would buzz rather than
        // crackle.
        for (const double at : {0.1, 0.15, 0.19, 0.26, 0.31, 0.39})
            clip.Air(at, 5200, 3800, 0.025, 0.7, 0.05);
        Add(all, "firecracker", 0.3, clip.Room(0.15));
    }
    {
        Clip clip(1.2);
        Explode(clip, 0, 0.4);
        Add(all, "bomb", 0.52, clip.Room(0.15));
    }
    {
        // Two pieces whirl round each other for 0.9 seconds, faster and faster, and burst.
        Clip clip(2.2);
        clip.Air(0, 300, 3000, 0.9, 0.8, 0.9);
        double at = 0;
        // Each gap is shorter than the last, from 0.13 down to 0.06 seconds, which gives ten
        // notes, the last at about 0.83. The notes swing between two neighbours of the scale and
        // move up a step after every four. The loop ends just before the burst at 0.88.
        for (int turn = 0; at < 0.84; ++turn) {
            clip.Marimba(at, Pitch(scale[turn % 2 + turn / 4]), 0.16 + 0.2 * at, turn % 2 ? 0.6 : -0.6);
            at += 0.13 - 0.09 * at;
        }
        Explode(clip, 0.88, 0.8);
        Add(all, "bigfirebomb", 0.46, clip.Room(0.18));
    }
    {
        // A shower of bells for as long as the beams fly.
        Clip clip(2);
        for (int i = 0; i < 18; ++i) {
            // Within five bells the pattern is 0, 3, 1, 4, 2, and each next five lie one step
            // higher. The index reaches 6 at most, within the scale.
            const double pitch = Pitch(scale[(i * 3) % 5 + i / 5]);
            clip.Bell(0.05 * i, pitch, 0.22, 0.22, i % 2 ? 0.6 : -0.6);
        }
        clip.Air(0, 1200, 6000, 1, 0.25, 0.7);
        Add(all, "rainbow", 0.42, clip.Room(0.25));
    }
    {
        Clip clip(3.6);
        // The bells grow from 0.06 to 0.18 in volume and the last starts at 1.45, just before the
        // blast at 1.55. The highest index is 8, at i = 28, so more bells would need a look at the
        // scale's length.
        for (int i = 0; i < 30; ++i) {
            const double pitch = Pitch(scale[(i * 3) % 5 + i / 7]);
            clip.Bell(0.05 * i, pitch, 0.06 + 0.004 * i, 0.25, i % 2 ? 0.7 : -0.7);
        }
        for (const auto note : {"C4", "G4", "C5", "E5"})
            clip.Pad(0, Pitch(note), 1.5, 0.09);
        // The air reaches its height at 0.95 of its length, 1.47 seconds, and leads straight into
        // the blast.
        clip.Air(0, 300, 5000, 1.55, 0.4, 0.95);
        Explode(clip, 1.55, 1);
        // Nothing else may come near it: it goes on where other blasts are over.
        clip.Air(1.6, 2600, 700, 0.7, 0.9, 0.1);
        for (const auto note : {"C4", "G4", "C5", "E5", "G5"})
            clip.Pluck(1.55, Pitch(note), 0.35);
        BellRun(clip, 1.6, 0.05, 0.3, 0.5, {"C6", "E6", "G6", "C7"});
        // Press comes after Room so that it bends the echoes as well. Writing scales by the
        // loudest sample: with the top flattened, all the rest comes out louder at the same peak.
        Add(all, "bigrainbow", 0.86, clip.Room(0.25).Press(1));
    }
    {
        // Wings: air that flutters.
        Clip clip(1);
        clip.Drop(0, 500, 1300, 0.5, 0.22);
        // Each puff lasts 0.085 seconds and the next starts after 0.075, so they overlap slightly
        // and the flutter has no holes. They get higher and weaker, from 0.8 to 0.32 in volume.
        for (int i = 0; i < 7; ++i)
            clip.Air(0.075 * i, 900 + 150 * i, 1500 + 200 * i, 0.085, 0.8 - 0.08 * i, 0.4);
        Add(all, "rocket_fly", 0.42, clip.Room(0.12));
    }
    {
        Clip clip(0.8);
        clip.Drop(0, 760, 190, 0.14, 0.8).Air(0, 2200, 700, 0.16, 0.6, 0.03).Marimba(0.01, Pitch("G4"), 0.4);
        Add(all, "rocket_fire", 0.52, clip.Room(0.12));
    }
}

void AddGoals(std::vector<Sound>& all) {
    const auto bells = [&all](std::string name, double peak, double step, double ring, Notes notes) {
        // Long enough for the last bell, since a bell lasts six times its ring; keep the 6 in step
        // with Clip::Bell. "mission_collect" gets 1.24 seconds while its last bell ends at 0.89,
        // which leaves 0.35 for the echoes.
        Clip clip(0.3 + 6 * ring + step * static_cast<double>(notes.size()));
        BellRun(clip, 0, step, 0.45, ring, notes);
        Add(all, std::move(name), peak, clip.Room(0.18));
    };
    bells("mission_collect", 0.3, 0.05, 0.14, {"G5", "C6"});
    bells("mission_complete", 0.48, 0.07, 0.4, {"C5", "E5", "G5", "C6", "E6"});
    bells("coin_get", 0.12, 0.055, 0.16, {"E6", "A6"});
    // The same step and ring as "coin_get", but falling where that one rises.
    bells("coin_use", 0.36, 0.055, 0.16, {"A6", "E6", "C6"});
    bells("star_earn", 0.38, 0.06, 0.35, {"G5", "C6", "E6", "G6"});
    bells("star_use", 0.38, 0.06, 0.3, {"G6", "E6", "C6", "G5"});
    bells("all_collect", 0.36, 0.045, 0.22, {"C6", "E6", "G6"});
    bells("shine", 0.35, 0.04, 0.3, {"E6", "G6", "A6", "C7", "E7"});
    bells("win_upgrade", 0.38, 0.08, 0.3, {"C5", "G5", "C6"});
    bells("win_downgrade", 0.45, 0.1, 0.3, {"G5", "E5", "C5"});
    bells("piggy_coin", 0.42, 0.045, 0.12, {"G6", "E7", "C7", "G7"});
    bells("jackpot_reward", 0.46, 0.085, 0.45, {"C5", "E5", "G5", "C6", "G5", "C6", "E6", "G6", "C7"});
    // A single tick: with this ring the bell lasts just 0.12 seconds. The step has no effect with
    // one note.
    bells("daily_wheel", 0.25, 0, 0.02, {"E6"});
    bells("unlock", 0.38, 0.07, 0.35, {"C5", "C6", "G6"});
    bells("dragon_ability1", 0.4, 0.04, 0.35, {"A5", "C6", "E6", "A6"});
    {
        Clip clip(0.8);
        // The same two notes are struck twice, 0.14 seconds apart, like a knock at a door.
        for (const double at : {0.0, 0.14})
            clip.Marimba(at, Pitch("A5"), 0.5).Marimba(at, Pitch("E5"), 0.35);
        Add(all, "moveleft", 0.5, clip.Room(0.15));
    }
}

void AddEnds(std::vector<Sound>& all) {
    {
        Clip clip(4);
        MarimbaRun(clip, 0, 0.11, 0.5, {"C5", "E5", "G5"});
        for (const auto note : {"C5", "E5", "G5", "C6"})
            clip.Pluck(0.36, Pitch(note), 0.3);
        MarimbaRun(clip, 0.66, 0.11, 0.45, {"A5", "G5"});
        // The pad needs 0.45 seconds to swell, so it starts ahead of the last chord at 0.92 and is
        // full soon after it.
        for (const auto note : {"C4", "G4", "C5", "E5"})
            clip.Pad(0.8, Pitch(note), 1.3, 0.22);
        for (const auto note : {"E5", "G5", "C6", "E6"})
            clip.Pluck(0.92, Pitch(note), 0.3);
        BellRun(clip, 0.95, 0.08, 0.3, 0.5, {"C6", "E6", "G6", "C7", "G6", "C7"});
        Add(all, "clear", 0.56, clip.Room(0.25));
    }
    {
        Clip clip(2);
        clip.Air(0, 500, 3500, 0.35, 0.6, 0.8);
        // The bells start at 0.28, exactly when the air is at its height: 0.8 of 0.35 seconds.
        BellRun(clip, 0.28, 0.05, 0.35, 0.4, {"C5", "E5", "G5", "C6", "E6", "G6"});
        Add(all, "clear_ribbon", 0.44, clip.Room(0.22));
    }
    {
        Clip clip(3);
        MarimbaRun(clip, 0, 0.2, 0.4, {"G4", "E4", "D4"});
        // The same falling run an octave higher and softer, in time with the first, so that it
        // also carries on small loudspeakers.
        MarimbaRun(clip, 0, 0.2, 0.3, {"G5", "E5", "D5"});
        for (const auto note : {"C4", "G3", "C5"})
            clip.Marimba(0.62, Pitch(note), 0.4);
        for (const auto note : {"C4", "G3", "E4"})
            clip.Pad(0.5, Pitch(note), 0.9, 0.14);
        Add(all, "fail", 0.6, clip.Room(0.22));
    }
    {
        Clip clip(1.6);
        MarimbaRun(clip, 0, 0.16, 0.5, {"A4", "G4", "E4"});
        Add(all, "outofmoves", 0.42, clip.Room(0.2));
    }
    {
        Clip clip(1.6);
        MarimbaRun(clip, 0, 0.09, 0.5, {"G4", "C5", "E5", "G5"});
        // The four bars are 0.09 seconds apart, so the bell at 0.36 takes the place of a fifth and
        // crowns the run.
        clip.Bell(0.36, Pitch("C6"), 0.3);
        Add(all, "continue", 0.42, clip.Room(0.2));
    }
}

void AddControls(std::vector<Sound>& all) {
    {
        Clip clip(0.2);
        // A blip that rises within 0.05 seconds, with a tick of air at its front. It is added
        // without Room, so no echo trails behind a quick tap.
        clip.Drop(0, 620, 980, 0.05, 0.7).Air(0, 2400, 1800, 0.018, 0.3);
        Add(all, "button_click", 0.32, clip);
    }
    {
        Clip clip(0.2);
        clip.Drop(0, 740, 1100, 0.045, 0.7).Air(0, 2600, 2000, 0.015, 0.25);
        Add(all, "Marquel_button_click", 0.3, clip);
    }
    {
        Clip clip(0.4);
        clip.Drop(0, 620, 980, 0.05, 0.6).Marimba(0.03, Pitch("G5"), 0.4);
        Add(all, "play", 0.32, clip);
    }
    {
        Clip clip(0.3);
        clip.Drop(0, 520, 820, 0.05, 0.6).Marimba(0.01, Pitch("E5"), 0.3);
        Add(all, "troupel_button_click", 0.3, clip);
    }
    {
        // It sounds together with "popup_in" and "popup_out".
        Clip clip(0.3);
        clip.Drop(0, 300, 520, 0.09, 0.7);
        Add(all, "troupel_popup", 0.24, clip);
    }
    {
        Clip clip(0.1);
        // The bar would ring for about 0.8 seconds, but the clip cuts it at 0.1. The fade on
        // writing covers the last third, so the cut doesn't click.
        clip.Marimba(0, Pitch("C6"), 0.5);
        Add(all, "gauge", 0.2, clip);
    }
    const auto slide = [&all](std::string name, double from, double to, double peak, Notes notes) {
        Clip clip(0.9);
        // The air is loudest at its middle, 0.11 seconds in. "popup_in" and "popup_out" mirror
        // each other, in the glide as well as in the notes.
        clip.Air(0, from, to, 0.22, 0.6, 0.5);
        MarimbaRun(clip, 0.07, 0.06, 0.4, notes);
        Add(all, std::move(name), peak, clip.Room(0.12));
    };
    slide("popup_in", 500, 1800, 0.28, {"C5", "G5"});
    slide("popup_out", 1800, 500, 0.24, {"G5", "C5"});
    slide("reward_appear", 500, 2600, 0.38, {"C5", "E5", "G5", "C6"});
    slide("reward_move", 700, 2600, 0.36, {"G5"});
    {
        Clip clip(2);
        clip.Drop(0, 180, 260, 0.1, 0.6).Air(0.05, 600, 4000, 0.3, 0.5, 0.6);
        // The bells set in at 0.2, just before the air reaches its height at 0.23, so the opening
        // runs into the tune without a gap.
        BellRun(clip, 0.2, 0.05, 0.35, 0.4, {"G5", "C6", "E6", "G6", "C7"});
        Add(all, "reward_open", 0.42, clip.Room(0.22));
    }
    {
        Clip clip(2);
        clip.Marimba(0, Pitch("C4"), 0.6)
            .Drop(0.04, 140, 330, 0.18, 0.5)
            .Air(0.1, 500, 3200, 0.35, 0.45, 0.6);
        BellRun(clip, 0.24, 0.07, 0.35, 0.45, {"C6", "G5", "E6", "C6", "G6", "C7"});
        Add(all, "chest_open2", 0.42, clip.Room(0.22));
    }
    {
        Clip clip(0.8);
        // The second drop runs at three times the pitch of the first, so the leap is still heard
        // where a loudspeaker loses the lower one.
        clip.Marimba(0, Pitch("G3"), 0.45)
            .Marimba(0, Pitch("G5"), 0.4)
            .Drop(0.03, 200, 620, 0.22, 0.4)
            .Drop(0.03, 600, 1860, 0.2, 0.3)
            .Air(0.05, 700, 2000, 0.2, 0.25, 0.4);
        Add(all, "sfx_reward_chest_jump", 0.5, clip.Room(0.1));
    }
}

// What an icon of the home says when it collects.
void AddCollecting(std::vector<Sound>& all) {
    Clip appear(0.5);
    appear.Drop(0, 420, 860, 0.1, 0.6).Marimba(0.06, Pitch("G5"), 0.4);
    Add(all, "collection_appear", 0.35, appear.Room(0.12));

    Clip earn(0.9);
    earn.Drop(0, 520, 300, 0.07, 0.5);
    BellRun(earn, 0, 0.07, 0.4, 0.2, {"E6", "A6"});
    Add(all, "collection_earn", 0.4, earn.Room(0.15));

    Clip complete(1.6);
    MarimbaRun(complete, 0, 0.07, 0.45, {"C5", "E5", "G5"});
    // Three bars 0.07 seconds apart end at 0.14, and the bells go on at 0.21 with the same step:
    // one even climb of six notes, from C5 to G6.
    BellRun(complete, 0.21, 0.07, 0.4, 0.35, {"C6", "E6", "G6"});
    Add(all, "collection_complete", 0.36, complete.Room(0.2));

    Clip gain(0.9);
    gain.Air(0, 600, 4000, 0.2, 0.4, 0.5);
    MarimbaRun(gain, 0.04, 0.06, 0.45, {"G4", "C5", "G5"});
    Add(all, "mission_appear", 0.4, gain.Room(0.15));

    Clip tier(1.3);
    tier.Drop(0, 240, 520, 0.09, 0.5);
    BellRun(tier, 0.03, 0.06, 0.4, 0.3, {"G5", "D6", "G6"});
    Add(all, "pass_tier", 0.34, tier.Room(0.18));
}

void AddSeasonPass(std::vector<Sound>& all) {
    Clip unlock(1.8);
    // A click at the start, a thud at 0.08 and a rush of air from 0.12 on follow each other like a
    // lock that opens; the bells join at 0.16.
    unlock.Drop(0, 900, 500, 0.03, 0.6).Drop(0.08, 300, 160, 0.08, 0.7).Air(0.12, 700, 4500, 0.3, 0.4, 0.5);
    BellRun(unlock, 0.16, 0.06, 0.4, 0.35, {"D5", "A5", "D6", "A6"});
    Add(all, "pass_unlock", 0.4, unlock.Room(0.2));

    Clip earn(2.2);
    MarimbaRun(earn, 0, 0.09, 0.5, {"G4", "C5", "E5", "G5"});
    // The last bar falls at 0.27, so the bells at 0.4 follow after a short breath, longer than the
    // step of 0.09.
    BellRun(earn, 0.4, 0.08, 0.4, 0.5, {"C6", "E6", "G6", "C7"});
    Add(all, "pass_earn", 0.38, earn.Room(0.22));
}

void AddTools(std::vector<Sound>& all) {
    // `play` puts its tones into a clip of 1.5 seconds, enough for each tool here; the silence
    // left at the end is cut on writing. Room comes after it, so the tools needn't add their own.
    const auto tool = [&all](std::string name, double peak, auto play) {
        Clip clip(1.5);
        play(clip);
        Add(all, std::move(name), peak, clip.Room(0.12));
    };
    tool("item_scoop", 0.6, [](Clip& clip) {
        // The air swells until 0.096 seconds, and the falling drop and the bar hit at 0.1: first
        // the swing, then the stroke.
        clip.Air(0, 900, 2600, 0.12, 0.5, 0.8).Drop(0.1, 900, 160, 0.16, 0.9).Marimba(0.1, Pitch("C5"), 0.5);
    });
    tool("item_rollingpin1", 0.55, [](Clip& clip) {
        // Nine thuds 0.06 seconds apart, the last ending at 0.56, lie under a band of air of 0.6
        // that joins them into one roll.
        for (int i = 0; i < 9; ++i)
            clip.Drop(0.06 * i, 190 + 12 * i, 120, 0.08, 0.4)
                .Marimba(0.06 * i, Pitch(i % 2 ? "E5" : "C5"), 0.25);
        clip.Air(0, 350, 900, 0.6, 0.7, 0.5);
    });
    tool("item_rollingpin2", 0.55, [](Clip& clip) {
        clip.Drop(0, 260, 110, 0.15, 0.6).Drop(0, 1100, 500, 0.07, 0.4);
        clip.Marimba(0, Pitch("C5"), 0.5).Marimba(0.08, Pitch("G5"), 0.4);
    });
    tool("item_pastrybag", 0.5, [](Clip& clip) {
        clip.Air(0, 1600, 500, 0.4, 0.6, 0.3);
        // Six blobs, each higher than the one before: the first glides from 300 to 520 Hz, the
        // last from 550 to 970.
        for (int i = 0; i < 6; ++i)
            clip.Drop(0.055 * i, 300 + 50 * i, 520 + 90 * i, 0.07, 0.5);
    });
    tool("item_mixingbowl1", 0.45,
         [](Clip& clip) { clip.Bell(0, Pitch("G5"), 0.3, 0.2).Drop(0, 240, 150, 0.12, 0.6); });
    tool("item_mixingbowl2", 0.5, [](Clip& clip) {
        // Eight strokes of 0.1 seconds follow each other without a gap; the bars go through the
        // lowest four notes of the scale twice.
        for (int i = 0; i < 8; ++i)
            clip.Air(0.1 * i, 700, 1900, 0.1, 0.6, 0.5).Marimba(0.1 * i, Pitch(scale[i % 4]), 0.2);
    });
    tool("item_mixingbowl3", 0.5, [](Clip& clip) { BellRun(clip, 0, 0.06, 0.35, 0.25, {"C5", "G5", "C6"}); });
}

void AddEpisodes(std::vector<Sound>& all) {
    const auto chime = [&all](std::string name, double peak, double step, double ring, Notes notes) {
        Clip clip(2.5);
        // The air lasts as long as the notes take to start, whatever their number: 8 times 0.13,
        // so 1.04 seconds, for "episode_change".
        clip.Air(0, 700, 3200, step * static_cast<double>(notes.size()), 0.25, 0.6);
        BellRun(clip, 0.02, step, 0.35, ring, notes);
        Add(all, std::move(name), peak, clip.Room(0.15));
    };
    chime("star_appear", 0.4, 0.05, 0.2, {"G5", "C6", "E6"});
    chime("scenery_step", 0.42, 0.08, 0.25, {"C5", "G5", "E5", "C6"});
    chime("next_episode", 0.42, 0.1, 0.35, {"G4", "C5", "E5", "G5", "D6"});
    chime("episode_change", 0.42, 0.13, 0.3, {"C5", "D5", "E5", "G5", "A5", "C6", "D6", "E6"});
    Clip clip(3);
    MarimbaRun(clip, 0, 0.14, 0.5, {"C4", "E4", "G4", "C5", "A4", "C5", "E5"});
    // Seven bars 0.14 seconds apart make 0.98, so the bells fall on the next beat. At only 0.03
    // apart they sound almost as one chord.
    BellRun(clip, 0.98, 0.03, 0.35, 0.5, {"C5", "G5", "C6", "E6"});
    Add(all, "episode_clear", 0.5, clip.Room(0.18));
}

}  // namespace

// The order of the calls sets only the order of the list: each clip has its own noise, so a sound
// added to one group leaves the others as they are.
std::vector<Sound> Effects() {
    std::vector<Sound> all;
    AddCubes(all);
    AddCreation(all);
    AddFiring(all);
    AddGoals(all);
    AddEnds(all);
    AddControls(all);
    AddCollecting(all);
    AddSeasonPass(all);
    AddTools(all);
    AddEpisodes(all);
    return all;
}

}  // namespace sounds
