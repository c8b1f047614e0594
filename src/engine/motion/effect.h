#pragma once

#include "engine/graphics/color.h"
#include "engine/graphics/geometry.h"

#include <string>
#include <string_view>
#include <vector>

// Particle effects as data (docs/animations.md): shards that fly apart, sparkles, smoke.

namespace engine {

// Each particle draws its own value from it.
struct EffectRange {
    float min = 0, max = 0;
};

// A number that changes over a particle's life: values at even distances, straight lines in between.
struct LifeCurve {
    std::vector<float> values{1};

    float At(float part) const;
};

// Sends out particles of one kind. Lengths in design units, times in seconds, angles in degrees.
struct EffectEmitter {
    std::vector<std::string> sprites;  // each particle takes one of them,
    std::vector<Color> tints;          // and one of these

    float delay = 0;
    int burst = 0;       // so many at once
    float rate = 0;      // and so many a second
    float duration = 0;  // for so long
    bool loops = false;  // and then all over again

    Vec2 area;             // they begin anywhere in this rectangle about the object
    EffectRange distance;  // moved on in their direction by so much
    EffectRange direction{0, 360};
    EffectRange speed;
    Vec2 gravity;
    float drag = 0;  // the part of its speed that a particle would lose in a second

    EffectRange life{1, 1};
    EffectRange size{1, 1};
    EffectRange angle;
    EffectRange spin;
    bool pointsAhead = false;  // turned to where it flies
    LifeCurve growth;
    LifeCurve opacity;

    bool staysBehind = false;  // when the object moves on
    bool glows = false;        // adds its light to what is behind
};

struct Effect {
    std::vector<EffectEmitter> emitters;
};

// Throws std::exception with the place of a mistake.
Effect ReadEffect(std::string_view json);

}  // namespace engine
