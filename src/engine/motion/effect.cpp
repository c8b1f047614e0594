/*
 * Turns the JSON text of a particle effect into an Effect and works out the values of its life
 * curves. ReadEffect parses the text and hands each emitter to ReadEmitter with its place, a path
 * such as /emitters/0 that goes into the messages about mistakes. EmitterReader fills in the
 * members that are given. The checks on life and duration come last, so that they cover defaults
 * and given values alike.
 */
#include "engine/motion/effect.h"

#include "engine/motion/json_reading.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

using namespace reading;

// Reads the members of an emitter; what is not given keeps its default.
class EmitterReader {
public:
    EmitterReader(const Json& json, std::string place) : json(json), place(std::move(place)) {}

    void Read(const char* name, float& field) const {
        If(name, [&](const Json& value) { field = value; });
    }
    void Read(const char* name, int& field) const {
        If(name, [&](const Json& value) { field = value; });
    }
    void Read(const char* name, bool& field) const {
        If(name, [&](const Json& value) { field = value; });
    }
    void Read(const char* name, Vec2& field) const {
        If(name, [&](const Json& value) { field = {value.at(0), value.at(1)}; });
    }
    // One number, or the smallest and the largest.
    void Read(const char* name, EffectRange& field) const {
        // A plain 3 gives the range 3 to 3, and [2, 5] gives 2 to 5; a list of one number throws
        // from at(1).
        If(name, [&](const Json& value) {
            if (value.is_array()) {
                field = {value.at(0), value.at(1)};
            } else {
                field.min = field.max = value;
            }
        });
    }
    void Read(const char* name, LifeCurve& field) const {
        If(name, [&](const Json& value) {
            field.values = value.get<std::vector<float>>();
            // LifeCurve::At counts back from the size to the last index, which an empty list does
            // not have.
            if (field.values.empty()) Fail(place + "/" + name, "needs at least one number");
        });
    }
    void Read(const char* name, std::vector<Color>& field) const {
        If(name, [&](const Json& value) {
            for (const Json& color : value)
                field.push_back(ReadColor(color, place + "/" + name));
        });
    }

private:
    template <typename Action>
    void If(const char* name, Action action) const {
        // On a const object, operator[] must not be used with a name that is not there, so
        // contains has to come first.
        if (json.contains(name)) action(json[name]);
    }

    const Json& json;
    std::string place;
};

EffectEmitter ReadEmitter(const Json& json, const std::string& place) {
    CheckMembers(json, place,
                 {"sprites",  "tints",       "delay",  "burst",   "rate",        "duration", "loops", "area",
                  "distance", "direction",   "speed",  "gravity", "drag",        "life",     "size",  "angle",
                  "spin",     "pointsAhead", "growth", "opacity", "staysBehind", "glows"});
    EffectEmitter emitter;
    emitter.sprites = json.at("sprites").get<std::vector<std::string>>();
    if (emitter.sprites.empty()) Fail(place + "/sprites", "needs at least one name");
    const EmitterReader reader(json, place);
    reader.Read("tints", emitter.tints);
    reader.Read("delay", emitter.delay);
    reader.Read("burst", emitter.burst);
    reader.Read("rate", emitter.rate);
    reader.Read("duration", emitter.duration);
    reader.Read("loops", emitter.loops);
    reader.Read("area", emitter.area);
    reader.Read("distance", emitter.distance);
    reader.Read("direction", emitter.direction);
    reader.Read("speed", emitter.speed);
    reader.Read("gravity", emitter.gravity);
    reader.Read("drag", emitter.drag);
    reader.Read("life", emitter.life);
    reader.Read("size", emitter.size);
    reader.Read("angle", emitter.angle);
    reader.Read("spin", emitter.spin);
    reader.Read("pointsAhead", emitter.pointsAhead);
    reader.Read("growth", emitter.growth);
    reader.Read("opacity", emitter.opacity);
    reader.Read("staysBehind", emitter.staysBehind);
    reader.Read("glows", emitter.glows);
    // The age of a particle is divided by its life to find its place on the curves.
    if (emitter.life.min <= 0) Fail(place + "/life", "must be longer than nothing");
    // A looping emitter finds its finished rounds by dividing by the duration.
    if (emitter.loops && emitter.duration <= 0) Fail(place + "/loops", "needs a duration");
    return emitter;
}

}  // namespace

// With the values 0, 1, 0 a part of 0.75 gives place 1.5: index 1 and half the way from 1 to 0, so
// 0.5. At part 1, or with a single value, there is no next value to blend with, and the last one
// is the answer.
float LifeCurve::At(float part) const {
    const float place = std::clamp(part, 0.0f, 1.0f) * static_cast<float>(values.size() - 1);
    const auto index = static_cast<size_t>(place);
    if (index + 1 >= values.size()) return values.back();
    return std::lerp(values[index], values[index + 1], place - static_cast<float>(index));
}

Effect ReadEffect(std::string_view text) {
    // No callback, exceptions for syntax errors, and comments allowed in the text.
    const Json json = Json::parse(text, nullptr, true, true);
    CheckMembers(json, "", {"emitters"});
    Effect effect;
    // The size before the push is the index of the emitter being read, so the first one is
    // /emitters/0.
    for (const Json& emitter : json.at("emitters"))
        effect.emitters.push_back(
            ReadEmitter(emitter, "/emitters/" + std::to_string(effect.emitters.size())));
    return effect;
}

}  // namespace engine
