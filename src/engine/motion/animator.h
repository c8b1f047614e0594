#pragma once

#include "engine/graphics/sprite.h"
#include "engine/motion/motion.h"
#include "engine/scene/component.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Drawable;
class GroupOpacity;
class SceneObject;
class SpriteHolder;

// Plays the states of an animation on its object and those below it. It begins with the animation's first
// state each time that it becomes active. What a state changed is as before once another state leaves it
// alone.
//
// Names are told apart by case. One that doesn't exist is reported once and changes nothing.
class Animator final : public Component, Animated {
public:
    void SetAnimation(std::string_view name);

    // A state that plays already, or has come to its end, goes on as it is. On an inactive animator: begins
    // with that state the next time.
    void Play(std::string_view state);
    // The same, but also a state that plays already begins again, with all its calls.
    void PlayFromStart(std::string_view state);
    // Starts the state that the animation has for the trigger, or the state of that name.
    void SetTrigger(std::string_view trigger);

    // None while nothing plays.
    const AnimationState* State() const { return state; }
    // 0 stands still, 2 is twice as fast.
    double Speed() const { return speed; }
    void SetSpeed(double newSpeed) { speed = newSpeed; }
    // A frozen one keeps its picture and calls nobody; a state that it is told to play shows its first
    // picture. One that is switched off would put everything back.
    bool IsFrozen() const { return frozen; }
    void SetFrozen(bool yes);

    void WhenEnabled() override;
    void WhenDisabled() override;
    void Describe(Fields& fields) override;

private:
    // One of the animation's things, and what it was like before a state changed it.
    struct Thing {
        Handle<SceneObject> object;
        Handle<Drawable> drawable;
        Handle<GroupOpacity> group;
        SpriteHolder* picture = nullptr;  // the drawable, if it is one
        bool isChanged = false;
        AnimatedValue before;
        SpriteRef spriteBefore;
        std::optional<AnimatedValue> shown;
    };

    bool Advance(double seconds) override;
    // False without an animation.
    bool Load();
    void Bind();
    const AnimationState* Find(std::string_view name);
    void Start(const AnimationState& next);
    // False when that ended the state: switching an object calls hooks.
    bool Show();
    void Call(const AnimationCall& call);
    void Keep(size_t index);
    void Restore(size_t index);
    AnimatedValue Read(size_t index) const;
    void Write(size_t index, const AnimatedValue& value);

    std::string animationName;
    std::shared_ptr<const Animation> animation;
    std::vector<Thing> things;  // as in the animation, while a state plays
    const AnimationState* state = nullptr;
    const AnimationState* first = nullptr;  // asked for while it was inactive
    double time = 0;
    size_t nextCall = 0;
    double speed = 1;
    bool frozen = false;
};

}  // namespace engine
