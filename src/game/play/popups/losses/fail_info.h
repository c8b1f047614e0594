#pragma once

#include "engine/scene/component.h"

#include <string>

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

// What giving up would cost in the events. An event adds itself to the quit popup and the continue popup with
// a child in the template "LostItems" (built on "LostItem") or "MissedSteps" (on "MissedStep"). The lowest
// priority comes first; among equals, the earlier child.

namespace game {

class Gauge;

// One event's entry in the row of what is lost.
class FailInfoMissionItem : public engine::Component {
public:
    virtual int Priority() const = 0;
    virtual bool CanShow() const = 0;
    void Setup();

    void Describe(engine::Fields& fields) override;

protected:
    virtual std::string SpriteName() const = 0;
    virtual std::string CountText() const = 0;

private:
    engine::Image* missionImage = nullptr;
    engine::TextLabel* missionCount = nullptr;
};

enum class HeartEntry { Hidden, Shown };

// The row of what is lost.
class FailInfoHolder final : public engine::Component {
public:
    // The heart included.
    static constexpr int MaxCount = 3;

    void Setup(HeartEntry heart);
    bool CanShowEventCollectInfo() const;

    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* tsRoot = nullptr;
    engine::SceneObject* goHeart = nullptr;
};

// An event's step that this level would have completed.
class BaseFailInfoGauge : public engine::Component {
public:
    virtual int Priority() const = 0;
    virtual int CurrentGoalCount() const = 0;
    virtual bool CanShow() const = 0;
    // What stands around the gauge.
    virtual void Setup() = 0;
    // Full.
    void SetGauge();

    void Describe(engine::Fields& fields) override;

private:
    Gauge* gauge = nullptr;
};

// Shows the first of its gauges that applies.
class FailInfoGaugeHandler final : public engine::Component {
public:
    void Setup();
    bool CanShow() const;
};

}  // namespace game
