#pragma once

#include "engine/motion/ease.h"
#include "engine/scene/handle.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <variant>
#include <vector>

namespace engine {

class SceneObject;

// A yoyo goes back the way it came in every second round.
enum class LoopType { Restart, Yoyo };
inline constexpr int endlessly = -1;

enum class Callbacks { Run, Skip };

// Names tweens, so that whoever knows the name can end them: a text, or the serial number of the object that
// they belong to.
class TweenId {
public:
    TweenId() = default;
    template <typename Number>
    requires std::is_integral_v<Number> TweenId(Number serial) : id(static_cast<std::uint64_t>(serial)) {}
    TweenId(std::string text) : id(std::move(text)) {}
    TweenId(const char* text) : id(std::string(text)) {}

    bool IsGiven() const { return id.index() != 0; }
    bool operator==(const TweenId&) const = default;

private:
    std::variant<std::monostate, std::uint64_t, std::string> id;
};

namespace detail {

// What stands behind a Tween: its place on its own time line, and what that means for the thing that it
// changes.
class TweenState {
public:
    virtual ~TweenState() = default;

    bool IsActive() const { return !hasEnded; }
    // With the delay and all rounds.
    double TotalDuration() const;
    double Time() const { return time; }
    // To that many seconds after its start, forwards or back.
    void MoveTo(double seconds, Callbacks callbacks);
    void Complete(Callbacks callbacks);
    virtual void End() { hasEnded = true; }
    // Lets go of the callbacks, which may hold the tween itself.
    virtual void Release();
    // Itself and everything inside it.
    virtual void Visit(const std::function<void(TweenState&)>& visitor) { visitor(*this); }

    double duration = 0;  // of one round
    double delay = 0;
    int loops = 1;
    LoopType loopType = LoopType::Restart;
    std::optional<Easing> easing;
    TweenId id;
    std::optional<Handle<SceneObject>> target;  // when it is gone, the tween ends without a word
    std::function<void()> onUpdate;
    std::function<void()> onComplete;
    bool isUnscaled = false;
    bool isInSequence = false;

protected:
    bool HasBegun() const { return hasBegun; }
    // Reads the start values.
    virtual void Begin() {}
    // Shows that moment of a round.
    virtual void Show(double seconds, Callbacks callbacks) = 0;

private:
    void ShowInRound(double seconds, Callbacks callbacks);

    double time = 0;
    int round = 0;
    bool hasBegun = false;
    bool hasEnded = false;
    bool isFinishing = false;  // its callbacks may ask for what is under way already
};

class SequenceState final : public TweenState {
public:
    void Insert(double at, std::shared_ptr<TweenState> tween);
    double LastStart() const { return lastStart; }

    void End() override;
    void Release() override;
    void Visit(const std::function<void(TweenState&)>& visitor) override;

private:
    struct Item {
        double start;
        std::shared_ptr<TweenState> tween;
        bool isOver = false;
    };

    void Begin() override;
    void Show(double seconds, Callbacks callbacks) override;
    void GoOn(double seconds, Callbacks callbacks);
    void GoBack(double seconds);

    std::vector<Item> items;  // in order of their start
    double lastStart = 0;
    double shown = 0;
};

// Does nothing but take its time, and call back at its end.
class PauseState final : public TweenState {
    void Show(double, Callbacks) override {}
};

// `course` turns the value at the start into the way from there: a function from the part of the way that is
// done (as the ease has it) to the value.
template <typename Read, typename Write, typename Course>
class ValueTween final : public TweenState {
public:
    ValueTween(Read read, Write write, Course course)
        : read(std::move(read)), write(std::move(write)), course(std::move(course)) {}

private:
    void Begin() override {
        if (!easing) easing.emplace();
        way.emplace(course(read()));
    }
    void Show(double seconds, Callbacks) override {
        write((*way)(easing->At(duration > 0 ? seconds / duration : 1)));
    }

    Read read;
    Write write;
    Course course;
    std::optional<std::invoke_result_t<Course, std::invoke_result_t<Read>>> way;
};

}  // namespace detail
}  // namespace engine
