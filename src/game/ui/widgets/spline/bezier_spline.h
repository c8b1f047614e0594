#pragma once

#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"

#include <span>
#include <vector>

namespace game {

// How the two handles of a joint follow each other.
enum class BezierControlPointMode { Free, Aligned, Mirrored };

// Cubic curves, end to end: three points for each and one more, in its object's coordinates. Every third
// point is a joint, and those beside it are its handles. It always has at least one curve.
class BezierSpline final : public engine::Component {
public:
    BezierSpline() { Reset(); }

    // In the world, from 0 to 1 over all curves.
    engine::Vec3 GetPoint(float t) const;
    engine::Vec3 GetVelocity(float t) const;
    engine::Vec3 GetDirection(float t) const { return GetVelocity(t).Normalized(); }
    // By a fraction of its length.
    engine::Vec3 GetPointByDistance(float fraction) const;
    // Turns the object's x axis the way that the spline goes there.
    void TurnAlong(engine::SceneObject& object, float t) const;

    int CurveCount() const { return (ControlPointCount() - 1) / 3; }
    int ControlPointCount() const { return static_cast<int>(points.size()); }
    engine::Vec3 GetControlPoint(int index) const { return points.at(index); }
    // A joint takes its handles along.
    void SetControlPoint(int index, engine::Vec3 point);
    BezierControlPointMode GetControlPointMode(int index) const { return modes.at(JointOf(index)); }
    void SetControlPointMode(int index, BezierControlPointMode mode);
    bool Loop() const { return loop; }
    void SetLoop(bool isLoop);

    void AddCurve();
    // Not the only one.
    void RemoveCurve();
    void Reset();

    void Describe(engine::Fields& fields) override;

private:
    struct Place {
        std::span<const engine::Vec3> curve;
        float u;
    };

    static int JointOf(int index) { return (index + 1) / 3; }
    Place PlaceOf(float t) const;
    void EnforceMode(int index);
    void CloseLoop();
    void SetPoints(std::vector<engine::Vec3> given);

    std::vector<engine::Vec3> points;
    std::vector<BezierControlPointMode> modes;
    bool loop = false;
};

// Two points, for templates.
class Line final : public engine::Component {
public:
    engine::Vec3 p0, p1;

    void Describe(engine::Fields& fields) override;
};

}  // namespace game
