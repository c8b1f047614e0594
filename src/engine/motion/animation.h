#pragma once

#include "engine/motion/ease.h"

#include <array>
#include <map>
#include <string>
#include <string_view>
#include <vector>

// Animations as data (docs/animations.md): named states, each a set of tracks that change objects of a
// template over time, and of calls to its components.

namespace engine {

// Position and scale mean x and y; what lies in front of what stays with the code.
enum class AnimatedProperty { Position, Angle, Scale, Color, Opacity, Sprite, Active };

struct AnimatedValue {
    std::array<float, 4> numbers{};
    std::string name;  // of a sprite

    bool operator==(const AnimatedValue&) const = default;
};

struct AnimationKey {
    double time = 0;
    AnimatedValue value;
    Easing easing;  // on the way to this key
};

struct AnimationTrack {
    int thing = 0;       // index into Animation::things
    bool jumps = false;  // from key to key, as sprites and switches do, instead of gliding
    std::vector<AnimationKey> keys;

    AnimatedValue At(double time) const;
};

struct AnimationCall {
    double time = 0;
    std::string operation;
    std::string argument;
};

struct AnimationState {
    std::string name;
    double length = 0;
    bool loops = false;
    std::string next;  // plays after it; without one it keeps its last picture
    std::vector<AnimationTrack> tracks;
    std::vector<AnimationCall> calls;  // in order of time
};

struct Animation {
    // Something that at least one state changes: a property of an object, found by its path from the
    // animator's.
    struct Thing {
        std::string object;
        AnimatedProperty property;

        bool operator==(const Thing&) const = default;
    };

    std::string start;  // the state that plays first
    std::map<std::string, AnimationState, std::less<>> states;
    std::map<std::string, std::string, std::less<>> triggers;  // to the state that each starts
    std::vector<Thing> things;
};

// Throws std::exception with the place of a mistake.
Animation ReadAnimation(std::string_view json);

}  // namespace engine
