/*
 * Turns the JSON of an animation into an Animation and works out what a track shows at a given
 * time. ReadAnimation reads the states, ReadState their tracks and calls, ReadTrack the keys. The
 * tracks of all states share one list of things, so the same property of the same object has one
 * index in the whole animation. Names of states are checked once all are read, since a state may
 * name one that comes after it. A mistake ends the reading with an exception.
 */
#include "engine/motion/animation.h"

#include "engine/motion/json_reading.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

using namespace reading;

// In the order of AnimatedProperty: ReadThing casts the place of a name in this list to the enum.
constexpr std::array propertyNames = {"position", "angle", "scale", "color", "opacity", "sprite", "active"};

// "Body/Face.scale", or "scale" for the animator's own object.
Animation::Thing ReadThing(const std::string& text, const std::string& place) {
    // The last dot, so that names of objects may have dots themselves: "a.b.scale" is the scale of
    // "a.b".
    const size_t dot = text.rfind('.');
    const std::string property = dot == std::string::npos ? text : text.substr(dot + 1);
    const auto found = std::ranges::find(propertyNames, property);
    if (found == propertyNames.end()) Fail(place, "there is no property " + property + " to animate");
    return {dot == std::string::npos ? "" : text.substr(0, dot),
            static_cast<AnimatedProperty>(found - propertyNames.begin())};
}

// Numbers that a property has no use for stay 0 in its keys, so AnimationTrack::At can glide over
// all four.
AnimatedValue ReadValue(AnimatedProperty property, const Json& json, const std::string& place) {
    AnimatedValue value;
    switch (property) {
        case AnimatedProperty::Sprite:
            value.name = json.get<std::string>();
            break;
        case AnimatedProperty::Active:
            value.numbers[0] = json.get<bool>();
            break;
        case AnimatedProperty::Color: {
            const Color color = ReadColor(json, place);
            value.numbers = {color.r, color.g, color.b, color.a};
            break;
        }
        case AnimatedProperty::Position:
            value.numbers = {json.at(0).get<float>(), json.at(1).get<float>()};
            break;
        case AnimatedProperty::Scale:
            if (json.is_array()) {
                value.numbers = {json.at(0).get<float>(), json.at(1).get<float>()};
            } else {
                value.numbers = {json.get<float>(), json.get<float>()};
            }
            break;
        case AnimatedProperty::Angle:
        case AnimatedProperty::Opacity:
            value.numbers[0] = json.get<float>();
            break;
    }
    return value;
}

AnimationTrack ReadTrack(Animation& animation, const std::string& name, const Json& json,
                         const std::string& place) {
    const Animation::Thing thing = ReadThing(name, place);
    const auto known = std::ranges::find(animation.things, thing);
    AnimationTrack track;
    // For a new thing this is the old size of the list, which is the index that push_back gives it
    // below. It is worked out first, as push_back may invalidate the iterator.
    track.thing = static_cast<int>(known - animation.things.begin());
    track.jumps = thing.property == AnimatedProperty::Sprite || thing.property == AnimatedProperty::Active;
    if (known == animation.things.end()) animation.things.push_back(thing);

    for (size_t i = 0; i < json.size(); ++i) {
        const Json& keyJson = json.at(i);
        const std::string keyPlace = place + "/" + std::to_string(i);
        AnimationKey key;
        key.time = keyJson.at(0).get<double>();
        key.value = ReadValue(thing.property, keyJson.at(1), keyPlace);
        key.easing = keyJson.size() > 2 ? ReadEase(keyJson.at(2), keyPlace) : Ease::InOutSine;
        // Equal times are allowed: two keys at the same time make a gliding track leap there.
        if (!track.keys.empty() && key.time < track.keys.back().time)
            Fail(keyPlace, "comes before the key above it");
        track.keys.push_back(std::move(key));
    }
    // AnimationTrack::At takes the first key and ReadState the last one without asking.
    if (track.keys.empty()) Fail(place, "has no keys");
    return track;
}

