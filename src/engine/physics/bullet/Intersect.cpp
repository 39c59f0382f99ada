/*
 * Tests rays and moving spheres against simple shapes. On entry, `hit.distance` is the longest
 * distance that counts; the ray and sweep tests shorten it when they hit, so a caller can pass the
 * same hit through many shapes and keep the nearest. A moving sphere is treated as a ray against a
 * shape grown by the radius: a triangle becomes a raised face with a capsule around each edge.
 * Directions must have length 1. A sphere that overlaps from the start is a case for
 * TouchesTriangle, to be asked before the sweep.
 */
#include "Intersect.h"

#include <utility>

namespace engine
{
Vector3 ClosestOnSegment(const Vector3& point, const Vector3& a, const Vector3& b)
{
    const Vector3 along = b - a;
    const float length = SquaredLength(along);
    // From 0 to 4 on an axis, a point at 6 gives 24 / 16 = 1.5, clamped to 1, which is the end
    // `b`. A segment without length gives `a` and avoids dividing by 0.
    return length > 0 ? a + along * std::clamp(Dot(point - a, along) / length, 0.0f, 1.0f) : a;
}

Vector3 ClosestOnTriangle(const Vector3& point, const Vector3& a, const Vector3& b, const Vector3& c)
{
    const Vector3 normal = Cross(b - a, c - a);
    // Comparing with the triangle's own normal makes the three tests work from either side and for
    // either order of corners.
    const bool inAb = Dot(Cross(b - a, point - a), normal) >= 0;
    const bool inBc = Dot(Cross(c - b, point - b), normal) >= 0;
    const bool inCa = Dot(Cross(a - c, point - c), normal) >= 0;
    const float size = SquaredLength(normal);
    // Above the inside, the closest point is straight below. `normal` isn't of length 1, so
    // dividing by its squared length makes up for using it twice. A triangle without an area goes
    // on to its edges.
    if (inAb && inBc && inCa && size > 0)
        return point - normal * (Dot(point - a, normal) / size);
    Vector3 best = ClosestOnSegment(point, a, b);
    for (const Vector3& other : {ClosestOnSegment(point, b, c), ClosestOnSegment(point, c, a)})
        if (SquaredLength(point - other) < SquaredLength(point - best))
            best = other;
    return best;
}

bool Clip(const Bounds& box, const Ray& ray, float radius, float longest, float& from, float& to)
{
    from = 0;
    to = longest;
    for (int i = 0; i < 3; ++i)
    {
        // Distances from the origin to both sides of the grown box. With sides at -1 and 1, no
        // radius and a ray from -5 along the axis, they are 3.99 and 6.01, which become `from` and
        // `to`.
        const float low = box.center[i] - box.extents[i] - radius - 0.01f - ray.origin[i];
        const float high = box.center[i] + box.extents[i] + radius + 0.01f - ray.origin[i];
        const float speed = ray.direction[i];
        // Almost parallel to these sides, the ray doesn't cross them: it is between them all along
        // or not at all.
        if (std::abs(speed) < 1e-12f)
        {
            if (low > 0 || high < 0)
                return false;
            continue;
        }
        from = std::max(from, (speed > 0 ? low : high) / speed);
        to = std::min(to, (speed > 0 ? high : low) / speed);
    }
    if (from > to)
        return false;
    to += 0.001f; // Bullet's tree queries need a length above 0
    return true;
}

bool RayCapsule(const Ray& ray, const Vector3& a, const Vector3& b, float radius, SurfaceHit& hit)
{
    // A ray that starts inside hits nothing.
    if (SquaredLength(ray.origin - ClosestOnSegment(ray.origin, a, b)) < radius * radius)
        return false;
    // Starts from a point near the capsule: from far away, the squares below would lose precision.
    const Vector3 axis = b - a;
    // For an axis of length 2, a radius of 0.5 and a middle 100 ahead, this skips 98. The capsule
    // reaches at most 1.5 from its middle, so the new start is still in front of it.
    const float skipped = std::max(0.0f, Dot((a + b) * 0.5f - ray.origin, ray.direction) - Length(axis) * 0.5f - radius * 2);
    const Vector3 fromA = ray.At(skipped) - a;
    const float length = Length(axis);
    const Vector3 line = length > 0 ? axis / length : Vector3();
    const float alongRay = Dot(line, ray.direction);
    const float alongFrom = Dot(line, fromA);
    // Without its part along the axis, the movement is that of a point towards a circle, which
    // leaves a quadratic equation.
    const Vector3 sideways = ray.direction - line * alongRay;
    const float across = SquaredLength(sideways);
    float along = alongRay > 0 ? -1.0f : length + 1; // a ray along the axis meets the nearer end
    float distance = 0;
    if (across > 1e-6f)
    {
        const Vector3 fromLine = fromA - line * alongFrom;
        const float half = Dot(fromLine, sideways);
        const float root = half * half - across * (SquaredLength(fromLine) - radius * radius);
        // The rounded ends lie within the endless cylinder, so a ray that misses it misses them
        // too.
        if (root < 0)
            return false;
        // The smaller solution is where the ray enters.
        distance = (-half - std::sqrt(root)) / across;
        along = alongFrom + distance * alongRay;
    }
    // The cylinder is met beyond an end of the axis, or the ray runs along it, so the sphere
    // around that end decides.
    if (length == 0 || along <= 0 || along >= length)
    {
        const Vector3 fromEnd = along <= 0 || length == 0 ? fromA : fromA - axis;
        // The equation has no factor for the squared direction, because its length is 1.
        const float half = Dot(ray.direction, fromEnd);
        const float root = half * half - Dot(fromEnd, fromEnd) + radius * radius;
        if (root < 0)
            return false;
        distance = -half - std::sqrt(root);
    }
    distance += skipped;
    if (distance < 0 || distance > hit.distance)
        return false;
    hit.distance = distance;
    hit.point = ray.At(distance);
    hit.normal = Normalized(hit.point - ClosestOnSegment(hit.point, a, b));
    return true;
}

// The box is centred on the origin with its sides along the axes, so the ray has to be in the
// box's own space.
bool RayBox(const Ray& ray, const Vector3& halfSize, SurfaceHit& hit)
{
    float enter = -1;
    float leave = hit.distance;
    int side = -1;
    for (int i = 0; i < 3; ++i)
    {
        const float from = ray.origin[i];
        const float speed = ray.direction[i];
        if (speed == 0)
        {
            if (std::abs(from) > halfSize[i])
                return false;
            continue;
        }
        // For half sizes of 1 and a ray from (-3, -2, 0) along (0.6, 0.8, 0), x is entered at 3.33
        // and left at 6.67, y at 1.25 and 3.75. The last entry, 3.33, comes before the first exit,
        // 3.75, so the ray hits the x side.
        const float in = (speed > 0 ? -halfSize[i] - from : halfSize[i] - from) / speed;
        const float out = (speed > 0 ? halfSize[i] - from : -halfSize[i] - from) / speed;
        if (in > enter)
        {
            enter = in;
            side = i;
        }
        leave = std::min(leave, out);
    }
    // The entry is behind a ray that starts inside, which therefore hits nothing.
    if (side < 0 || enter < 0 || enter > leave)
        return false;
    hit.distance = enter;
    hit.point = ray.At(enter);
    hit.normal = {};
    hit.normal[side] = ray.direction[side] > 0 ? -1.0f : 1.0f;
    return true;
}

bool RayTriangle(const Ray& ray, const Vector3& a, const Vector3& b, const Vector3& c, SurfaceHit& hit)
{
    const Vector3 ab = b - a;
    const Vector3 ac = c - a;
    const Vector3 normal = Cross(ab, ac);
    const float facing = -Dot(normal, ray.direction);
    // Triangles are solid from the front only; rays from behind or within the plane pass.
    if (facing <= 0)
        return false;
    const Vector3 from = ray.origin - a;
    const float height = Dot(from, normal);
    // `height` and `facing` both contain the length of `normal`, which cancels out. Comparing
    // products puts off the division until a hit is certain.
    if (height < 0 || height > hit.distance * facing)
        return false;
    // A hair over the edges, or a ray would slip through between two triangles.
    const float edge = -1e-5f * facing;
    const Vector3 turn = Cross(ray.direction, from);
    // `u` and `v` are the weights of `b` and `c`, times `facing`: with a facing of 2, 0.5 and 1
    // mean a quarter of `b`, half of `c` and a quarter of `a`.
    const float u = -Dot(ac, turn);
    const float v = Dot(ab, turn);
    if (u < edge || v < edge || u + v > facing - edge)
        return false;
    hit.distance = height / facing;
    hit.point = ray.At(hit.distance);
    hit.normal = Normalized(normal);
    return true;
}

bool SweepTriangle(const Ray& ray, float radius, const Vector3& a, const Vector3& b, const Vector3& c, SurfaceHit& hit)
{
    const Vector3 normal = Normalized(Cross(b - a, c - a));
    const float facing = -Dot(normal, ray.direction);
    if (facing < 0)
        return false;
    const float height = Dot(ray.origin - a, normal);
    if (facing > 0 && height >= radius)
    {
        // Where the sphere first touches the plane: from a height of 5 with radius 1, that is
        // after 4 when moving straight down, after 8 at a facing of 0.5.
        const float distance = (height - radius) / facing;
        // The edges lie in the plane, so they can't be touched any earlier.
        if (distance > hit.distance)
            return false;
        const Vector3 point = ray.At(distance) - normal * radius;
        // The touched point is inside the triangle if its closest point is itself, within 0.0001.
        if (SquaredLength(ClosestOnTriangle(point, a, b, c) - point) < 1e-8f)
        {
            hit = {distance, point, normal};
            return true;
        }
    }
    bool found = false;
    // Otherwise an edge or corner is met first. The capsules' round ends cover the corners.
    for (const auto& [from, to] : {std::pair{a, b}, {b, c}, {c, a}})
        if (RayCapsule(ray, from, to, radius, hit))
        {
            // RayCapsule gives the position of the sphere's centre; the contact is on the edge
            // itself.
            hit.point = ClosestOnSegment(hit.point, from, to);
            found = true;
        }
    return found;
}

bool TouchesTriangle(const Vector3& center, float radius, const Vector3& a, const Vector3& b, const Vector3& c, SurfaceHit& hit)
{
    const Vector3 point = ClosestOnTriangle(center, a, b, c);
    if (SquaredLength(center - point) > radius * radius)
        return false;
    const Vector3 away = Normalized(center - point);
    // A centre right on the triangle has no direction away from it, so the face's normal takes its
    // place.
    hit = {0, point, away == Vector3() ? Normalized(Cross(b - a, c - a)) : away, true};
    return true;
}
}
