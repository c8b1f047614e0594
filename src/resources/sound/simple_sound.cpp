/*
 * Plays effects and music whose names stand in a text table, with one group of audio sources for
 * each kind. The methods get the instance through Ready, which loads the table and makes the
 * groups' objects when needed, and do their work inside Guard. A group's lastPlayTimes is its list
 * of known names and, for effects, also holds the last start. QJSoundHelper decides whether a kind
 * is switched on. Fades carry an id made from the clip's name, by which PlayBGM finds and ends
 * what StopBGM began.
 */
#include "resources/sound/simple_sound.h"

#include "engine/core/console.h"
#include "engine/core/json/json_record.h"
#include "engine/core/resources.h"
#include "engine/motion/tween.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "resources/sound/qj_sound_helper.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <stdexcept>

namespace resources {

using namespace engine;
using foundation::Guard;
using foundation::QorviLogger;

namespace {

void ReportUnknown(std::string_view name) {
    QorviLogger::LogError("해당 사운드를 찾을 수 없음: " + std::string(name));
}

std::string FadeId(std::string_view name) {
    return "SimpleSound_" + std::string(name);
}

void Start(AudioSource& source, std::string_view name, bool loop, float volume) {
    source.SetClip(Audio::Current().Find(name));
    source.SetLoops(loop);
    source.SetVolume(volume);
    source.Play();
}

}  // namespace

SimpleSound& SimpleSound::Ready() {
    SimpleSound& sound = Instance();
    // Testing sfx is enough because Initialize prepares it last. If Initialize throws before that,
    // the object stays unset and the next call tries again.
    if (!sound.sfx.object) sound.Initialize();
    return sound;
}

void SimpleSound::Initialize() {
    const auto text = Resources::LoadText("SimpleSound");
    if (!text) throw std::runtime_error("there is no table SimpleSound");
    auto lists = FromJsonText<std::map<std::string, std::vector<std::string>>>(*text);
    const auto prepare = [&](Group& group, const char* list, const char* objectName) {
        // Drops the old source pointers and names before the group is filled anew.
        group = {};
        // A list that the table lacks is created empty by the [] operator, so the group then knows
        // no names.
        for (const std::string& name : lists[list])
            group.lastPlayTimes[name] = -std::numeric_limits<double>::infinity();
        group.object = Scene::Current().Root().AddChild(objectName);
    };
    prepare(bgm, "bgm", "BGM Audio");
    prepare(sfx, "sfx", "SFX_Audio");
}

// Reuses the first source that is not playing, so the group grows only to the largest number of
// sounds it has had to play at once.
AudioSource& SimpleSound::Group::FreeSource() {
    const auto free = std::ranges::find_if_not(sources, &AudioSource::IsPlaying);
    if (free != sources.end()) return **free;
    sources.push_back(&object->Add<AudioSource>());
    return *sources.back();
}

// Gives the first source that holds the clip, playing or not: nothing here takes the clip from a
// source when it ends. PlayBGM therefore asks IsPlaying as well.
AudioSource* SimpleSound::Group::Find(std::string_view name) const {
    const auto found = std::ranges::find_if(sources, [name](const AudioSource* source) {
        return source->Clip() && source->Clip()->Name() == name;
    });
    return found == sources.end() ? nullptr : *found;
}

void SimpleSound::Play(std::string_view name, bool loop, double minimumInterval, float volume) {
    Guard("SimpleSound.Play", [&] {
        Group& group = Ready().sfx;
        const auto known = group.lastPlayTimes.find(name);
        if (known == group.lastPlayTimes.end()) return ReportUnknown(name);
        const double now = FrameLoop::Current().Time();
        // A refused call leaves the time untouched. With an interval of 0.1 and a start at 5.00, a
        // call at 5.05 is refused, yet one at 5.12 plays. The initial minus infinity lets the
        // first call through.
        if (!QJSoundHelper::EnableSFX() || now - known->second < minimumInterval) return;
        known->second = now;
        Start(group.FreeSource(), name, loop, volume);
    });
}

void SimpleSound::PlayBGM(std::string_view name, bool loop, float volume) {
    Guard("SimpleSound.PlayBGM", [&] {
        Group& group = Ready().bgm;
        if (!group.lastPlayTimes.contains(name)) return ReportUnknown(name);
        if (!QJSoundHelper::EnableBGM()) return;
        // Has to be asked before the Kill, after which no fade is running. The fade must go, or it
        // would still silence and stop the music asked for here.
        const bool wasDyingAway = Tweens::IsRunning(FadeId(name));
        Tweens::Kill(FadeId(name));
        AudioSource* playing = group.Find(name);
        if (!playing || !playing->IsPlaying()) {
            Start(group.FreeSource(), name, loop, volume);
        } else if (wasDyingAway) {
            // Only a fade has lowered the volume, so only then is it set again. Music that plays
            // undisturbed keeps its volume and its place.
            playing->SetVolume(volume);
        }
    });
}

void SimpleSound::Stop(std::string_view name) {
    Guard("SimpleSound.Stop", [&] {
        SimpleSound& sound = Ready();
        // The first group that knows the name settles the call, so a name in both lists is treated
        // as music.
        for (const Group* group : {&sound.bgm, &sound.sfx}) {
            if (!group->lastPlayTimes.contains(name)) continue;
            if (AudioSource* source = group->Find(name)) return source->Stop();
            return QorviLogger::LogError("해당 사운드가 재생 중이 아님: " + std::string(name));
        }
        ReportUnknown(name);
    });
}

void SimpleSound::StopBGM(double fadeSeconds) {
    Guard("SimpleSound.StopBGM", [&] {
        for (AudioSource* source : Ready().bgm.sources) {
            if (!source->IsPlaying()) continue;
            // A second call during a fade replaces the tween and goes on from the volume reached
            // so far.
            Tweens::Kill(FadeId(source->Clip()->Name()));
            if (fadeSeconds == 0) {
                source->Stop();
                continue;
            }
            // A negative length counts as its absolute value: -2 fades for 2 seconds. Exactly 0
            // was dealt with above.
            TweenTo([source] { return source->Volume(); }, [source](float now) { source->SetVolume(now); },
                    0.0f, std::abs(fadeSeconds))
                .SetId(FadeId(source->Clip()->Name()))
                .SetTarget(source->Object())
                .OnComplete([source] { source->Stop(); });
        }
    });
}

const AudioClip* SimpleSound::GetClip(std::string_view name) {
    // The return type is spelled out because the lambda returns both a clip pointer and nullptr,
    // from which none could be deduced. Only effects are looked up, so a name listed just as music
    // gives null.
    return Guard("SimpleSound.GetClip", [&]() -> const AudioClip* {
        if (Ready().sfx.lastPlayTimes.contains(name)) return Audio::Current().Find(name);
        Console::Write(ConsoleEntry::Log, "해당 클립을 찾을 수 없음: " + std::string(name));
        return nullptr;
    });
}

}  // namespace resources
