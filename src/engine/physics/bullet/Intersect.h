#pragma once

#include "engine/math/Bounds.h"
#include "engine/math/Ray.h"

namespace engine
{
/// Where a ray or a swept sphere meets a surface.
struct SurfaceHit
{
    float distance = 0; ///< on input: the maximum distance to test
    Vector3 point;
    Vector3 normal;
    bool fromStart = false; ///< the sphere touched the surface before it moved
};

Vector3 ClosestOnSegment(const Vector3& point, const Vector3& a, const Vector3& b);
Vector3 ClosestOnTriangle(const Vector3& point, const Vector3& a, const Vector3& b, const Vector3& c);

/// Clips a ray, or the path of a sphere with this radius, to a box. False if it misses the box.
bool Clip(const Bounds& box, const Ray& ray, float radius, float longest, float& from, float& to);

// These return true and update `hit` if they find a hit nearer than hit.distance. All surfaces are one-sided.

/// A sphere if a equals b. No hit if the ray starts inside.
bool RayCapsule(const Ray& ray, const Vector3& a, const Vector3& b, float radius, SurfaceHit& hit);
/// No hit if the ray starts inside.
bool RayBox(const Ray& ray, const Vector3& halfSize, SurfaceHit& hit);
bool RayTriangle(const Ray& ray, const Vector3& a, const Vector3& b, const Vector3& c, SurfaceHit& hit);
bool SweepTriangle(const Ray& ray, float radius, const Vector3& a, const Vector3& b, const Vector3& c, SurfaceHit& hit);
/// Whether a sphere touches a triangle, from either side.
bool TouchesTriangle(const Vector3& center, float radius, const Vector3& a, const Vector3& b, const Vector3& c, SurfaceHit& hit);
}
