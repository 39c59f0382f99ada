#pragma once

#include "engine/math/Bounds.h"
#include "engine/math/Ray.h"

namespace engine
{
/// Where a ray or a swept sphere meets a surface.
struct SurfaceHit
{
    float distance = 0; ///< before the test: how far it looks
    Vector3 point;
    Vector3 normal;
    bool fromStart = false; ///< the sphere touched the surface before it moved
};

Vector3 ClosestOnSegment(const Vector3& point, const Vector3& a, const Vector3& b);
Vector3 ClosestOnTriangle(const Vector3& point, const Vector3& a, const Vector3& b, const Vector3& c);

/// The stretch of a ray in which it, or a sphere of this radius on it, can meet what is in the box. False: there is none.
bool Clip(const Bounds& box, const Ray& ray, float radius, float longest, float& from, float& to);

// They give true, and a shorter hit, when there is a nearer one than `hit` holds. All surfaces have a front alone.

/// A sphere where a and b are the same. Not from inside.
bool RayCapsule(const Ray& ray, const Vector3& a, const Vector3& b, float radius, SurfaceHit& hit);
/// Not from inside.
bool RayBox(const Ray& ray, const Vector3& halfSize, SurfaceHit& hit);
bool RayTriangle(const Ray& ray, const Vector3& a, const Vector3& b, const Vector3& c, SurfaceHit& hit);
bool SweepTriangle(const Ray& ray, float radius, const Vector3& a, const Vector3& b, const Vector3& c, SurfaceHit& hit);
/// The start counts from both sides.
bool TouchesTriangle(const Vector3& center, float radius, const Vector3& a, const Vector3& b, const Vector3& c, SurfaceHit& hit);
}
