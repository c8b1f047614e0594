#pragma once

#include <cmath>

// Points, rectangles and flat transforms. X grows to the right, y up, angles in degrees counter-clockwise.

namespace engine {

struct Vec2 {
    float x = 0, y = 0;

    friend constexpr Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
    friend constexpr Vec2 operator-(Vec2 a) { return {-a.x, -a.y}; }
    friend constexpr Vec2 operator*(Vec2 a, float factor) { return {a.x * factor, a.y * factor}; }
    friend constexpr Vec2 operator*(float factor, Vec2 a) { return a * factor; }
    friend constexpr Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
    friend constexpr Vec2 operator/(Vec2 a, float divisor) { return {a.x / divisor, a.y / divisor}; }
    friend constexpr Vec2 operator/(Vec2 a, Vec2 b) { return {a.x / b.x, a.y / b.y}; }
    Vec2& operator+=(Vec2 other) { return *this = *this + other; }
    friend constexpr bool operator==(Vec2, Vec2) = default;

    float Length() const { return std::hypot(x, y); }
};

constexpr float Dot(Vec2 a, Vec2 b) {
    return a.x * b.x + a.y * b.y;
}

// A smaller z is nearer to the viewer.
struct Vec3 {
    float x = 0, y = 0, z = 0;

    constexpr Vec3() = default;
    constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr Vec3(Vec2 flat, float z = 0) : x(flat.x), y(flat.y), z(z) {}

    constexpr Vec2 Flat() const { return {x, y}; }

    friend constexpr Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend constexpr Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend constexpr Vec3 operator-(Vec3 a) { return {-a.x, -a.y, -a.z}; }
    friend constexpr Vec3 operator*(Vec3 a, float factor) {
        return {a.x * factor, a.y * factor, a.z * factor};
    }
    friend constexpr Vec3 operator*(float factor, Vec3 a) { return a * factor; }
    friend constexpr Vec3 operator/(Vec3 a, float divisor) { return a * (1 / divisor); }
    Vec3& operator+=(Vec3 other) { return *this = *this + other; }
    friend constexpr bool operator==(Vec3, Vec3) = default;

    float Length() const { return std::hypot(x, y, z); }
    // Of length 1, or zero when there is hardly any length to go by.
    Vec3 Normalized() const {
        const float length = Length();
        return length > 1e-5f ? *this / length : Vec3();
    }
};

// From its lower left corner.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    static constexpr Rect Around(Vec2 centre, Vec2 size) {
        return {centre.x - size.x / 2, centre.y - size.y / 2, size.x, size.y};
    }

    constexpr float Right() const { return x + width; }
    constexpr float Top() const { return y + height; }
    constexpr Vec2 Size() const { return {width, height}; }
    constexpr Vec2 Centre() const { return {x + width / 2, y + height / 2}; }
    // (0, 0) is the lower left corner, (1, 1) the upper right one.
    constexpr Vec2 At(Vec2 fraction) const { return {x + width * fraction.x, y + height * fraction.y}; }
    constexpr bool Contains(Vec2 point) const {
        return point.x >= x && point.x < Right() && point.y >= y && point.y < Top();
    }
    constexpr bool Overlaps(const Rect& other) const {
        return x < other.Right() && other.x < Right() && y < other.Top() && other.y < Top();
    }
    // The part inside both; no width or height when they lie apart.
    Rect Intersection(const Rect& other) const;
    // The smallest one around both.
    Rect Union(const Rect& other) const;

    friend constexpr bool operator==(const Rect&, const Rect&) = default;
};

// A flat transform: scale, rotation, mirroring, shearing and translation.
struct Affine {
    // x' = xx * x + xy * y + dx, y' = yx * x + yy * y + dy
    float xx = 1, xy = 0, yx = 0, yy = 1, dx = 0, dy = 0;

    constexpr Vec2 operator*(Vec2 point) const {
        return {xx * point.x + xy * point.y + dx, yx * point.x + yy * point.y + dy};
    }
    // The right one is applied first.
    constexpr Affine operator*(const Affine& first) const {
        return {xx * first.xx + xy * first.yx,      xx * first.xy + xy * first.yy,
                yx * first.xx + yy * first.yx,      yx * first.xy + yy * first.yy,
                xx * first.dx + xy * first.dy + dx, yx * first.dx + yy * first.dy + dy};
    }
    constexpr float Determinant() const { return xx * yy - xy * yx; }
    // Of a transform that flattens everything: one that maps every point to the origin.
    Affine Inverse() const;
    // The smallest upright rectangle around the transformed one.
    Rect Bounds(const Rect& rect) const;

    friend constexpr bool operator==(const Affine&, const Affine&) = default;
};

constexpr float Radians(float degrees) {
    return degrees * 0.017453292f;
}

}  // namespace engine