AnimationState ReadState(Animation& animation, const std::string& name, const Json& json,
                         const std::string& place) {
    CheckMembers(json, place, {"length", "loops", "next", "tracks", "calls"});
    AnimationState state;
    state.name = name;
    state.loops = json.value("loops", false);
    state.next = json.value("next", "");
    double end = 0;
    const Json tracks = json.value("tracks", Json::object());
    for (const auto& [track, keys] : tracks.items()) {
        state.tracks.push_back(ReadTrack(animation, track, keys, place + "/tracks/" + track));
        end = std::max(end, state.tracks.back().keys.back().time);
    }
    for (const Json& call : json.value("calls", Json::array())) {
        state.calls.push_back({call.at(0).get<double>(), call.at(1).get<std::string>(),
                               call.size() > 2 ? call.at(2).get<std::string>() : ""});
        end = std::max(end, state.calls.back().time);
    }
    // Animator::Advance relies on this order. Calls of the same time stay as they were written.
    std::ranges::stable_sort(state.calls, {}, &AnimationCall::time);
    state.length = json.value("length", end);
    // The animator stops time at the length, so what comes later would never be reached. A greater
    // length holds the last picture.
    if (state.length < end) Fail(place, "ends before its last key or call");
    return state;
}

// States without a length that lead back to each other would never let the frame end.
void CheckThatTimePasses(const Animation& animation, const AnimationState& first) {
    const AnimationState* state = &first;
    // After as many steps as there are states, one was met twice: two states of length 0 that name
    // each other fail at step 2. Loops don't matter here, as the animator doesn't repeat a state
    // without length.
    for (size_t steps = 0; state->length <= 0 && !state->next.empty(); ++steps) {
        if (steps == animation.states.size())
            Fail("/states/" + first.name + "/next", "leads into a circle of states that take no time");
        state = &animation.states.at(state->next);
    }
}

}  // namespace

AnimatedValue AnimationTrack::At(double time) const {
    const auto next = std::ranges::upper_bound(keys, time, {}, &AnimationKey::time);
    if (next == keys.begin()) return keys.front().value;
    const AnimationKey& from = next[-1];
    // Leaves before the gliding below, which fills only the numbers and would lose the name of a
    // sprite.
    if (next == keys.end() || jumps) return from.value;
    // The easing is that of the key ahead. Between 10 at time 1 and 20 at time 3, a linear one
    // gives 0.5 at time 2, and so 15. The divisor is above 0, since only the key ahead is later
    // than the time.
    const auto part = static_cast<float>(next->easing.At((time - from.time) / (next->time - from.time)));
    AnimatedValue value;
    for (size_t i = 0; i < value.numbers.size(); ++i)
        value.numbers[i] = std::lerp(from.value.numbers[i], next->value.numbers[i], part);
    return value;
}

Animation ReadAnimation(std::string_view text) {
    const Json json = Json::parse(text, nullptr, true, true);
    CheckMembers(json, "", {"start", "states", "triggers"});
    Animation animation;
    for (const auto& [name, state] : json.at("states").items())
        animation.states.emplace(name, ReadState(animation, name, state, "/states/" + name));
    const auto check = [&](const std::string& state, const std::string& place) {
        if (!state.empty() && !animation.states.contains(state)) Fail(place, "there is no state " + state);
    };
    animation.start = json.value("start", "");
    check(animation.start, "/start");
    // Comes before CheckThatTimePasses, which follows these names with at().
    for (const auto& [name, state] : animation.states)
        check(state.next, "/states/" + name + "/next");
    for (const auto& [name, state] : animation.states)
        CheckThatTimePasses(animation, state);
    const Json triggers = json.value("triggers", Json::object());
    for (const auto& [trigger, state] : triggers.items()) {
        check(state.get<std::string>(), "/triggers/" + trigger);
        animation.triggers.emplace(trigger, state.get<std::string>());
    }
    return animation;
}

}  // namespace engine
