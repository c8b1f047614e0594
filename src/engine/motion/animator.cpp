/*
 * Plays the states of an animation by writing the values of their tracks to scene objects and
 * calling components. Start makes a state the current one, remembers or puts back what objects
 * were like, and wakes the animator; Advance then moves the time, lets Show write the picture and
 * makes the calls that are due. Writing and calling can run code that starts another state or ends
 * this one, so Advance and Show compare the current state with the one they began with before they
 * go on. Pointers to states lead into the animation, which the animator holds as long as it uses
 * them.
 */
#include "engine/motion/animator.h"

#include "engine/scene/drawing/drawable.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/sprite_holder.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"

#include <algorithm>

namespace engine {

// Stops first, because Restore still needs the old animation to know what each thing is. The
// remembered state is dropped too, as it points into that animation.
void Animator::SetAnimation(std::string_view name) {
    WhenDisabled();
    animationName = name;
    animation = nullptr;
    first = nullptr;
    if (IsActive()) WhenEnabled();
}

void Animator::Play(std::string_view name) {
    const AnimationState* wanted = Find(name);
    if (!wanted) return;
    if (!IsActive()) {
        // WhenEnabled takes it up; of several requests the last one counts.
        first = wanted;
    } else if (wanted != state) {
        Start(*wanted);
    }
}

void Animator::PlayFromStart(std::string_view name) {
    if (state && state == Find(name)) {
        Start(*state);
    } else {
        Play(name);
    }
}

void Animator::SetFrozen(bool yes) {
    // Only the change from frozen to not frozen wakes it. The time stood still meanwhile, so the
    // state goes on where it was.
    if (std::exchange(frozen, yes) && !frozen && state) Wake();
}

// Unlike Play, this starts a state anew that plays already, and an inactive animator doesn't
// remember it.
void Animator::SetTrigger(std::string_view trigger) {
    if (!Load()) return;
    const auto found = animation->triggers.find(trigger);
    const AnimationState* wanted = Find(found == animation->triggers.end() ? trigger : found->second);
    if (wanted && IsActive()) Start(*wanted);
}

bool Animator::Load() {
    if (!animation && !animationName.empty()) animation = Motion::Current().animations.Find(animationName);
    return animation != nullptr;
}

const AnimationState* Animator::Find(std::string_view name) {
    if (!Load()) return nullptr;
    const auto found = animation->states.find(name);
    if (found != animation->states.end()) return &found->second;
    Motion::Current().missingStates.Report(animationName + "/" + std::string(name));
    return nullptr;
}

void Animator::WhenEnabled() {
    // Another component of the object may have been quicker to ask for a state.
    if (state || !Load()) return;
    // Emptied as it is taken, so that the next activation begins with the animation's own first
    // state again.
    const AnimationState* wanted = std::exchange(first, nullptr);
    if (!wanted && !animation->start.empty()) wanted = &animation->states.at(animation->start);
    if (wanted) Start(*wanted);
}

// The state is cleared before anything is put back, so a Show that is under way sees that its
// state has ended and leaves the things alone, which are gone by then.
void Animator::WhenDisabled() {
    Sleep();
    state = nullptr;
    for (size_t i = 0; i < things.size(); ++i)
        Restore(i);
    // A pool empties all handles to what it takes back.
    things.clear();
}

void Animator::Bind() {
    for (const Animation::Thing& described : animation->things) {
        // Added even when the object isn't found, because tracks use the index: without thing 1,
        // thing 2 must still be in place 2. Read and Write skip the empty one.
        Thing& thing = things.emplace_back();
        SceneObject* object = described.object.empty() ? &Object() : Object().Find(described.object);
        if (!object) {
            Motion::Current().missingStates.Report(animationName + ": object " + described.object);
            continue;
        }
        thing.object = object;
        thing.group = object->Get<GroupOpacity>();
        thing.drawable = object->Get<Drawable>();
        // A bare pointer to the same object as the drawable, so its users ask the handle of the
        // drawable first.
        thing.picture = dynamic_cast<SpriteHolder*>(thing.drawable.Get());
    }
}

// What the new state doesn't touch is put back. What an earlier state changed already keeps its
// first remembered value: if one state moves an object from 0 to 5 and the next moves it on to 9,
// it returns to 0 in the end. The first picture comes with the next Advance, not here.
void Animator::Start(const AnimationState& next) {
    if (things.empty()) Bind();
    state = &next;
    time = 0;
    nextCall = 0;
    std::vector<bool> isTouched(things.size());
    for (const AnimationTrack& track : next.tracks)
        isTouched[track.thing] = true;
    for (size_t i = 0; i < things.size(); ++i) {
        if (!isTouched[i]) {
            Restore(i);
        } else if (!things[i].isChanged) {
            Keep(i);
        }
    }
    Wake();
}

bool Animator::Advance(double seconds) {
    // Hooks may start another state while this one is shown.
    if (frozen) return state && !Show();
    double left = seconds * speed;
    while (state) {
        // Never goes past the end of the state, so its last keys and calls are reached. What is
        // left goes to the next state: of 0.5 seconds, a state with 0.2 to go leaves 0.3 for the
        // one after it.
        const double step = std::min(left, state->length - time);
        time += step;
        left -= step;
        if (!Show()) return state;
        const AnimationState* const played = state;
        while (nextCall < played->calls.size() && played->calls[nextCall].time <= time) {
            // Counted before the call: if the call starts the same state anew, nextCall is 0
            // afterwards, which is how the check below notices it.
            Call(played->calls[nextCall++]);
            // The call may have started another state, this one anew, or ended everything.
            if (state != played || nextCall == 0 || frozen) return state;
        }
        if (time < state->length) return true;
        // Repeating a state of length 0 would use up no time, and the loop would not end.
        if (state->loops && state->length > 0) {
            time = 0;
            nextCall = 0;
        } else if (!state->next.empty()) {
            Start(animation->states.at(state->next));
        } else {
            // The state stays set, which keeps its picture and lets Play see that it was played
            // already.
            return false;
        }
        if (left <= 0) return true;
    }
    return false;
}

// One that fails must not keep the animation from going on: the next call may be what a task waits for.
void Animator::Call(const AnimationCall& call) {
    // A copy: the call may add and remove components.
    std::vector<Handle<Component>> components;
    for (const auto& component : Object().Components())
        components.emplace_back(component.get());
    try {
        // The first component that answers true ends the search. A handle may have become empty
        // through a call before it.
        for (const Handle<Component>& component : components) {
            if (component && component->Call(call.operation, call.argument)) return;
        }
        Motion::Current().missingStates.Report(animationName + ": operation " + call.operation);
    } catch (const std::exception& error) {
        Console::Write(ConsoleEntry::Error,
                       animationName + ": " + call.operation + " failed: " + error.what());
    }
}

bool Animator::Show() {
    const AnimationState* const shown = state;
    for (const AnimationTrack& track : shown->tracks) {
        Thing& thing = things[track.thing];
        const AnimatedValue value = track.At(time);
        // Sprites and switches are set only when the track's value changes, gliding values each
        // time.
        if (track.jumps && value == thing.shown) continue;
        // Noted before writing, since Write may switch off the animator's object, which clears the
        // things and leaves this reference dangling.
        thing.shown = value;
        Write(track.thing, value);
        if (state != shown) return false;
    }
    return true;
}

void Animator::Keep(size_t index) {
    Thing& thing = things[index];
    thing.isChanged = true;
    // Makes the first picture be written even if it equals the one from an earlier state.
    thing.shown.reset();
    thing.before = Read(index);
    // Kept as a reference to the sprite, because Read has no value for sprites.
    if (thing.drawable && thing.picture) thing.spriteBefore = thing.picture->Shown();
}

void Animator::Restore(size_t index) {
    Thing& thing = things[index];
    // The mark goes before the value is written, so hooks that lead back here find nothing more to
    // restore.
    if (!std::exchange(thing.isChanged, false)) return;
    const Animation::Thing& described = animation->things[index];
    // Its own object stays off: that is what ended the state.
    if (described.object.empty() && described.property == AnimatedProperty::Active) return;
    if (described.property != AnimatedProperty::Sprite) {
        Write(index, thing.before);
    } else if (thing.drawable && thing.picture) {
        thing.picture->SetSprite(std::exchange(thing.spriteBefore, nullptr));
    }
}

AnimatedValue Animator::Read(size_t index) const {
    const Thing& thing = things[index];
    if (!thing.object) return {};
    const SceneObject& object = *thing.object;
    switch (animation->things[index].property) {
        case AnimatedProperty::Position:
            return {{object.LocalPosition().x, object.LocalPosition().y}, {}};
        case AnimatedProperty::Angle:
            return {{object.LocalAngles().z}, {}};
        case AnimatedProperty::Scale:
            return {{object.LocalScale().x, object.LocalScale().y}, {}};
        case AnimatedProperty::Active:
            return {{object.IsSwitchedOn() ? 1.0f : 0.0f}, {}};
        case AnimatedProperty::Opacity:
            // Write prefers the group in the same way; otherwise the remembered opacity would go
            // back to the wrong one.
            if (thing.group) return {{thing.group->Opacity()}, {}};
            return {{thing.drawable ? thing.drawable->Opacity() : 1}, {}};
        case AnimatedProperty::Color: {
            const Color tint = thing.drawable ? thing.drawable->Tint() : Color();
            return {{tint.r, tint.g, tint.b, tint.a}, {}};
        }
        case AnimatedProperty::Sprite:
            break;
    }
    return {};
}

void Animator::Write(size_t index, const AnimatedValue& value) {
    const Thing& thing = things[index];
    if (!thing.object) return;
    SceneObject& object = *thing.object;
    const auto& [x, y, z, w] = value.numbers;
    switch (animation->things[index].property) {
        case AnimatedProperty::Position:
            // The depth is the object's present one, so code may change it while an animation
            // moves the object.
            object.SetLocalPosition({x, y, object.LocalPosition().z});
            break;
        case AnimatedProperty::Angle:
            object.SetLocalAngle(x);
            break;
        case AnimatedProperty::Scale:
            object.SetLocalScale({x, y, object.LocalScale().z});
            break;
        case AnimatedProperty::Active:
            object.SetActive(x != 0);
            break;
        case AnimatedProperty::Opacity:
            if (thing.group) {
                thing.group->SetOpacity(x);
            } else if (thing.drawable) {
                thing.drawable->SetOpacity(x);
            }
            break;
        case AnimatedProperty::Color:
            if (thing.drawable) thing.drawable->SetTint({x, y, z, w});
            break;
        case AnimatedProperty::Sprite:
            if (thing.drawable && thing.picture)
                thing.picture->SetSprite(GetScene().Assets().sprites.Find(value.name));
            break;
    }
}

void Animator::Describe(Fields& fields) {
    fields.Add("animation", animationName).Add("frozen", frozen);
    fields.Set<float>("speed", [this](float given) { speed = given; });
}

}  // namespace engine
