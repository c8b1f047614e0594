#include "game/ui/widgets/spline/bezier_spline.h"

#include "engine/scene/fields.h"
#include "foundation/diagnostics/debugger.h"

#include <algorithm>
#include <cmath>

#include <fmt/format.h>

namespace game {

using namespace engine;

BezierSpline::Place BezierSpline::PlaceOf(float t) const {
    const float along = (t > 0 ? std::min(t, 1.f) : 0) * static_cast<float>(CurveCount());
    const int curve = std::min(static_cast<int>(along), CurveCount() - 1);
    return {std::span(points).subspan(3 * curve, 4), along - static_cast<float>(curve)};
}

Vec3 BezierSpline::GetPoint(float t) const {
    const auto [p, u] = PlaceOf(t);
    const float v = 1 - u;
    return Object().PointToWorld(v * v * v * p[0] + 3 * v * v * u * p[1] + 3 * v * u * u * p[2] +
                                 u * u * u * p[3]);
}

Vec3 BezierSpline::GetVelocity(float t) const {
    const auto [p, u] = PlaceOf(t);
    const float v = 1 - u;
    const Vec3 local = 3 * v * v * (p[1] - p[0]) + 6 * v * u * (p[2] - p[1]) + 3 * u * u * (p[3] - p[2]);
    return Object().PointToWorld(local) - Object().WorldPosition();
}

Vec3 BezierSpline::GetPointByDistance(float fraction) const {
    const int steps = 20 * CurveCount();
    const auto sample = [&](float step) { return GetPoint(step / static_cast<float>(steps)); };
    std::vector<float> distArr{0};
    for (int i = 1; i <= steps; ++i)
        distArr.push_back(distArr.back() + (sample(i) - sample(i - 1)).Length());

    const float wanted = std::max(fraction, 0.f) * distArr.back();
    const auto beyond = std::ranges::upper_bound(distArr, wanted);
    if (beyond == distArr.end()) return GetPoint(1);
    const auto before = beyond - 1;
    return sample(static_cast<float>(before - distArr.begin()) + (wanted - *before) / (*beyond - *before));
}

void BezierSpline::TurnAlong(SceneObject& object, float t) const {
    const Vec3 direction = GetDirection(t);
    object.SetWorldAngle(std::atan2(direction.y, direction.x) / Radians(1));
}

void BezierSpline::SetControlPoint(int index, Vec3 point) {
    const Vec3 offset = point - points.at(index);
    const int last = ControlPointCount() - 1;
    if (loop && (index == 0 || index == last)) {
        points[1] += offset;
        points[last - 1] += offset;
        points.front() = points.back() = point;
    } else if (index % 3 == 0) {
        if (index > 0) points[index - 1] += offset;
        if (index < last) points[index + 1] += offset;
    }
    points[index] = point;
    EnforceMode(index);
}

void BezierSpline::SetControlPointMode(int index, BezierControlPointMode mode) {
    const int joint = JointOf(index);
    modes.at(joint) = mode;
    if (loop && (joint == 0 || joint == CurveCount())) modes.front() = modes.back() = mode;
    EnforceMode(index);
}

// The handle on the side of the changed point stays, and the other follows.
void BezierSpline::EnforceMode(int index) {
    const int joint = JointOf(index);
    const bool isEnd = joint == 0 || joint == CurveCount();
    if (modes[joint] == BezierControlPointMode::Free || (isEnd && !loop)) return;

    const int middle = 3 * joint;
    int fixed = middle > 0 ? middle - 1 : ControlPointCount() - 2;
    int following = joint < CurveCount() ? middle + 1 : 1;
    if (index > middle) std::swap(fixed, following);
    Vec3 tangent = points[middle] - points[fixed];
    if (modes[joint] == BezierControlPointMode::Aligned)
        tangent = tangent.Normalized() * (points[following] - points[middle]).Length();
    points[following] = points[middle] + tangent;
}

void BezierSpline::SetLoop(bool isLoop) {
    loop = isLoop;
    CloseLoop();
}

void BezierSpline::CloseLoop() {
    if (!loop) return;
    modes.back() = modes.front();
    SetControlPoint(0, points.front());
}

void BezierSpline::AddCurve() {
    for (int i = 0; i < 3; ++i)
        points.push_back(points.back() + Vec3(50, 0));
    modes.push_back(modes.back());
    EnforceMode(ControlPointCount() - 4);
    CloseLoop();
}

void BezierSpline::RemoveCurve() {
    if (CurveCount() == 1) return;
    points.resize(points.size() - 3);
    modes.pop_back();
    CloseLoop();
}

void BezierSpline::Reset() {
    SetPoints({{1, 0}, {2, 0}, {3, 0}, {4, 0}});
}

void BezierSpline::SetPoints(std::vector<Vec3> given) {
    if (given.size() < 4 || given.size() % 3 != 1) {
        return foundation::Debugger::Warning(
            fmt::format("{}: a spline needs three points for each curve and one more, not {}",
                        Object().FullName(), given.size()));
    }
    points = std::move(given);
    modes.assign(CurveCount() + 1, BezierControlPointMode::Free);
}

void BezierSpline::Describe(Fields& fields) {
    fields.Set<std::vector<Vec3>>("points", [this](std::vector<Vec3> given) { SetPoints(std::move(given)); });
    fields.Set<bool>("loop", [this](bool isLoop) { SetLoop(isLoop); });
}

void Line::Describe(Fields& fields) {
    fields.Add("p0", p0).Add("p1", p1);
}

}  // namespace game
