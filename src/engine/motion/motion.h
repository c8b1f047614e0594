#pragma once

#include "engine/graphics/missing_names.h"
#include "engine/motion/animation.h"
#include "engine/motion/data_library.h"
#include "engine/motion/effect.h"
#include "engine/motion/tween.h"

#include <filesystem>
#include <vector>

namespace engine {

class Motion;

// Something that moves in the animation phase of the frames, for as long as it has something to show.
class Animated {
public:
    Animated() = default;
    Animated(const Animated&) = delete;
    Animated& operator=(const Animated&) = delete;
    virtual ~Animated() { Sleep(); }

protected:
    void Wake();
    void Sleep();

private:
    friend class Motion;

    // By that much scaled time. False when it has come to rest.
    virtual bool Advance(double seconds) = 0;

    Motion* home = nullptr;  // while it is awake
};

// Everything that moves by itself: the tweens, the animators and the effects, with the animations and effects
// that the game knows by name. One is current at a time: the one made last.
class Motion {
public:
    Motion() = default;
    // With the folders `animations` and `effects` of the game's assets.
    explicit Motion(const std::filesystem::path& assets);
    Motion(const Motion&) = delete;
    Motion& operator=(const Motion&) = delete;
    ~Motion();

    static Motion& Current();

    DataLibrary<Animation> animations{"animation", &ReadAnimation};
    DataLibrary<Effect> effects{"effect", &ReadEffect};
    MissingNames missingStates{"animation state"};

private:
    friend class Animated;

    Motion* MakeCurrent();
    void Advance();

    Motion* outer = MakeCurrent();
    Tweens tweens;
    std::vector<Animated*> awake;  // none in place of one that fell asleep during a phase
    FrameSubscription subscription = FrameLoop::Current().On(FramePhase::Animation, [this] { Advance(); });
};

}  // namespace engine
